#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "base/Json.h"
#include "corvex/core/AutoErrorHandler.h"
#include "corvex/core/LayoutManager.h"
#include "corvex/Corvex.h"
#include "corvex/data/LayoutData.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Localization.h"
#include "tests/support/RunningGame.h"
#include "tests/support/ScriptedServices.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/Turns.h"
#include "zezuvuro/core/messages/MessageManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/start/GameSettings.h"
#include "zezuvuro/ui/dialog/system/ReconnectDialog.h"
#include "zezuvuro/ui/flow/GamePopupDialogs.h"
#include "zezuvuro/ui/screen/store/CornerStore.h"

#include <gmock/gmock.h>

#include <cstdlib>

using namespace zezuvuro;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

/// To look at them: PICTURES=folder ./test DialogUtil
const char* const pictures = std::getenv("PICTURES");

struct DialogUtilTest : testing::Test {
    void startFarm()
    {
        game.start();
        game.waitForFarm();
    }
    /// The message of the dialog that comes.
    std::string read(std::string_view pictureName = {})
    {
        const std::string message = game.waitForDialog();
        if (pictures && !pictureName.empty())
            game.player->savePicture(concat({pictures, "/", pictureName, ".png"}));
        return message;
    }
    void answer(const char* button)
    {
        game.player->tap(button);
        game.device.run(400);
    }
    static Ref<DialogUtil> dialogs() { return DialogUtil::instance(); }
    static Ref<ScreenBase> on(std::string_view layer) { return ScreenManager::instance()->getCurrentScreen(layer); }
    static void tune(const char* json) { TweakableDataOverrides::instance()->setOverrides(parseJson(json)); }

    RunningGame game{pictures ? RunningGame::Graphics::real : RunningGame::Graphics::none};
};

/// Where dialogs would lead.
struct RecordedWays : GamePopupDialogs {
    void openStore(std::string_view element) override { taken.emplace_back(element); }
    void showUpgradeDialog(std::string_view building) override { taken.emplace_back(building); }

    std::vector<std::string> taken;
};

} // namespace

TEST_F(DialogUtilTest, everyErrorHasItsTextsAndCanBeLookedAtWithoutARestart)
{
    game.log.allow("The game shows the error");
    startFarm();
    for (const ErrorInfo& error : ErrorCodes::all()) {
        EXPECT_TRUE(Localization::doesKeyExist(error.title)) << error.title;
        EXPECT_TRUE(Localization::doesKeyExist(error.message)) << error.message;
        dialogs()->errorDialog(error.id, DialogUtil::Purpose::cheatScreenOverride);
        EXPECT_EQ(read(error.id), Localization::translate(error.message));
        answer("btnYes");
        ASSERT_TRUE(game.isFarmShown()) << error.id;
    }

    // One above the other: each holds the game once it is in place.
    for (const char* error : {"BACKEND_ERROR", "MAINTENANCE_ERROR"})
        dialogs()->errorDialog(error, DialogUtil::Purpose::cheatScreenOverride);
    for (const char* message : {"repairs", "lost touch"}) {
        EXPECT_THAT(read(), HasSubstr(message));
        EXPECT_FALSE(GameLoop::instance()->isActive());
        answer("btnYes");
    }
    EXPECT_TRUE(GameLoop::instance()->isActive());
    EXPECT_TRUE(game.isFarmShown());
}

TEST_F(DialogUtilTest, whoPlaysAtAFriendsBackendReadsWhoseComputerIsSilent)
{
    game.log.allow("The game shows the error");
    startFarm();
    Backend::instance()->setFriendsHost("http://10.0.0.7:8080/");
    for (const char* error : {"CONTENT_LOAD_ERROR", "BACKEND_SAVE_ERROR"}) {
        dialogs()->errorDialog(error, DialogUtil::Purpose::cheatScreenOverride);
        EXPECT_THAT(read("friendsBackend"), HasSubstr("10.0.0.7:8080 won't let you in"));
        answer("btnYes");
    }
}

TEST_F(DialogUtilTest, aFatalErrorHoldsTheGameAndHidesLaterOnes)
{
    game.log.allow("GAME_DATA_LOAD_ERROR");
    game.log.allow("BACKEND_ERROR");
    startFarm();
    dialogs()->errorDialog("GAME_DATA_LOAD_ERROR");
    dialogs()->errorDialog("BACKEND_ERROR");
    EXPECT_EQ(read(), Localization::translate("ERROR_DIALOG_CONTENT_LOAD"));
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

    // A restart that was on its way takes the dialog with it, and is not held up.
    CoreEngine::requestRestart(CoreEngine::Restart::partial);
    dialogs()->errorDialog("BACKEND_ERROR");
    game.waitUntil([] { return CoreEngine::isRestarting(); });
    game.waitForFarm();
}

