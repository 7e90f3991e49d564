#include "zezuvuro/data/serialization/SettingsInfo.h"
#include "corvex/core/AudioManager.h"
#include "tests/support/SmallWorld.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

TEST(SettingsInfo, soundsFollowAtOnceAndAfterLoading)
{
    SmallWorld world;
    Ref<AudioManager> audio = AudioManager::instance();
    Ref<SettingsInfo> settings = world.player->settings();
    settings->setSound(false);
    EXPECT_TRUE(audio->getMuteState(AudioManager::GROUP_SFX));
    EXPECT_FALSE(audio->getMuteState(AudioManager::GROUP_MUSIC));
    ASSERT_EQ(world.updates.size(), 1U);
    EXPECT_TRUE(world.updates[0]->settingsChanged);

    Value saved = settings->serialize();
    settings->deserialize(nullptr);
    EXPECT_FALSE(audio->getMuteState(AudioManager::GROUP_SFX));
    settings->deserialize(saved);
    EXPECT_TRUE(audio->getMuteState(AudioManager::GROUP_SFX));
}
