#include "zezuvuro/ui/action/hintPlaces.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

TEST(HintPlaces, theArrowPointsIntoItsTargetWhereverThatIs)
{
    constexpr double margin = 16;
    for (const Rectangle stage : {Rectangle{0, 0, 800, 1280}, {0, 0, 800, 1867}, {0, 0, 960, 1280}})
        for (const Point size : {Point{88, 88}, {300, 100}, {400, 500}})
            for (const double x : {0.0, 0.3, 0.5, 0.7, 1.0})
                for (const double y : {0.0, 0.3, 0.5, 0.7, 1.0}) {
                    const Rectangle target{margin + x * (stage.width - size.x - 2 * margin),
                        margin + y * (stage.height - size.y - 2 * margin), size.x, size.y};
                    const ArrowPlace arrow = placeArrow({.stage = stage, .target = target});
                    EXPECT_TRUE(target.contains(arrow.tip)) << x << ", " << y;
                    EXPECT_TRUE(stage.contains(arrow.room)) << x << ", " << y;
                }
}

TEST(HintPlaces, arrowAndBubbleLeaveInSightWhatThePlayerHasToRead)
{
    HintSurroundings around{.stage = {0, 0, 800, 1280}, .target = {300, 900, 200, 100}};
    const auto bubbleTop = [&] { return placeBubble(around, {680, 140}, 180, 1200).y; };
    EXPECT_EQ(placeArrow(around).side, ArrowPlace::above);
    EXPECT_EQ(bubbleTop(), 180);

    around.contents = {{300, 800, 200, 60}, {100, 100, 600, 100}}; // A price, and the title of the dialog.
    EXPECT_EQ(placeArrow(around).side, ArrowPlace::below);
    EXPECT_EQ(bubbleTop(), 280);

    around.target = {300, 180, 200, 100};
    around.contents.clear();
    EXPECT_EQ(bubbleTop(), 1200);
}

TEST(HintPlaces, theBubbleStaysWhereItWasUnlessThatCoversMore)
{
    HintSurroundings around{.stage = {0, 0, 800, 1280}, .target = {300, 700, 200, 100}, .contents = {{0, 0, 800, 130}}};
    const auto height = [&](std::optional<double> last) { return placeBubble(around, {680, 140}, 180, 1200, last).y; };
    EXPECT_EQ(height({}), 1200);
    EXPECT_EQ(height(220), 220);
    EXPECT_EQ(height(180), 1200);
}
