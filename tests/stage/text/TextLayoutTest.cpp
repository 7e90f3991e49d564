#include "stage/text/TextLayout.h"

#include "base/Text.h"

#include <gtest/gtest.h>

using namespace stage;

namespace {

/// Letters of 10 by 10 points, on lines of 12.
struct SquareFont : Font {
    double size() const override { return 10; }
    double lineHeight() const override { return 12; }
    double baseline() const override { return 10; }
    bool has(char32_t character) const override { return character < 128; }
    double advance(char32_t) const override { return 10; }
    double kerning(char32_t left, char32_t right) const override { return left == 'A' && right == 'V' ? -2 : 0; }
};

TextFormat format(HorizontalAlign horizontal = HorizontalAlign::left, VerticalAlign vertical = VerticalAlign::top)
{
    TextFormat format;
    format.size = 10;
    format.horizontalAlign = horizontal;
    format.verticalAlign = vertical;
    return format;
}

/// The lines with a "|" between them, as they are drawn.
std::string linesOf(const TextLayout& layout)
{
    std::u32string text;
    for (const TextLayout::Line& line : layout.lines) {
        if (&line != &layout.lines.front())
            text += '|';
        for (std::size_t i = line.begin; i < line.end; ++i)
            if (char32_t character = layout.letters[i].character)
                text += character;
    }
    return fromUtf32(text);
}

struct WrapCase {
    std::string name;
    std::u32string text;
    double width;
    std::string lines;
    bool fits = true;
};
class TextWrap : public testing::TestWithParam<WrapCase> {};

} // namespace

TEST_P(TextWrap, breaksLinesBetweenWords)
{
    TextLayout layout = layOutText(SquareFont(), GetParam().text, format(), GetParam().width);
    EXPECT_EQ(linesOf(layout), GetParam().lines);
    EXPECT_EQ(layout.fits, GetParam().fits);
}

INSTANTIATE_TEST_SUITE_P(Texts, TextWrap,
    testing::Values(WrapCase{"empty", U"", 50, ""}, WrapCase{"short", U"water", 50, "water"},
        WrapCase{"atTheLastBlankThatFits", U"a big plant", 60, "a big |plant"},
        WrapCase{"blanksMayHangOut", U"water   me", 50, "water   |me"},
        WrapCase{"insideATooLongWord", U"to fertilizer", 50, "to |ferti|lizer", false},
        WrapCase{"behindAHyphen", U"grow-room", 60, "grow-|room"},
        WrapCase{"notInANumber", U"it's -50", 60, "it's |-50"},
        WrapCase{"notAtANoBreakSpace", U"about 36\u00A0MB", 90, "about |36 MB"},
        WrapCase{"ownLineBreaks", U"a\nb\r\nc\rd\n", 50, "a|b|c|d|"},
        WrapCase{"unknownCharacters", U"1\u00A0\u20AC\u0301", 50, "1 ?"},
        WrapCase{"endlessBox", U"one two three", unbounded, "one two three"}),
    [](const auto& test) { return test.param.name; });

TEST(TextLayout, placesLinesInTheBox)
{
    TextLayout layout =
        layOutText(SquareFont(), U"ab cdef", format(HorizontalAlign::right, VerticalAlign::center), 45, 50);
    EXPECT_EQ(layout.lines[0].x, 25);
    EXPECT_EQ(layout.lines[1].x, 5);
    EXPECT_EQ(layout.bounds, (Rectangle{5, 13, 40, 24}));
    EXPECT_EQ(layout.letters[1].x, 35);
}

TEST(TextLayout, leavesNoWordAloneOnTheLastLineOfACentredText)
{
    const auto centred = [](std::u32string_view text, double width) {
        return linesOf(layOutText(SquareFont(), text, format(HorizontalAlign::center), width));
    };
    EXPECT_EQ(centred(U"a plant that grows old", 200), "a plant that |grows old");
    EXPECT_EQ(centred(U"water it and feed it a bit", 160), "water it and |feed it a bit");
    EXPECT_EQ(centred(U"one two three", 200), "one two three");
    EXPECT_EQ(centred(U"one two three four\n\nfive six seven to", 130), "one two |three four||five six |seven to")
        << "Each paragraph by itself.";
    EXPECT_EQ(centred(U"to fertilizer", 50), "to |ferti|lizer");
    EXPECT_EQ(centred(U"a b", 25), "a |b") << "A single letter gets no narrower.";
}

TEST(TextLayout, spacesLettersAndLines)
{
    TextFormat spaced = format();
    spaced.size = 20;
    EXPECT_EQ(layOutText(SquareFont(), U"AVE", spaced).bounds, (Rectangle{0, 0, 56, 24})) << "with kerning";
    spaced.hasKerning = false;
    spaced.letterSpacing = 3;
    spaced.leading = 5;
    EXPECT_EQ(layOutText(SquareFont(), U"AVE\nA", spaced).bounds, (Rectangle{0, 0, 66, 53}));
    spaced.monospacing = 13;
    EXPECT_EQ(layOutText(SquareFont(), U"AVE", spaced).bounds.width, 3 * 26);
}

TEST(TextLayout, shrinksUntilWholeWordsFit)
{
    TextFormat shrinking = format();
    shrinking.autoScale = true;
    EXPECT_EQ(layOutText(SquareFont(), U"water", shrinking, 36, 100).size, 7);
    EXPECT_EQ(layOutText(SquareFont(), U"a b c", shrinking, 12, 30).size, 8);
    TextLayout hopeless = layOutText(SquareFont(), U"water", shrinking, 10, 10);
    EXPECT_EQ(hopeless.size, 5);
    EXPECT_FALSE(hopeless.fits);
}

TEST(TextLayout, findsTheCaretUnderAPoint)
{
    TextLayout layout = layOutText(SquareFont(), U"ab cd", format(), 30);
    ASSERT_EQ(linesOf(layout), "ab |cd");
    EXPECT_EQ(layout.caretAt(Point{-5, -5}), 0u);
    EXPECT_EQ(layout.caretAt(Point{14, 5}), 1u);
    EXPECT_EQ(layout.caretAt(Point{16, 5}), 2u);
    EXPECT_EQ(layout.caretAt(Point{99, 5}), 2u) << "3 would be on the next line";
    EXPECT_EQ(layout.caretAt(Point{99, 15}), 5u);
    EXPECT_EQ(layout.caretX(3), 0);
    EXPECT_EQ(layout.caretX(5), 20);
}
