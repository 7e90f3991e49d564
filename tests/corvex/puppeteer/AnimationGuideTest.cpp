#include "corvex/puppeteer/AnimationGuide.h"

#include <gtest/gtest.h>

using namespace corvex;

namespace {

void expectNear(const Matrix& actual, const Matrix& expected)
{
    for (const auto value : {&Matrix::a, &Matrix::b, &Matrix::c, &Matrix::d, &Matrix::tx, &Matrix::ty})
        EXPECT_NEAR(actual.*value, expected.*value, 1e-9);
}

const Matrix keyframe{2, 0, 0, 3, 10, 0};

} // namespace

TEST(AnimationGuide, changesNothingUntilItIsMoved)
{
    AnimationGuide guide({10, 0}, {0, 0});
    expectNear(guide.applyTo(keyframe), keyframe);
}

TEST(AnimationGuide, takesKeyframesAlongAndTurnsThemIfToldTo)
{
    AnimationGuide guide({10, 0}, {0, 0});
    guide.setStart({0, 20});
    EXPECT_NEAR(guide.rotation(), std::numbers::pi / 2, 1e-9);
    EXPECT_EQ(guide.scale(), 2);
    EXPECT_EQ(guide.translation(), (Point{-10, 20}));
    expectNear(guide.applyTo(keyframe), {2, 0, 0, 3, 0, 20});

    guide.maintainObjectRotation = guide.maintainObjectScaleX = guide.maintainObjectScaleY = false;
    expectNear(guide.applyTo(keyframe), {0, 4, -6, 0, 0, 20});
    guide.maintainObjectTranslationX = true;
    EXPECT_EQ(guide.applyTo(keyframe).tx, 10);
}

TEST(AnimationGuide, withoutALengthLeavesKeyframesAlone)
{
    AnimationGuide point({5, 5}, {5, 5});
    point.setEnd({9, 9});
    expectNear(point.applyTo(keyframe), keyframe);

    AnimationGuide collapsed({10, 0}, {0, 0});
    collapsed.setStart({0, 0});
    expectNear(collapsed.applyTo(keyframe), keyframe);
}
