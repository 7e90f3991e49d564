#include "stage/FrameClip.h"

#include "base/Error.h"
#include "device/Image.h"
#include "stage/FrameClock.h"

#include <gtest/gtest.h>

using namespace stage;

namespace {

std::vector<Ref<Texture>> frames(int count)
{
    std::vector<Ref<Texture>> frames;
    for (int i = 0; i < count; ++i)
        frames.push_back(make<Texture>(device::Image{.width = 1, .height = 1, .pixels = {0, 0, 0, 0}}));
    return frames;
}

} // namespace

TEST(FrameClip, showsItsFramesInTurnAndReportsEveryPass)
{
    std::vector<Ref<Texture>> textures = frames(3);
    auto clip = make<FrameClip>(textures, 10);
    int passes = 0;
    clip->listen(FrameClip::completed, unowned([&] { ++passes; }));
    FrameClock clock;
    clock.add(clip->animation());

    std::vector<int> shown;
    for (int i = 0; i < 7; ++i) {
        shown.push_back(clip->currentFrame());
        EXPECT_EQ(clip->texture(), textures[std::size_t(clip->currentFrame())]);
        clock.advanceTime(0.1);
    }
    EXPECT_EQ(shown, (std::vector{0, 1, 2, 0, 1, 2, 0}));
    EXPECT_EQ(passes, 2);
    clock.advanceTime(0.65);
    EXPECT_EQ(passes, 4);

    clip->pause();
    clock.advanceTime(1);
    EXPECT_EQ(clip->currentFrame(), 1);
    clip->play();
    clip->setFramesPerSecond(0);
    clock.advanceTime(1);
    EXPECT_EQ(clip->currentFrame(), 1);
    clip->stop();
    EXPECT_EQ(clip->currentFrame(), 0);
    clip->dispose();
    clock.advanceTime(0.1);
    EXPECT_FALSE(clock.contains(clip->animation()));
}

TEST(FrameClip, staysAtItsLastFrameWhenItDoesNotLoop)
{
    auto clip = make<FrameClip>(frames(3), 10);
    clip->setLoops(false);
    clip->animation()->advanceTime(5);
    EXPECT_EQ(clip->currentFrame(), 2);
    EXPECT_FALSE(clip->isPlaying());
}

TEST(FrameClip, refusesWhatItCannotShow)
{
    EXPECT_THROW(make<FrameClip>(frames(0)), ArgumentError);
    EXPECT_THROW(make<FrameClip>(frames(2))->setCurrentFrame(2), ArgumentError);
}
