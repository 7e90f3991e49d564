#include "corvex/core/AudioManager.h"

#include "corvex/events/Events.h"
#include "tests/support/LogRecorder.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/TestDevice.h"

using namespace corvex;

namespace {

constexpr SoundClass tap{"tap.mp3"};
constexpr std::string_view sfx = AudioManager::GROUP_SFX;
constexpr std::string_view music = AudioManager::GROUP_MUSIC;

struct AudioManagerTest : testing::Test {
    AudioManagerTest()
    {
        globalEvents()->listen(Events::SOUND_COMPLETE, {globalEvents(), [this] {
                                                            ++ends;
                                                            if (onEnd)
                                                                onEnd();
                                                        }});
        device.resources->write(tap.path, device::readFile(projectFile("tests/device/files/tap.mp3")));
        length = audio->playSound(sfx, tap)->lengthMillis();
        audio->stopAllSounds();
    }
    void pass(double millis)
    {
        device.manualClock->advance(millis);
        device.sound->poll();
    }
    /// How often a sound still ends when enough time passes.
    int endsFromNow()
    {
        ends = 0;
        for (int i = 0; i < 8; ++i)
            pass(length);
        return ends;
    }
    bool isHeard()
    {
        std::vector<float> samples(2000);
        device.sound->mix(samples.data(), 1000);
        return std::ranges::any_of(samples, [](float sample) { return sample != 0; });
    }

    device::TestDevice device;
    Runtime runtime{&device};
    Ref<AudioManager> audio = AudioManager::instance();
    double length = 0;
    int ends = 0;
    std::function<void()> onEnd;
};

} // namespace

TEST_F(AudioManagerTest, playsASoundAsOftenAsItIsToldTo)
{
    for (auto [loops, expected] : {std::pair(0, 1), {1, 1}, {-3, 1}, {2, 2}, {AudioManager::INFINITE_LOOP, 8}}) {
        audio->playSound(sfx, tap, {.loops = loops});
        EXPECT_EQ(endsFromNow(), expected) << loops;
    }
    audio->stopSound(sfx, tap);
    EXPECT_EQ(endsFromNow(), 0);
}

TEST_F(AudioManagerTest, aListenerThatStopsOrPausesALoopKeepsItFromRepeating)
{
    onEnd = [this] { audio->stopAllSounds(); };
    audio->playSound(music, tap, {.loops = AudioManager::INFINITE_LOOP});
    EXPECT_EQ(endsFromNow(), 1);

    onEnd = [this] { audio->pauseAllSounds(); };
    audio->playSound(music, tap, {.loops = 3});
    EXPECT_EQ(endsFromNow(), 1);
    onEnd = nullptr;
    audio->resumeAllSounds();
    EXPECT_EQ(endsFromNow(), 2);
}

TEST_F(AudioManagerTest, decidesWhatHappensToASoundThatPlaysAlready)
{
    using enum AlreadyPlaying;
    for (auto [behaviour, expected] : {std::pair(restart, 1), {stack, 2}, {ignore, 1}}) {
        audio->playSound(sfx, tap);
        audio->pauseAllSounds();
        audio->playSound(sfx, tap, {.alreadyPlaying = behaviour});
        audio->resumeAllSounds();
        EXPECT_EQ(endsFromNow(), expected) << int(behaviour);
    }
}

TEST_F(AudioManagerTest, goesOnWhereItWasPaused)
{
    audio->playSound(sfx, tap);
    pass(length - 10);
    audio->pauseAllSounds(sfx);
    audio->pauseAllSounds(sfx);
    EXPECT_EQ(endsFromNow(), 0);
    audio->resumeSound(sfx, tap);
    pass(9);
    EXPECT_EQ(ends, 0);
    pass(2);
    EXPECT_EQ(ends, 1);
}

TEST_F(AudioManagerTest, aMutedGroupStartsOnlyWhatRepeats)
{
    audio->setMute(true, sfx);
    EXPECT_TRUE(audio->playSound(sfx, tap));
    EXPECT_EQ(endsFromNow(), 0);

    audio->playSound(sfx, tap, {.loops = AudioManager::INFINITE_LOOP});
    EXPECT_FALSE(isHeard());
    audio->setSoundVolume(sfx, 0.5);
    EXPECT_FALSE(isHeard());
    audio->setMute(false, sfx);
    EXPECT_TRUE(isHeard());
}

TEST_F(AudioManagerTest, groupsAreApart)
{
    audio->playSound(music, tap, {.loops = 2});
    audio->playSound(sfx, tap, {.stopAllOtherSound = true});
    EXPECT_EQ(endsFromNow(), 3);

    audio->setMute(true, music);
    EXPECT_FALSE(audio->getMuteState());
    EXPECT_TRUE(audio->getMuteState(music));
    audio->setMute(true);
    EXPECT_TRUE(audio->getMuteState(sfx));
    EXPECT_TRUE(audio->getMuteState("GROUP_VOICES"));
    EXPECT_EQ(audio->getSoundVolume("GROUP_VOICES"), -1);
}

TEST_F(AudioManagerTest, playsRegisteredNames)
{
    EXPECT_FALSE(audio->playSound(sfx, "ui_button_click"));
    audio->registerSound(tap, "ui_button_click");
    EXPECT_TRUE(audio->playSound(sfx, "ui_button_click"));
    EXPECT_EQ(endsFromNow(), 1);

    LogRecorder log;
    EXPECT_FALSE(audio->playSound(sfx, SoundClass{"missing.mp3"}));
    EXPECT_TRUE(log.has("[ERROR][AudioManager]"));
    EXPECT_TRUE(log.has("missing.mp3"));
}
