#include "base/Words.h"

#include <gtest/gtest.h>

using namespace base;

TEST(Words, areCutBetweenCharacters)
{
    EXPECT_EQ(shorten("abc", 3), "abc");
    EXPECT_EQ(shorten("abcd", 3), "abc...");
    EXPECT_EQ(shorten("ab\U0001F331", 3), "ab...");
}

TEST(Words, getCapitals)
{
    EXPECT_EQ(capitalizeWords("farmer joe 2nd"), "Farmer Joe 2nd");
    EXPECT_EQ(capitalizeWords("\u00FCber McX"), "\u00FCber McX");
}

TEST(Words, areTheSameHoweverTheyWereTyped)
{
    EXPECT_EQ(normalizeWords("  Bob   SMITH "), "bob smith");
    EXPECT_EQ(normalizeWords("  "), "");
}
