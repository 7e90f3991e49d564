#pragma once

#include "stage/Geometry.h"
#include "stage/text/Font.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace stage {

enum class HorizontalAlign { left, center, right };
enum class VerticalAlign { top, center, bottom };
/// By the words that layouts use; nothing for any other.
std::optional<HorizontalAlign> horizontalAlignNamed(std::string_view name);
std::optional<VerticalAlign> verticalAlignNamed(std::string_view name);

/// The side of a box that grows with its text. Text in it stands at the left or the top.
constexpr double unbounded = 2147483647;

/// How a text is set. Lengths are in points.
struct TextFormat {
    double size = 14;
    Color color = 0;
    HorizontalAlign horizontalAlign = HorizontalAlign::left;
    VerticalAlign verticalAlign = VerticalAlign::top;
    bool hasKerning = true;
    bool wrapsWords = true;
    /// Lowers the size, a point at a time and not below 5, until the text fits its box.
    bool autoScale = false;
    double leading = 0;       ///< More room between two lines.
    double letterSpacing = 0; ///< More room between two letters.
    /// Above 0 every letter takes this much room, measured like the font at its own size.
    double monospacing = 0;
    /// Shows text that does not fit its box.
    std::optional<Color> overflowColor{};

    // Only for drawn text; the letters of a bitmap font are what they are.
    bool bold = false;
    bool italic = false;
    bool underline = false;
    /// How much wider bold letters are, in sizes.
    static constexpr double boldness = 1.0 / 32;
};

/// Where each letter of a text stands.
struct TextLayout {
    struct Letter {
        char32_t character; ///< As drawn: '?' if the font lacks it, 0 if it is invisible.
        double x;           ///< Of its left side in the box.
        double advance;     ///< To the next letter, without kerning.
    };
    /// The letters from `begin` up to `end`, the blanks and the line break at its end included.
    struct Line {
        std::size_t begin;
        std::size_t end;
        double x;
        double y; ///< Of its top.
        double width;
    };

    double size = 0; ///< What auto-scaling made of the format's size.
    double lineHeight = 0;
    double baseline = 0;
    std::vector<Letter> letters; ///< One for each character of the text.
    std::vector<Line> lines;     ///< At least one.
    Rectangle bounds;            ///< Around all lines.
    bool fits = true;

    // For a caret, which stands before the character of its number.
    std::size_t lineOf(std::size_t caret) const;
    double caretX(std::size_t caret) const { return caretX(caret, lineOf(caret)); }
    double caretX(std::size_t caret, std::size_t line) const;
    /// The nearest one to a point of the box.
    std::size_t caretAt(Point point) const;
    std::size_t caretAt(double x, std::size_t line) const;
};

TextLayout layOutText(const Font& font, std::u32string_view text, const TextFormat& format, double width = unbounded,
    double height = unbounded);

} // namespace stage
