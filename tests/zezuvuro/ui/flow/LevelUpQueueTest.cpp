#include "corvex/ui/widget/TextField.h"
#include "tests/support/RunningGame.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/PlayerLevelData.h"

#include <cstdlib>

using namespace zezuvuro;

namespace {

/// Once its dialog has come in.
std::string shownLevel(RunningGame& game)
{
    Ref<TextField> level;
    game.waitUntil([&] {
        const Ref<ScreenBase> dialog = ScreenManager::instance()->getCurrentScreen(SCREEN_LAYER_CONFIRMATION);
        return dialog && (level = dialog->findLayoutItem<TextField>("levelText"));
    });
    game.player->run(700);
    return level->text();
}

int coinsOfLevel(int level)
{
    return PlayerLevelData::getLevelDataForLevel(level)->rewards().front()->quantity();
}

} // namespace

/// To look at it: PICTURES=folder ./test LevelUpQueue
TEST(LevelUpQueue, eachLevelHasItsDialogAndThenTheGameSavesAgain)
{
    const char* pictures = std::getenv("PICTURES");
    RunningGame game(pictures ? RunningGame::Graphics::real : RunningGame::Graphics::none);
    game.start();
    game.waitForFarm();
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const double coins = player->coins();
    DialogUtil::instance()->oneButtonConfirmation({.title = "A question", .message = "It was there first."});
    player->addExperience(
        PlayerLevelData::getLevelDataForLevel(2)->xp + PlayerLevelData::getLevelDataForLevel(3)->xp, "test");
    EXPECT_EQ(game.waitForDialog(), "It was there first.");
    game.player->tap("btnYes");

    EXPECT_EQ(shownLevel(game), "2");
    game.player->tap("confirmButton");
    EXPECT_EQ(player->coins(), coins + coinsOfLevel(2));
    EXPECT_TRUE(SaveManager::instance()->areSavesBlocked());

    EXPECT_EQ(shownLevel(game), "3");
    if (pictures)
        game.player->savePicture(concat({pictures, "/levelUp.png"}));
    game.player->pressKey(device::Key::back);
    EXPECT_EQ(player->coins(), coins + coinsOfLevel(2) + coinsOfLevel(3));
    EXPECT_FALSE(SaveManager::instance()->areSavesBlocked());
}

TEST(LevelUpQueue, aLevelWhoseRewardsWereNotTakenComesAgainAtTheNextStart)
{
    RunningGame game;
    game.start();
    game.waitForFarm();
    CoreEngine::playerInfo()->addExperience(PlayerLevelData::getLevelDataForLevel(2)->xp, "test");
    SaveManager::instance()->saveThen(unowned([] { CoreEngine::requestRestart(CoreEngine::Restart::partial); }));
    game.waitUntil([] { return CoreEngine::isRestarting(); });
    EXPECT_EQ(shownLevel(game), "2");
    EXPECT_FALSE(CoreEngine::startupInProgress());
    game.player->tap("confirmButton");
    EXPECT_FALSE(SaveManager::instance()->areSavesBlocked());
}