TEST_F(DialogUtilTest, aFatalErrorOffersToDownloadEverythingAgain)
{
    game.log.allow("GAME_DATA_LOAD_ERROR");
    startFarm();
    tune(R"({"errorDialogClearCacheEnabled": "1"})");
    GameSettings::setUpRecovery();
    dialogs()->errorDialog("GAME_DATA_LOAD_ERROR");
    read();
    game.player->tap("btnNo");
    EXPECT_EQ(CoreEngine::requestedRestart(), CoreEngine::Restart::full);
    EXPECT_TRUE(AutoErrorHandler::instance()->shouldClearCache());
}

TEST_F(DialogUtilTest, aFatalErrorIsToldThoughItsLayoutIsBroken)
{
    game.log.allow("BACKEND_ERROR");
    startFarm();
    tune(R"({"errorDialogClearCacheEnabled": "0"})");
    Value(LayoutData::getLayoutData("oneButtonDialog")->rawData()).set("items", Value::list());
    dialogs()->serverErrorDialog("Your farm has moved.");
    EXPECT_EQ(read(), "Your farm has moved.");
    EXPECT_THAT(game.log.text(), HasSubstr("gives no dialog"));
    game.player->tap("btnYes");
    game.waitUntil([] { return CoreEngine::isRestarting(); });
    game.waitForFarm();
}

TEST_F(DialogUtilTest, anErrorBeforeTheDownloadIsInTheLanguageOfTheDevice)
{
    game.log.allow("CONNECTION_ERROR");
    const auto system = make<device::ScriptedSystem>();
    system->phone = false;
    game.device.system = system;
    const Value texts = parseJson(game.device.resources->read("embedded/texts.json"));
    for (const char* language : {"en", "de", "it", "es", "fr", "pt"}) {
        for (const auto& [id, inAllLanguages] : texts.entries())
            EXPECT_TRUE(inAllLanguages.has(language)) << id.text() << " lacks " << language;
        system->languageCode = language;
        game.start();
        dialogs()->errorDialog("CONNECTION_ERROR");
        EXPECT_EQ(read(concat({"beforeDownload_", language})), toText(texts["FATAL_DIALOG_CONNECTION"][language]));
        game.stop();
    }
}

TEST_F(DialogUtilTest, aNewVersionIsToldByTheDeviceWhereItCan)
{
    game.log.allow("VERSION_OUT_OF_DATE");
    const auto system = make<device::ScriptedSystem>();
    const auto alert = make<device::ScriptedAlert>();
    startFarm();
    game.device.system = system;
    game.device.alert = alert;
    Corvex::platformProperties().newVersionUrl = "https://store.example/farm";
    dialogs()->newVersionDialog();
    dialogs()->newVersionDialog();
    dialogs()->errorDialog("BACKEND_ERROR");
    ASSERT_EQ(alert->shown.size(), 1);
    EXPECT_EQ(alert->shown[0].title, "New Version!");
    EXPECT_FALSE(on(ScreenManager::SCREEN_LAYER_SYSTEM));
    EXPECT_FALSE(game.device.shouldQuit());
    alert->close();
    EXPECT_THAT(system->openedLinks, ElementsAre("https://store.example/farm"));
    EXPECT_TRUE(game.device.shouldQuit());
}

TEST_F(DialogUtilTest, aNewVersionCanBeAnsweredAboveTheSpinner)
{
    game.log.allow("VERSION_OUT_OF_DATE");
    startFarm();
    SaveManager::instance()->setFlagReconnectDialog(true);
    PopupDialogs::instance()->reconnectDialog();
    dialogs()->newVersionDialog();
    read("newVersion");
    game.player->tap("btnYes");
    EXPECT_TRUE(game.device.shouldQuit());
}

TEST_F(DialogUtilTest, theConnectionDialogsLeaveNothingBlockedWhenTheyGoUnanswered)
{
    game.log.allow("SAVE_ERROR_DIALOG_CONTENT");
    startFarm();
    PopupDialogs::instance()->reconnectDialog(); // Too late: no save is failing any more.
    game.device.run(1000);
    EXPECT_FALSE(on(ScreenManager::SCREEN_LAYER_BLOCKER));

    dialogs()->fatalSaveErrorDialog({.title = "SAVE_ERROR_DIALOG_TITLE", .message = "SAVE_ERROR_DIALOG_CONTENT"});
    EXPECT_TRUE(SaveManager::instance()->areSavesBlocked() && dialogs()->isFatalDialogShowing());
    ScreenManager::instance()->popAllScreens(ScreenManager::SCREEN_LAYER_BLOCKER);
    game.device.run(1000);
    EXPECT_FALSE(SaveManager::instance()->areSavesBlocked() || dialogs()->isFatalDialogShowing());
}

TEST_F(DialogUtilTest, whoClosesTheGameReadsWhyItWaits)
{
    startFarm();
    game.waitUntil([] { return !SaveManager::instance()->isSaving(); });
    Corvex::properties().backendBaseUrl = "http://127.0.0.1:1/";
    SaveManager::instance()->setFlagReconnectDialog(true);
    ReconnectDialog::openBeforeEnd();
    game.device.run(1000);
    const Ref<ScreenBase> dialog = on(ScreenManager::SCREEN_LAYER_BLOCKER);
    ASSERT_TRUE(dialog);
    EXPECT_EQ(dialog->requireLayoutItem<TextField>("title")->text(), "See You Soon");
    if (pictures)
        game.player->savePicture(concat({pictures, "/savingBeforeEnd.png"}));
}

