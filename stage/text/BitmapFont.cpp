#include "stage/text/BitmapFont.h"

#include "base/Error.h"
#include "stage/Mesh.h"

#include <pugixml.hpp>

namespace stage {

BitmapFont::BitmapFont(Ref<Texture> texture, std::string_view description) : _texture(std::move(texture))
{
    pugi::xml_document document;
    pugi::xml_parse_result result = document.load_buffer(description.data(), description.size());
    if (!result)
        throw Error("A font description cannot be read: ", result.description(), ".");
    pugi::xml_node font = document.child("font");
    pugi::xml_node info = font.child("info");
    _name = info.attribute("face").value();
    _textureName = font.child("pages").child("page").attribute("file").value();

    _texture->enableMipmaps(); // Small letters would look torn without.
    double scale = _texture->scale();
    auto measure = [scale](const pugi::xml_node& node, const char* name) {
        return node.attribute(name).as_double() / scale;
    };
    _size = std::abs(measure(info, "size")); // Below 0 it was measured in another way, but means the same.
    _lineHeight = measure(font.child("common"), "lineHeight");
    _baseline = measure(font.child("common"), "base");
    if (_size <= 0 || _lineHeight <= 0)
        throw Error("The description of the font \"", _name, "\" does not tell its size.");

    for (pugi::xml_node node : font.child("chars").children("char")) {
        Glyph& glyph = _glyphs[node.attribute("id").as_uint()];
        glyph.region = {measure(node, "x"), measure(node, "y"), measure(node, "width"), measure(node, "height")};
        glyph.x = measure(node, "xoffset");
        glyph.y = measure(node, "yoffset");
        glyph.advance = measure(node, "xadvance");
    }
    for (pugi::xml_node node : font.child("kernings").children("kerning"))
        _kernings[pair(node.attribute("first").as_uint(), node.attribute("second").as_uint())] =
            measure(node, "amount");
}

std::uint64_t BitmapFont::pair(char32_t left, char32_t right)
{
    return std::uint64_t(left) << 32 | right;
}

const BitmapFont::Glyph* BitmapFont::glyph(char32_t character) const
{
    auto found = _glyphs.find(character);
    return found == _glyphs.end() ? nullptr : &found->second;
}

double BitmapFont::advance(char32_t character) const
{
    const Glyph* found = glyph(character);
    return found ? found->advance : 0;
}

double BitmapFont::kerning(char32_t left, char32_t right) const
{
    if (_kernings.empty())
        return 0;
    auto found = _kernings.find(pair(left, right));
    return found == _kernings.end() ? 0 : found->second;
}

TextLayout BitmapFont::fill(
    Mesh& mesh, std::string_view text, const TextFormat& format, double width, double height) const
{
    TextLayout layout = layOutText(*this, toUtf32(text), format, width, height);
    fill(mesh, layout, format);
    return layout;
}

void BitmapFont::fill(Mesh& mesh, const TextLayout& layout, const TextFormat& format) const
{
    mesh.setTexture(_texture);
    mesh.setTextureSmoothing(Smoothing::trilinear);
    double scale = layout.size / _size;
    Tint tint{!layout.fits && format.overflowColor ? *format.overflowColor : format.color};
    for (const TextLayout::Line& line : layout.lines)
        for (std::size_t i = line.begin; i < line.end; ++i) {
            const Glyph* shown = glyph(layout.letters[i].character);
            if (!shown || shown->region.isEmpty())
                continue;
            const Rectangle& region = shown->region;
            auto left = static_cast<float>(layout.letters[i].x + shown->x * scale);
            auto top = static_cast<float>(line.y + shown->y * scale);
            auto right = left + static_cast<float>(region.width * scale);
            auto bottom = top + static_cast<float>(region.height * scale);
            auto u = static_cast<float>(region.x / _texture->width());
            auto v = static_cast<float>(region.y / _texture->height());
            auto uEnd = static_cast<float>(region.right() / _texture->width());
            auto vEnd = static_cast<float>(region.bottom() / _texture->height());
            mesh.addQuad(
                {{left, top, u, v}, {right, top, uEnd, v}, {left, bottom, u, vEnd}, {right, bottom, uEnd, vEnd}}, tint);
        }
}

void BitmapFont::onDispose()
{
    _texture->dispose();
    Font::onDispose();
}

} // namespace stage
