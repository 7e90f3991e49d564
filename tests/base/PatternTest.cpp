#include "base/Pattern.h"

#include "base/Error.h"

#include <gtest/gtest.h>

using namespace base;

TEST(Pattern, matchesAsEcmaScriptDoes)
{
    struct Case {
        const char* expression;
        const char* text;
        bool isIn;
    };
    for (auto [expression, text, isIn] : {
             Case{"\\bcat\\b", "A Cat!", true},
             {"\\bcat\\b", "concatenate", false},
             {"\\bcat\\b", "écat", true}, // Only ASCII letters make words.
             {"É+$", "caféé", true},
             {"\\u0041", "a", true},
             {"[^]b", "\nb", true},
             {"[]", "a", false},
             {"a.c", "a😀c", true},
             {"a$", "a\n", false},
             {"b", "\xff\xff b", true},
         })
        EXPECT_EQ(Pattern(expression, Pattern::LetterCase::ignored).isIn(text), isIn) << expression << " in " << text;
}

TEST(Pattern, putsReplacementsInAsTheyAre)
{
    EXPECT_EQ(Pattern("o+").replaceAll("foo boo", "$&\\0"), "f$&\\0 b$&\\0");
    EXPECT_EQ(Pattern("x*").replaceAll("aé", "-"), "-a-é-");
    const std::string special = "\\^$.|?*+()[]{}-/é";
    EXPECT_EQ(Pattern(Pattern::escape(special)).replaceAll("a" + special + "b", ""), "ab");
}

TEST(Pattern, saysWhatIsWrongWithIt)
{
    for (const char* expression : {"(", "a{2,1}", "[z-a]", "*", "\\"}) {
        try {
            Pattern pattern(expression);
            ADD_FAILURE() << expression;
        } catch (const Error& error) {
            EXPECT_NE(error.message().find(" at character "), std::string::npos) << error.message();
        }
    }
}

TEST(Pattern, endsASearchThatWouldTakeForEver)
{
    const std::string text = std::string(5000, 'a') + "!";
    EXPECT_THROW(Pattern("^(a+)+$").isIn(text), Error);
    EXPECT_THROW(Pattern("(a|aa)+$").isIn(text), Error);
}
