#include "stage/TextureAtlas.h"

#include "base/Error.h"

#include <algorithm>
#include <pugixml.hpp>

namespace stage {

TextureAtlas::TextureAtlas(const Ref<Texture>& texture, std::string_view description) : _texture(texture)
{
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_buffer(description.data(), description.size());
    const pugi::xml_node root = document.child("TextureAtlas");
    if (!result || !root)
        throw Error(
            "This is no description of a texture atlas: ", result ? "its root has another name" : result.description());

    for (const pugi::xml_node part : root.children("SubTexture")) {
        const char* name = part.attribute("name").as_string();
        const auto rectangle = [&](const char* x, const char* y, const char* width, const char* height) {
            const auto points = [&](const char* key) { return part.attribute(key).as_double() / texture->scale(); };
            return Rectangle{points(x), points(y), points(width), points(height)};
        };
        const Rectangle region = rectangle("x", "y", "width", "height");
        if (region.isEmpty() || !Rectangle{0, 0, texture->width(), texture->height()}.contains(region))
            throw Error("The picture \"", name, "\" lies outside its texture atlas.");
        if (part.attribute("rotated").as_bool())
            throw Error("The picture \"", name, "\" lies on its side in its texture atlas, which we cannot draw.");
        std::optional<Rectangle> frame;
        if (part.attribute("frameWidth").as_double() > 0)
            frame = rectangle("frameX", "frameY", "frameWidth", "frameHeight");
        const auto picture = make<Texture>(*texture, region, frame);
        if (root.attribute("outlined").as_bool())
            picture->traceOutline();
        _parts.set(name, picture);
    }
}

Ref<Texture> TextureAtlas::getTexture(std::string_view name) const
{
    const Ref<Texture>* part = _parts.find(name);
    return part ? *part : nullptr;
}

std::vector<std::string> TextureAtlas::getNames(std::string_view prefix) const
{
    std::vector<std::string> names;
    for (const auto& entry : _parts.entries())
        if (entry.key.text().starts_with(prefix))
            names.emplace_back(entry.key.text());
    std::ranges::sort(names);
    return names;
}

std::vector<Ref<Texture>> TextureAtlas::getTextures(std::string_view prefix) const
{
    std::vector<Ref<Texture>> textures;
    for (const std::string& name : getNames(prefix))
        textures.push_back(getTexture(name));
    return textures;
}

void TextureAtlas::onDispose()
{
    _texture->dispose();
    Object::onDispose();
}

} // namespace stage