TEST_F(DialogUtilTest, savingThatFailsEndsWithAChoice)
{
    game.log.allow("SAVE_ERROR_DIALOG_CONTENT");
    startFarm();
    const auto blocker = [] { return on(ScreenManager::SCREEN_LAYER_BLOCKER); };
    const auto look = [&](const char* name) {
        game.device.run(400);
        if (pictures)
            game.player->savePicture(concat({pictures, "/", name, ".png"}));
    };
    const Ref<SaveManager> saves = SaveManager::instance();
    const std::string address = std::exchange(Corvex::properties().backendBaseUrl, "http://127.0.0.1:1/");
    tune(R"({"numServiceCallRetries": "1", "secondsPerSaveCheck": "1"})");
    saves->setFlagReconnectDialog(true);
    saves->save(true);
    game.waitUntil([&] { return blocker() != nullptr; });
    look("reconnect");
    EXPECT_GT(blocker()->getLayoutItem("loadingAnimContainer.loadingOverlay.loadingAnim")->rotation(), 0);

    game.waitUntil([] { return dialogs()->isFatalDialogShowing(); });
    game.device.run(400);
    look("lostConnection");
    EXPECT_TRUE(saves->areSavesBlocked());

    // The back key tries again, and loses nothing.
    Corvex::properties().backendBaseUrl = address;
    bool isSaved = false;
    saves->listen(SaveManager::GAME_DATA_SAVED, unowned([&] { isSaved = true; }));
    globalEvents()->dispatch(Events::BACK_PRESSED);
    game.waitUntil([&] { return isSaved; });
    EXPECT_FALSE(blocker());
    EXPECT_FALSE(saves->areSavesBlocked());

    dialogs()->fatalSaveErrorDialog(
        {.title = "SAVE_ERROR_DIALOG_TITLE", .message = "SAVE_ERROR_DIALOG_CONTENT", .kind = ErrorKind::softRestart});
    game.device.run(800);
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    game.player->tap("reloadButton");
    game.waitUntil([] { return CoreEngine::isRestarting(); });
    game.waitForFarm();
    EXPECT_EQ(CoreEngine::playerInfo(), player) << "A full restart makes a new one.";
}

TEST_F(DialogUtilTest, aWaitEndsAlsoBeforeItsDialogHasAppeared)
{
    startFarm();
    int cancelled = 0;
    const auto wait = [&] { return dialogs()->loadingConfirmation("Knocking...", {}, unowned([&] { ++cancelled; })); };
    Callback<> end = wait();
    read("loading");
    end();
    game.waitForFarm();

    end = wait();
    read();
    answer("btnYes");
    end();

    LayoutManager::instance()->forgetLayout("oneButtonDialog");
    wait()();
    game.device.run(1000);
    EXPECT_TRUE(game.isFarmShown());
    EXPECT_EQ(cancelled, 1);
}

TEST_F(DialogUtilTest, whatIsLackingLeadsToWhereItCanBeHad)
{
    startFarm();
    dialogs()->notEnoughZizazuvi(1200);
    EXPECT_THAT(read("notEnoughZizazuvi"), HasSubstr("1,200"));
    answer("btnYes");
    game.waitUntil([&] { return CornerStore::current() != nullptr; });
    CornerStore::current()->dismiss();
    game.waitForFarm();

    const auto ways = make<RecordedWays>();
    Runtime::current().provide<PopupDialogs>(ways);
    dialogs()->notEnoughCoins(5);
    read("notEnoughCoins");
    answer("btnClose");
    EXPECT_TRUE(game.isFarmShown());
    dialogs()->notEnoughCoins(5);
    read();
    answer("btnYes");
    dialogs()->notEnoughGuano(false);
    read("notEnoughGuano");
    answer("btnYes");
    dialogs()->showGiftBoxOverflowDialog("currency");
    for (int time = 0; time < 2; ++time) // The second adds nothing.
        dialogs()->showGiftBoxOverflowDialog("slacker");
    read("overflow");
    EXPECT_FALSE(Turns::instance()->isWaiting(Turns::news));
    answer("btnYes");
    EXPECT_THAT(ways->taken, ElementsAre("STORE_ELEMENT_COINS", "STORE_ELEMENT_GUANO", "workerStorage"));
    EXPECT_TRUE(game.isFarmShown());

    EXPECT_TRUE(DialogUtil::needGiftBoxOverflowDialog(false, "stash", 100000));
    EXPECT_FALSE(DialogUtil::needGiftBoxOverflowDialog(false, "storage", 1));
    EXPECT_FALSE(DialogUtil::needGiftBoxOverflowDialog(true, "storage", 100000));
    EXPECT_FALSE(DialogUtil::needGiftBoxOverflowDialog(false, "currency", 100000));
}
