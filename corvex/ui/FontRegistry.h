#pragma once

#include "corvex/core/Runtime.h"
#include "corvex/utils/CharacterMapping.h"

#include <unordered_map>
#include <vector>

namespace stage {
class BitmapFont;
class Font;
class OutlineFont;
} // namespace stage

namespace corvex {

/// The bitmap fonts of the game and which of them a font family uses at which size. Letter case does not matter in
/// names. The asset manager registers fonts when their files have loaded; the game's settings bring the rest.
class FontRegistry : public Object {
public:
    static constexpr Life life = Life::untilFullRestart;
    static Ref<FontRegistry> instance() { return Runtime::current().service<FontRegistry>(); }

    /// In place of an earlier font of that name.
    void registerBitmapFont(const Ref<stage::BitmapFont>& font, std::string_view name);
    void unregisterBitmapFont(std::string_view name);
    /// The font registered under exactly this name, or none.
    Ref<stage::BitmapFont> getBitmapFont(std::string_view name) const;
    /// The font that is mapped to the family at this size, else the font with the family's name, else null.
    Ref<stage::BitmapFont> getBitmapFont(std::string_view family, int size) const;

    /// What draws the texts of families without a bitmap font.
    const Ref<stage::OutlineFont>& outlineFont();
    /// What draws a text of this family and size: its bitmap font, or else the outline font. "mini" is always there.
    Ref<stage::Font> getFont(std::string_view family, int size);

    /// Where size ranges overlap, the first mapping counts.
    void mapBitmapFontSize(std::string_view family, std::string_view font, int minSize = 0, int maxSize = 2147483647);

    /// Does nothing if the family has a mapping already.
    void mapCharacterMapping(std::string_view family, const Ref<CharacterMapping>& mapping);
    Ref<CharacterMapping> getCharacterMapping(std::string_view family) const;

private:
    struct SizeRange {
        int min;
        int max;
        std::string font;
        bool operator==(const SizeRange&) const = default;
    };

    std::unordered_map<std::string, Ref<stage::BitmapFont>> _fonts;
    Ref<stage::OutlineFont> _outlineFont;
    std::unordered_map<std::string, std::vector<SizeRange>> _sizes;
    std::unordered_map<std::string, Ref<CharacterMapping>> _mappings;
};

} // namespace corvex
