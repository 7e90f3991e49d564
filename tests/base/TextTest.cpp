#include "base/Doubtful.h"

#include <gtest/gtest.h>

using namespace base;

TEST(LetterCase, knowsMoreThanAscii)
{
    EXPECT_EQ(toLowerCase("ÀÉÎ ΣΩ ЖЯ 123 É\xff"), "àéî σω жя 123 é\xef\xbf\xbd");
    EXPECT_EQ(toUpperCase("àéî σω жя ß 😀"), "ÀÉÎ ΣΩ ЖЯ SS 😀");
}

TEST(Utf16, countsAndSortsAsStoredDataDoes)
{
    const std::string text = "aé€😀!";
    EXPECT_EQ(toUtf16(text), u"aé€😀!");
    EXPECT_EQ(toUtf16(text).size(), 6u);
    EXPECT_EQ(fromUtf16(toUtf16(text)), text);
    EXPECT_EQ(fromUtf16(toUtf16(text).substr(0, 4)), "aé€\xef\xbf\xbd");
    // By code points it would be the other way round.
    EXPECT_LT(toUtf16("😀"), toUtf16("\xef\xbc\xa1"));
}

TEST(Terminal, getsNoControlCharactersFromElsewhere)
{
    EXPECT_EQ(withoutControls("Grüße\n\x1b]0;a title\x07 \xc2\x9b!\xff"), "Grüße\n?]0;a title? ?!\xef\xbf\xbd");
}
