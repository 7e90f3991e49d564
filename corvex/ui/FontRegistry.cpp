#include "corvex/ui/FontRegistry.h"

#include "base/Text.h"
#include "stage/text/BitmapFont.h"
#include "stage/text/OutlineFont.h"

#include <algorithm>

namespace corvex {

namespace {

template <class Map> typename Map::mapped_type findIn(const Map& map, std::string_view name)
{
    auto found = map.find(toLowerCase(name));
    return found == map.end() ? nullptr : found->second;
}

} // namespace

void FontRegistry::registerBitmapFont(const Ref<stage::BitmapFont>& font, std::string_view name)
{
    _fonts[toLowerCase(name)] = font;
}

void FontRegistry::unregisterBitmapFont(std::string_view name)
{
    _fonts.erase(toLowerCase(name));
}

Ref<stage::BitmapFont> FontRegistry::getBitmapFont(std::string_view name) const
{
    return findIn(_fonts, name);
}

Ref<stage::BitmapFont> FontRegistry::getBitmapFont(std::string_view family, int size) const
{
    if (auto ranges = _sizes.find(toLowerCase(family)); ranges != _sizes.end())
        for (const SizeRange& range : ranges->second)
            if (range.min <= size && size <= range.max) {
                if (Ref<stage::BitmapFont> font = getBitmapFont(range.font))
                    return font;
                break;
            }
    return getBitmapFont(family);
}

const Ref<stage::OutlineFont>& FontRegistry::outlineFont()
{
    if (!_outlineFont)
        _outlineFont = stage::OutlineFont::bundled();
    return _outlineFont;
}

Ref<stage::Font> FontRegistry::getFont(std::string_view family, int size)
{
    if (family == "mini" && !getBitmapFont(family))
        registerBitmapFont(stage::BitmapFont::mini(), family);
    if (Ref<stage::BitmapFont> font = getBitmapFont(family, size))
        return font;
    return outlineFont();
}

void FontRegistry::mapBitmapFontSize(std::string_view family, std::string_view font, int minSize, int maxSize)
{
    std::vector<SizeRange>& ranges = _sizes[toLowerCase(family)];
    SizeRange range{minSize, maxSize, std::string(font)};
    if (std::ranges::find(ranges, range) == ranges.end()) // The settings bring the same ones again with each restart.
        ranges.push_back(std::move(range));
}

void FontRegistry::mapCharacterMapping(std::string_view family, const Ref<CharacterMapping>& mapping)
{
    _mappings.try_emplace(toLowerCase(family), mapping);
}

Ref<CharacterMapping> FontRegistry::getCharacterMapping(std::string_view family) const
{
    return findIn(_mappings, family);
}

} // namespace corvex
