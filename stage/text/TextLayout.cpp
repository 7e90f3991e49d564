#include "stage/text/TextLayout.h"

#include <algorithm>
#include <cmath>

namespace stage {

namespace {

constexpr double smallestSize = 5;
constexpr double tolerance = 1e-6;

bool isBlank(char32_t character)
{
    return character == ' ' || character == 0;
}

/// The character, or its replacement if the font lacks it.
char32_t shownCharacter(const Font& font, char32_t character)
{
    if (character == '\t')
        return ' ';
    if (character < ' ')
        return 0;
    if (font.has(character))
        return character;
    if (character == 0xA0 || (character >= 0x2000 && character <= 0x200A) || character == 0x202F)
        return ' ';
    bool isMark = (character >= 0x300 && character < 0x370) || (character >= 0x200B && character < 0x2010)
        || (character >= 0xFE00 && character < 0xFE10) || character == 0xFEFF;
    return !isMark && font.has('?') ? '?' : 0;
}

/// Sets one text at different sizes.
class Setter {
public:
    Setter(const Font& font, std::u32string_view text, const TextFormat& format, double width, double height)
        : _font(font), _text(text), _format(format), _width(width), _height(height)
    {
        _letters.reserve(text.size());
        for (char32_t character : text) {
            char32_t shown = shownCharacter(font, character);
            _letters.push_back({shown, 0, shown ? font.advance(shown) : 0});
        }
    }

    enum class Lines { full, balanced };

    TextLayout set(double size, Lines lines = Lines::full) const
    {
        TextLayout layout;
        double scale = size / _font.size();
        layout.size = size;
        layout.lineHeight = _font.lineHeight() * scale;
        layout.baseline = _font.baseline() * scale;
        layout.letters = _letters;
        std::size_t end = 0;
        do {
            const std::size_t begin = end;
            end = setParagraph(layout, begin, scale, _width);
            if (lines == Lines::balanced)
                balance(layout, begin, scale);
        } while (end < _text.size());
        if (end > 0 && endsLine(end - 1))
            setLine(layout, end, scale, _width);
        place(layout);
        return layout;
    }

private:
    bool endsLine(std::size_t at) const
    {
        return at < _text.size()
            && (_text[at] == '\n' || (_text[at] == '\r' && (at + 1 == _text.size() || _text[at + 1] != '\n')));
    }
    bool canBreakAfter(std::size_t at) const
    {
        return (isBlank(_letters[at].character) && _text[at] != 0xA0)
            || (_text[at] == '-' && at > 0 && _text[at - 1] >= 'A' && at + 1 < _text.size() && _text[at + 1] >= 'A');
    }

    /// Up to the next line break of the text. Gives where the next one begins.
    std::size_t setParagraph(TextLayout& layout, std::size_t begin, double scale, double width) const
    {
        std::size_t end = setLine(layout, begin, scale, width);
        while (end < _text.size() && !endsLine(end - 1))
            end = setLine(layout, end, scale, width);
        return end;
    }

    /// Sets the last paragraph again, in the narrowest width that keeps its number of lines: else a single word may be
    /// left for the last one.
    void balance(TextLayout& layout, std::size_t begin, double scale) const
    {
        const auto firstLine = std::ranges::find(layout.lines, begin, &TextLayout::Line::begin) - layout.lines.begin();
        const std::size_t count = layout.lines.size();
        const auto widest = [&] {
            return std::ranges::max_element(
                layout.lines.begin() + firstLine, layout.lines.end(), {}, &TextLayout::Line::width)
                ->width;
        };
        const auto setAgain = [&](double width) {
            layout.lines.resize(static_cast<std::size_t>(firstLine));
            setParagraph(layout, begin, scale, width);
            return layout.lines.size() == count && layout.fits;
        };
        if (!layout.fits || count < static_cast<std::size_t>(firstLine) + 2)
            return;
        double width = widest();
        while (setAgain(width - 2 * tolerance))
            width = widest();
        layout.fits = true;
        setAgain(width);
    }

