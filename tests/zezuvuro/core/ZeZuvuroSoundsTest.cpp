#include "zezuvuro/core/ZeZuvuroSounds.h"

#include "base/Random.h"
#include "tests/support/Ear.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/QuestWorld.h"
#include "tests/support/RunningGame.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/SettingsInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeEquipmentIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/UpgradeData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/tryPay.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <functional>

using namespace zezuvuro;

namespace {

/// An ear at the loudspeaker.
struct Sounds : testing::Test {
    /// The loudest of the next seconds, from 0 to 1.
    float listen(double seconds)
    {
        const int frames = static_cast<int>(seconds * device::SoundOutput::framesPerSecond);
        std::vector<float> samples(2 * static_cast<std::size_t>(frames));
        game.device.sound->mix(samples.data(), frames);
        return std::ranges::max(samples);
    }
    void silence()
    {
        AudioManager::instance()->stopAllSounds();
        listen(0.1);
    }

    RunningGame game;
};

constexpr float audible = 0.01F;

} // namespace

TEST_F(Sounds, theFarmHasOneMusicAndItsBirds)
{
    game.start();
    EXPECT_EQ(listen(1), 0);
    game.waitForFarm();
    const Ref<SettingsInfo> settings = CoreEngine::playerInfo()->settings();
    AudioManager::instance()->setMute(true, AudioManager::GROUP_SFX);
    listen(0.1);
    EXPECT_GT(listen(2), audible);

    settings->setSound(false);
    const auto musicAfter = [&](std::initializer_list<bool> switches) {
        for (const bool isOn : switches)
            settings->setMusic(isOn);
        listen(0.1);
        return listen(2);
    };
    const float once = musicAfter({false, true});
    EXPECT_GT(once, audible);
    EXPECT_EQ(musicAfter({false, true, false, true, true}), once);
    EXPECT_EQ(musicAfter({false}), 0);

    settings->setSound(true);
    EXPECT_GT(listen(10), audible);
}

TEST_F(Sounds, whatHasManyCausesIsHeard)
{
    game.start();
    game.waitForFarm();
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const std::pair<const char*, std::function<void()>> causes[] = {
        {"a new level", [&] { player->setLevel(2); }},
        {"an upgrade",
            [&] {
                player->upgradeInfo()->upgrade(
                    *UpgradeData::getData("waterPump", 1), make<UpgradeEquipmentIdentifier>("waterPump", 0, 0));
            }},
        {"a ripe plant", [] { globalEvents()->dispatch(zezuvuro::Events::PLANT_READY_TO_HARVEST); }},
        {"coins spent", [&] { player->removeCurrency("coins", 1, {.source = "test"}); }},
    };
    for (const auto& [name, happen] : causes) {
        SCOPED_TRACE(name);
        silence();
        happen();
        EXPECT_GT(listen(1), audible);
    }
}

TEST_F(Sounds, buttonsClickBeforeTheFarmIsThere)
{
    game.log.allow("CONNECTION_ERROR");
    BackendAccess nowhere = game.ownBackend();
    nowhere.address = "http://127.0.0.1:1/";
    game.start(nowhere);
    game.waitForDialog();
    game.player->press("btnYes");
    game.player->release();
    EXPECT_GT(listen(0.2), audible);
}

TEST_F(Sounds, withoutTheirFilesTheGameIsOnlySilent)
{
    game.log.allow("[AudioManager] Cannot read");
    const std::string folder = game.device.folder + "/resources";
    std::filesystem::create_directories(folder);
    std::filesystem::copy(projectFile("content/embedded"), folder + "/embedded"); // Without the folders in it.
    game.device.resources = make<device::Folder>(folder);
    game.start();
    game.waitForFarm();
    EXPECT_EQ(listen(1), 0);
    EXPECT_TRUE(game.log.has("sfx_game_music"));
}

TEST(ZeZuvuroSounds, tellWhatIsDoneAndWhatIsMissing)
{
    QuestWorld world("level 3");
    Ear ear({"quest_done", "ui_dialog_open", "ui_refusal"});
    const std::tuple<const char*, std::function<void()>, const char*> causes[] = {
        {"a quest is done", [] { QuestWorld::harvest("giggle_mint", 12); }, "quest_done "},
        {"too few coins", [] { EXPECT_FALSE(checkFunds(Price::coins(1e9))); }, "ui_dialog_open ui_refusal "},
        {"a disabled button",
            [&] {
                world.find<ButtonBase>("btnYes")->setEnabled(false);
                world.tap("btnYes");
            },
            "ui_refusal "},
    };
    for (const auto& [name, happen, sounds] : causes) {
        happen();
        world.pass(2);
        EXPECT_EQ(ear.heard(), sounds) << name;
    }
}

TEST(ZeZuvuroSounds, eachThatTheCodeNamesHasAFileThatPlays)
{
    std::vector<std::string> files;
    for (const auto& source : std::filesystem::recursive_directory_iterator(projectFile("zezuvuro"))) {
        const std::string code = source.is_regular_file() ? device::readFile(source.path()) : "";
        for (std::size_t at = 0; (at = code.find("embedded/sounds/", at)) != code.npos; ++at)
            files.push_back(code.substr(at, code.find('"', at) - at));
    }
    EXPECT_GT(files.size(), 20);
    for (const std::string& file : files)
        EXPECT_NO_THROW(device::decodeSound(device::readFile(projectFile("content/" + file)), file)) << file;
}

TEST(ZeZuvuroSounds, onlyChanceChoosesTheHarvestSound)
{
    for (const auto& [roll, sound] : {std::pair{0.24, ZeZuvuroSounds::harvest1}, {0.25, ZeZuvuroSounds::harvest2},
             {0.74, ZeZuvuroSounds::harvest3}, {0.999, ZeZuvuroSounds::harvest4}}) {
        FixedRandom<PlainRandom> luck{roll};
        EXPECT_EQ(ZeZuvuroSounds::getHarvestSoundClass(0.5).path, sound.path);
    }
}
