#include "device/Sound.h"

#include "device/Folder.h"
#include "tests/support/ManualClock.h"
#include "tests/support/ProjectFiles.h"

#include <gmock/gmock.h>

namespace device {
namespace {

using testing::HasSubstr;
using testing::ThrowsMessage;

std::string shortMp3()
{
    return readFile(projectFile("tests/device/files/tap.mp3"));
}

/// A minute of taps, too long to be kept decoded.
std::string longMp3()
{
    std::string bytes;
    while (bytes.size() < 1000000)
        bytes += shortMp3();
    return bytes;
}

struct SoundTest : testing::Test {
    Ref<ManualClock> clock = make<ManualClock>();
    Ref<SoundOutput> output = make<SoundOutput>(clock);
    Ref<Sound> sound = make<Sound>(shortMp3(), "tap.mp3");
    int endedCount = 0;

    Ref<SoundChannel> play(double startMillis = 0, SoundTransform transform = {})
    {
        Ref<SoundChannel> channel = output->play(sound, startMillis, transform);
        if (channel)
            channel->ended.listen({output, [this](SoundChannel&) { ++endedCount; }});
        return channel;
    }
    void pass(double millis)
    {
        clock->advance(millis);
        output->poll();
    }
    struct Loudness {
        double left = 0, right = 0;
    };
    /// Of all that is heard in that time.
    Loudness listenFor(double millis)
    {
        std::vector<float> samples(static_cast<std::size_t>(millis * SoundOutput::framesPerSecond / 1000) * 2);
        output->mix(samples.data(), static_cast<int>(samples.size() / 2));
        Loudness sum;
        for (std::size_t i = 0; i < samples.size(); i += 2) {
            sum.left += std::abs(samples[i]);
            sum.right += std::abs(samples[i + 1]);
        }
        return sum;
    }
};

TEST_F(SoundTest, tellsTheEndOnlyWhenASoundRunsOut)
{
    const double length = sound->lengthMillis();
    EXPECT_GT(length, 50);
    const Ref<SoundChannel> whole = play(), late = play(length - 20), stopped = play();
    pass(10);
    EXPECT_NEAR(whole->positionMillis(), 10, 0.1);
    EXPECT_NEAR(late->positionMillis(), length - 10, 0.1);
    stopped->stop();
    pass(11);
    EXPECT_EQ(endedCount, 1);
    pass(length);
    EXPECT_EQ(endedCount, 2);
    pass(length);
    EXPECT_EQ(endedCount, 2);
}

TEST_F(SoundTest, anEndedSoundLeavesRoomForItsRepetition)
{
    for (int i = 0; i < SoundOutput::maxChannels - 1; ++i)
        play();
    Ref<SoundChannel> last = play(sound->lengthMillis() - 5), again;
    last->ended.listen({output, [&](SoundChannel&) { again = play(); }});
    EXPECT_FALSE(play());
    pass(10);
    EXPECT_TRUE(again);
    EXPECT_FALSE(play());
    again->stop();
    EXPECT_TRUE(play());
}

TEST_F(SoundTest, volumeAndPanAreHeardAtOnce)
{
    play(0, {.volume = 1, .pan = 0});
    const Loudness full = listenFor(40);
    EXPECT_GT(full.left, 0);

    const Ref<SoundChannel> half = play(0, {.volume = 0.5, .pan = -1});
    output->dispose();
    output = make<SoundOutput>(clock);
    play(0, {.volume = 0.5, .pan = -1});
    const Loudness left = listenFor(40);
    EXPECT_NEAR(left.left, full.left / 2, full.left / 100);
    EXPECT_EQ(left.right, 0);
}

TEST_F(SoundTest, goesOnInTheMiddleWithoutAClick)
{
    const auto loud = make<Sound>(soundOf(std::vector<std::array<std::int16_t, 2>>(2000, {16384, 16384})));
    for (const auto& [startMillis, first] : {std::pair{0.0, 0.5F}, {10.0, 0.5F / 128}}) {
        output = make<SoundOutput>(clock);
        output->play(loud, startMillis);
        std::array<float, 400> samples{};
        output->mix(samples.data(), 200);
        EXPECT_EQ(samples.front(), first);
        EXPECT_EQ(samples.back(), 0.5F);
    }
}

TEST_F(SoundTest, whatIsTooLoudTogetherIsBentInsteadOfCutOff)
{
    const auto together = [&](std::int16_t level, int count) {
        output = make<SoundOutput>(clock);
        for (int i = 0; i < count; ++i)
            output->play(make<Sound>(soundOf({{level, level}})));
        std::array<float, 2> frame{};
        output->mix(frame.data(), 1);
        EXPECT_EQ(frame[0], frame[1]);
        return frame[0];
    };
    EXPECT_EQ(together(8192, 1), 0.25F);
    EXPECT_EQ(together(8192, 3), 0.75F);
    float last = 0.75F;
    for (const int count : {4, 5, 6}) {
        const float louder = together(8192, count);
        EXPECT_GT(louder, last);
        EXPECT_LT(louder, 1);
        EXPECT_EQ(together(-8192, count), -louder);
        last = louder;
    }
    EXPECT_LE(together(8192, 32), 1);
}

TEST_F(SoundTest, aStoppedSoundFadesOutWithinMilliseconds)
{
    const Ref<SoundChannel> channel = play();
    listenFor(5);
    channel->stop();
    EXPECT_GT(listenFor(4).left, 0);
    EXPECT_EQ(listenFor(20).left, 0);
    output->poll();
    EXPECT_EQ(endedCount, 0);
}

TEST_F(SoundTest, longSoundsAreDecodedWhileTheyPlay)
{
    sound = make<Sound>(longMp3(), "music.mp3");
    const double length = sound->lengthMillis();
    EXPECT_GT(length, 10000);
    const Loudness start = listenFor(0), first = (play(), listenFor(300));
    EXPECT_EQ(start.left, 0);
    EXPECT_GT(first.left, 0);
    play(length - 100);
    listenFor(150);
    output->poll();
    EXPECT_EQ(endedCount, 1);
}

TEST_F(SoundTest, whatIsNoSoundFailsWithItsName)
{
    for (const std::string& bytes :
        {std::string(), std::string("no sound"), std::string(100000, 'x'), shortMp3().substr(0, 30)})
        EXPECT_THAT([&] { decodeSound(bytes, "tap.mp3"); }, ThrowsMessage<Error>(HasSubstr("tap.mp3")));
}

} // namespace
} // namespace device
