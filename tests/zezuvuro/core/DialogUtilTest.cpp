#include "zezuvuro/core/DialogUtil.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Localization.h"
#include "tests/support/RunningGame.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/ErrorCodes.h"
#include "zezuvuro/core/ScreenLayers.h"

#include <cstdlib>

using namespace zezuvuro;

/// To look at them: PICTURES=folder ./test DialogUtil
TEST(DialogUtil, everyErrorTellsWhatToDoAndFitsItsDialog)
{
    const char* pictures = std::getenv("PICTURES");
    RunningGame game(pictures ? RunningGame::Graphics::real : RunningGame::Graphics::none);
    game.start();
    game.waitForFarm();
    for (const ErrorInfo& error : ErrorCodes::all()) {
        EXPECT_TRUE(Localization::doesKeyExist(error.title)) << error.title;
        EXPECT_TRUE(Localization::doesKeyExist(error.message)) << error.message;
        DialogUtil::instance()->errorDialog(error.id);
        EXPECT_EQ(game.waitForDialog(), Localization::translate(error.message));
        if (pictures)
            game.player->savePicture(concat({pictures, "/", error.id, ".png"}));
        // Taken away without an answer, so that the game need not start anew each time.
        GameLoop::instance()->activate();
        DialogUtil::instance()->forgetFatalDialog();
        ScreenManager::instance()->popAllScreens(ScreenManager::SCREEN_LAYER_SYSTEM);
        ScreenManager::instance()->popAllScreens(SCREEN_LAYER_CONFIRMATION);
        game.device.run(700);
    }
}

TEST(DialogUtil, aFatalErrorHoldsTheGameAndHidesLaterOnes)
{
    RunningGame game;
    game.start();
    game.waitForFarm();
    DialogUtil::instance()->errorDialog("GAME_DATA_LOAD_ERROR");
    DialogUtil::instance()->errorDialog("BACKEND_ERROR");
    EXPECT_EQ(game.waitForDialog(), Localization::translate("ERROR_DIALOG_CONTENT_LOAD"));
    EXPECT_FALSE(GameLoop::instance()->isActive());

    // Back from the background the game stands still again.
    game.device.window->setActive(false);
    game.device.run(1000);
    game.device.window->setActive(true);
    game.device.run(1000);
    EXPECT_FALSE(GameLoop::instance()->isActive());

    game.player->tap("btnYes");
    game.waitUntil([] { return CoreEngine::isRestarting(); });
    game.waitForFarm();
}
