#include "stage/text/TextEdit.h"

#include <gtest/gtest.h>

using namespace stage;

TEST(TextEdit, writesInThePlaceOfWhatIsSelected)
{
    TextEdit edit;
    edit.insert(U"green plant");
    edit.select(5, 0);
    edit.insert(U"tall");
    EXPECT_EQ(edit.text(), U"tall plant");
    EXPECT_EQ(edit.caret(), 4u);
    edit.eraseTo(edit.after(edit.caret()));
    edit.select(0, 99);
    EXPECT_EQ(edit.selectedText(), U"tallplant");
    edit.eraseTo(0);
    EXPECT_EQ(edit.text(), U"");
    edit.eraseTo(edit.before(edit.caret()));
    EXPECT_EQ(edit.caret(), 0u);
}

TEST(TextEdit, jumpsOverWords)
{
    TextEdit edit;
    edit.setText(U"Größe, 50 Stück");
    EXPECT_EQ(edit.wordBefore(15), 10u);
    EXPECT_EQ(edit.wordBefore(10), 7u);
    EXPECT_EQ(edit.wordBefore(7), 0u);
    EXPECT_EQ(edit.wordAfter(0), 5u);
    EXPECT_EQ(edit.wordAfter(5), 9u);
    EXPECT_EQ(edit.wordAfter(12), 15u);
    EXPECT_EQ(edit.wordAround(3).begin, 0u);
    EXPECT_EQ(edit.wordAround(3).end, 5u);
}

TEST(TextEdit, keepsAccentsWithTheirLetters)
{
    TextEdit edit;
    edit.setText(U"ae\u0301i");
    EXPECT_EQ(edit.after(1), 3u);
    EXPECT_EQ(edit.before(3), 1u);
}
