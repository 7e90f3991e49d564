/*
 * Checks that a tween made with 0.25 still takes twelve steps, though each step passes a time of
 * 1.
 */
#include "corvex/ui/FrameTween.h"

#include "tests/support/UiTest.h"

using namespace corvex;

TEST_F(UiTest, aFrameTweenNeedsAllItsFramesHoweverSlowTheyAre)
{
    auto sprite = make<SpriteBase>();
    auto tween = make<FrameTween>(sprite, 0.25);
    int advances = 0;
    for (; !tween->isComplete(); ++advances)
        tween->advanceTime(1);
    EXPECT_EQ(advances, 12);
}
