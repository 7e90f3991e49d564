#include "corvex/data/FontData.h"

#include "base/Convert.h"
#include "base/Error.h"
#include "corvex/ui/FontRegistry.h"

namespace corvex {

namespace {

/// With a character mapping the size mappings have a key of their own.
Value sizeMappingsOf(const Value& family)
{
    if (family.isRecord())
        if (Value own = family["sizeMappings"]; !own.isNothing())
            return own;
    return family;
}

void requireMember(const Value& mapping, std::string_view name)
{
    if (!mapping.has(name))
        throw ArgumentError("FontData mapping requires argument \"", name, "\"", name == "min" ? "\"" : "");
}

} // namespace

FontData::FontData(std::string key, const Value& data) : StaticData(std::move(key), data)
{
    for (const auto& [family, description] : data.entries()) {
        if (description.has("charMapping"))
            FontRegistry::instance()->mapCharacterMapping(
                family, make<CharacterMapping>(description["charMapping"], flagOr(description, "capsOnly", false)));
        const Value mappings = sizeMappingsOf(description);
        for (const Value& mapping : mappings.items())
            addSizeMapping(family, mapping);
        for (const auto& [name, mapping] : mappings.entries())
            addSizeMapping(family, mapping);
    }
}

void FontData::addSizeMapping(std::string_view family, const Value& mapping)
{
    for (std::string_view member : {"name", "min", "max", "textureAsset", "fntFile"})
        requireMember(mapping, member);
    FontRegistry::instance()->mapBitmapFontSize(
        family, toText(mapping["name"]), toInt(mapping["min"]), toInt(mapping["max"]));
    _assetPaths.push_back(toText(mapping["fntFile"]));

    // "file.png", "file.png:sprite" for a picture in an atlas, or the name of a texture that is there already.
    const std::string texture = toText(mapping["textureAsset"]);
    const std::size_t colon = texture.find(':');
    const std::string file = texture.substr(0, colon);
    const std::size_t dot = file.find('.');
    if (dot == file.npos)
        return;
    _assetPaths.push_back(file);
    if (colon != texture.npos)
        _assetPaths.push_back(file.substr(0, dot) + ".xml");
}

} // namespace corvex