    /// Places the letters of one line from x = 0 on. Gives where the next line begins.
    std::size_t setLine(TextLayout& layout, std::size_t begin, double scale, double width) const
    {
        double spacing = _format.letterSpacing + (_format.bold ? layout.size * TextFormat::boldness : 0);
        double x = 0;
        double right = 0; // Of the last letter that shows.
        double rightAtBreak = 0;
        std::size_t lastBreak = begin;
        std::size_t at = begin;
        for (; at < _text.size(); ++at) {
            TextLayout::Letter& letter = layout.letters[at];
            const char32_t character = letter.character;
            letter.advance = character ? _letters[at].advance * scale + spacing : 0;
            if (character && _format.monospacing > 0) {
                double cell = _format.monospacing * scale;
                letter.x = x + (cell - _letters[at].advance * scale) / 2;
                letter.advance = cell;
            } else {
                if (character && _format.hasKerning && at > begin && _letters[at - 1].character)
                    x += _font.kerning(_letters[at - 1].character, character) * scale;
                letter.x = x;
            }
            if (endsLine(at)) {
                ++at;
                break;
            }
            double end = x + letter.advance - (_format.monospacing > 0 ? 0 : spacing);
            if (_format.wrapsWords && end > width + tolerance && at > begin && !isBlank(character)) {
                if (lastBreak > begin) {
                    at = lastBreak;
                    right = rightAtBreak;
                } else {
                    layout.fits = false; // In the middle of a word.
                }
                break;
            }
            x += letter.advance;
            if (!isBlank(character))
                right = end;
            if (canBreakAfter(at)) {
                lastBreak = at + 1;
                rightAtBreak = right;
            }
        }
        if (right > width + tolerance)
            layout.fits = false; // Also a single letter can be too wide.
        layout.lines.push_back({begin, at, 0, 0, right});
        return at;
    }

    /// Moves the lines to their places in the box.
    void place(TextLayout& layout) const
    {
        auto count = static_cast<double>(layout.lines.size());
        double height = count * layout.lineHeight + (count - 1) * _format.leading;
        double width = std::ranges::max(layout.lines, {}, &TextLayout::Line::width).width;
        if (height > _height + tolerance)
            layout.fits = false;

        // Whole points keep the letters sharp.
        double y =
            _height >= unbounded ? 0 : std::round((_height - height) * (static_cast<int>(_format.verticalAlign) / 2.0));
        layout.bounds = {unbounded, y, width, height};
        for (TextLayout::Line& line : layout.lines) {
            if (_width < unbounded)
                line.x = std::round((_width - line.width) * (static_cast<int>(_format.horizontalAlign) / 2.0));
            line.y = y;
            y += layout.lineHeight + _format.leading;
            layout.bounds.x = std::min(layout.bounds.x, line.x);
            for (std::size_t i = line.begin; i < line.end; ++i)
                layout.letters[i].x += line.x;
        }
    }

    const Font& _font;
    std::u32string_view _text;
    const TextFormat& _format;
    double _width;
    double _height;
    std::vector<TextLayout::Letter> _letters; // With their advances at the font's own size.
};

} // namespace

std::optional<HorizontalAlign> horizontalAlignNamed(std::string_view name)
{
    if (name == "left")
        return HorizontalAlign::left;
    if (name == "center")
        return HorizontalAlign::center;
    if (name == "right")
        return HorizontalAlign::right;
    return {};
}

std::optional<VerticalAlign> verticalAlignNamed(std::string_view name)
{
    if (name == "top")
        return VerticalAlign::top;
    if (name == "center")
        return VerticalAlign::center;
    if (name == "bottom")
        return VerticalAlign::bottom;
    return {};
}

TextLayout layOutText(const Font& font, std::u32string_view text, const TextFormat& format, double width, double height)
{
    Setter setter(font, text, format, width, height);
    double size = format.size;
    TextLayout layout = setter.set(size);
    while (format.autoScale && !layout.fits && size > smallestSize) {
        size = std::max(size - 1, smallestSize);
        layout = setter.set(size);
    }
    if (format.horizontalAlign == HorizontalAlign::center && format.wrapsWords && layout.lines.size() > 1)
        layout = setter.set(size, Setter::Lines::balanced);
    return layout;
}

std::size_t TextLayout::lineOf(std::size_t caret) const
{
    std::size_t line = 0;
    while (line + 1 < lines.size() && caret >= lines[line + 1].begin)
        ++line;
    return line;
}

double TextLayout::caretX(std::size_t caret, std::size_t line) const
{
    const Line& in = lines[line];
    if (caret < in.end)
        return letters[caret].x;
    return in.end > in.begin ? letters[in.end - 1].x + letters[in.end - 1].advance : in.x;
}

std::size_t TextLayout::caretAt(Point point) const
{
    std::size_t line = 0;
    while (line + 1 < lines.size() && point.y >= lines[line + 1].y)
        ++line;
    return caretAt(point.x, line);
}

std::size_t TextLayout::caretAt(double x, std::size_t line) const
{
    std::size_t caret = lines[line].begin;
    // The end of a line that goes on below is the begin of the next one, so the caret stays before its last character.
    std::size_t last = line + 1 < lines.size() ? lines[line].end - 1 : lines[line].end;
    while (caret < last && x > letters[caret].x + letters[caret].advance / 2)
        ++caret;
    return caret;
}

} // namespace stage
