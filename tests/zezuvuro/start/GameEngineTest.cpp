#include "zezuvuro/start/GameEngine.h"
#include "corvex/analytics/AnalyticLoggerFactory.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/core/LayoutManager.h"
#include "corvex/Corvex.h"
#include "corvex/data/StaticDataManager.h"
#include "corvex/Engine.h"
#include "tests/support/RunningGame.h"
#include "tests/support/ScriptedServices.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/messages/MessageManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/start/LaunchOptions.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/hud/element/SmartPhoneButton.h"
#include "zezuvuro/ui/hud/Hud.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <set>
#include <sstream>

#include <malloc.h>

extern "C" [[gnu::weak]] std::size_t __sanitizer_get_current_allocated_bytes();

/// The address sanitizer has a heap of its own.
static std::size_t allocatedBytes()
{
    return __sanitizer_get_current_allocated_bytes ? __sanitizer_get_current_allocated_bytes()
                                                   : mallinfo2().uordblks + mallinfo2().hblkhd;
}

using namespace zezuvuro;
using testing::HasSubstr;

struct OnTheFarm : testing::Test {
    void SetUp() override
    {
        game.beforeStart = [] { // Sessions are kept only for a logger.
            AnalyticLoggerFactory::instance()->add(
                "quenta", [] { return Ref<IAnalyticLogger>(make<AnalyticsDebugLogger>()); });
        };
        game.start();
        game.waitForFarm();
        player = CoreEngine::playerInfo();
    }
    void spendInBackground(double millis)
    {
        game.device.window->setActive(false);
        game.device.manualClock->advance(millis);
        game.device.run(20);
        game.device.window->setActive(true);
        game.device.run(50);
    }
    /// Gives whether it was a full one.
    bool waitForRestart()
    {
        game.waitUntil([] { return CoreEngine::startupInProgress(); });
        game.waitUntil([] { return !CoreEngine::startupInProgress(); });
        return std::exchange(player, CoreEngine::playerInfo())->isDisposed();
    }

    RunningGame game;
    Ref<PlayerInfo> player; // Before the next restart.
};

// The back key

TEST_F(OnTheFarm, theBackKeyAsksBeforeItEndsTheGame)
{
    game.player->pressKey(device::Key::back);
    game.waitForDialog();
    game.player->pressKey(device::Key::back);
    game.device.run(700);
    EXPECT_TRUE(game.isFarmShown());
    game.player->pressKey(device::Key::back);
    game.waitForDialog();
    EXPECT_FALSE(game.device.shouldQuit());
    game.player->tap("btnYes");
    EXPECT_TRUE(game.device.shouldQuit());
}

TEST_F(OnTheFarm, theBackKeyClosesThePhoneMenu)
{
    game.player->tap("smartPhoneIcon");
    game.device.run(700);
    const Ref<SmartPhonePopOut> menu = Hud::current()->smartPhoneButton()->smartPhonePopOut();
    EXPECT_TRUE(menu->isOpen());
    game.player->pressKey(device::Key::back);
    EXPECT_FALSE(menu->isOpen());
    game.device.run(700);
    EXPECT_TRUE(game.isFarmShown());
}

TEST_F(OnTheFarm, theBackKeyGoesToWhateverCoversTheMap)
{
    game.log.allow("BACKEND_ERROR");
    int presses = 0;
    globalEvents()->listen(Events::BACK_PRESSED, unowned([&] { ++presses; }));
    ZeScreenManager::instance()->openHomeScreen();
    game.player->pressKey(device::Key::back);
    EXPECT_EQ(presses, 1);

    TutorialManager::instance()->setTutorialFlag("DISABLE_BACK_BUTTON", true);
    game.player->pressKey(device::Key::back);
    EXPECT_EQ(presses, 1);
    TutorialManager::instance()->setTutorialFlag("DISABLE_BACK_BUTTON", false);
    game.device.run(3000);

    DialogUtil::instance()->errorDialog("BACKEND_ERROR");
    game.waitForDialog();
    game.player->pressKey(device::Key::back);
    EXPECT_EQ(presses, 2);
    EXPECT_FALSE(game.device.shouldQuit());
}

TEST(BackKey, endsTheGameOnTheLoadingScreenButNotOnTheLogo)
{
    RunningGame game;
    game.beforeStart = [] { LaunchOptions::instance()->logoSeconds = 2; };
    game.start();
    game.player->pressKey(device::Key::back);
    EXPECT_FALSE(game.device.shouldQuit());
    game.beforeStart = {};
    game.start();
    game.player->pressKey(device::Key::back);
    EXPECT_TRUE(game.device.shouldQuit());
}

TEST(GameEngine, fillsTheStageWithItsBackground)
{
    RunningGame game;
    game.beforeStart = [] { Corvex::properties().backgroundImage = "embedded/start_font.png"; }; // A square.
    game.start();
    const Ref<DisplayObject> background = Corvex::current()->engine()->getChildAt(0);
    EXPECT_EQ(background->bounds(), (Rectangle{-240, 0, 1280, 1280}));
    dynamic_cast<device::TestWindow&>(*game.device.window).resize(800, 1200);
    EXPECT_EQ(background->bounds(), (Rectangle{-200, 0, 1200, 1200}));
}

TEST(GameEngine, fillsWithLeavesWhatTheStageLeavesFree)
{
    RunningGame game;
    game.start();
    auto& window = dynamic_cast<device::TestWindow&>(*game.device.window);
    const Ref<Container> margins = as<Container>(Corvex::current()->display()->overlay()->getChildAt(0));
    const auto areas = [&] {
        std::vector<Rectangle> shown;
        for (int i = 0; i < margins->numChildren(); ++i)
            shown.push_back(margins->getChildAt(i)->bounds());
        return shown;
    };
    window.resize(1253, 1280);
    EXPECT_THAT(areas(), testing::ElementsAre(Rectangle{0, 0, 200, 1280}, Rectangle{1053, 0, 200, 1280}));
    window.resize(400, 1000);
    EXPECT_THAT(areas(), testing::ElementsAre(Rectangle{0, 0, 400, 50}, Rectangle{0, 950, 400, 50}));
    window.resize(720, 1560);
    EXPECT_THAT(areas(), testing::IsEmpty());
}

// The clock and the background

TEST_F(OnTheFarm, aShortAbsenceOnlyMovesTheClockOn)
{
    const GameTime before = CoreEngine::currentTime();
    game.device.window->setActive(false);
    EXPECT_FALSE(AnalyticsManager::instance()->sessionStarted());
    spendInBackground(60000);
    EXPECT_NEAR(CoreEngine::currentTime() - before, 60000, 200);
    EXPECT_FALSE(CoreEngine::startupInProgress());
    EXPECT_TRUE(AnalyticsManager::instance()->sessionStarted());
}

TEST_F(OnTheFarm, whatHasChangedIsSavedWhenThePlayerTurnsToAnotherWindow)
{
    const Ref<SaveManager> saves = SaveManager::instance();
    bool isSaved = false;
    saves->listen(SaveManager::GAME_DATA_SAVED, unowned([&] { isSaved = true; }));
    flagForSave();
    as<GameEngine>(Corvex::current()->engine())->onFocusLost();
    EXPECT_FALSE(saves->isFlaggedForSave());
    game.waitUntil([&] { return isSaved; });
}

TEST_F(OnTheFarm, aLongAbsenceStartsTheGameAnew)
{
    spendInBackground(6 * 60000);
    EXPECT_TRUE(waitForRestart());
    StaticDataManager::instance()->addParsedStaticData(make<TweakableData>("inactivityTimeoutSeconds", 30));
    spendInBackground(31000);
    EXPECT_TRUE(waitForRestart());
}

TEST_F(OnTheFarm, whatWasDoneBeforeALongSleepIsThereAfterTheRestart)
{
    const double coins = player->coins();
    player->addCurrency("coins", 7, {.source = "test"});
    game.device.manualClock->setWallTime({game.device.clock->wallTime().millis + 120000}); // The device was asleep.
    EXPECT_TRUE(waitForRestart());
    EXPECT_EQ(player->coins(), coins + 7);
}

TEST_F(OnTheFarm, aLongSleepIsFollowedByNoRestartUntilTheConnectionIsBack)
{
    game.log.allow("SAVE_ERROR_DIALOG_CONTENT");
    const double coins = player->coins();
    player->addCurrency("coins", 7, {.source = "test"});
    const std::string address = std::exchange(Corvex::properties().backendBaseUrl, "http://127.0.0.1:1/");
    game.device.manualClock->setWallTime({game.device.clock->wallTime().millis + 120000});
    game.waitUntil([] { return DialogUtil::instance()->isFatalDialogShowing(); });
    game.device.run(800);
    EXPECT_FALSE(CoreEngine::startupInProgress());
    Corvex::properties().backendBaseUrl = address;
    game.player->tap("reconnectButton");
    EXPECT_TRUE(waitForRestart());
    EXPECT_EQ(player->coins(), coins + 7);
}

TEST_F(OnTheFarm, theRestartAfterALongSleepComesAlsoWhenASaveHasFailedWhileALevelWaits)
{
    const Ref<SaveManager> saves = SaveManager::instance();
    const Ref<Hold> newLevel = saves->blockSaving();
    const double coins = player->coins();
    player->addCurrency("coins", 7, {.source = "test"});
    const std::string address = std::exchange(Corvex::properties().backendBaseUrl, "http://127.0.0.1:1/");
    saves->save(true);
    game.waitUntil([&] { return saves->saveFailure().has_value(); });
    Corvex::properties().backendBaseUrl = address;
    game.device.manualClock->setWallTime({game.device.clock->wallTime().millis + 120000});
    EXPECT_TRUE(waitForRestart());
    EXPECT_EQ(player->coins(), coins + 7);
}

TEST_F(OnTheFarm, anErrorFromTheBackgroundGivesWayToTheRestart)
{
    game.log.allow("BACKEND_ERROR");
    game.device.window->setActive(false);
    DialogUtil::instance()->errorDialog("BACKEND_ERROR");
    spendInBackground(6 * 60000);
    EXPECT_TRUE(waitForRestart());
    EXPECT_TRUE(game.isFarmShown());
}

TEST_F(OnTheFarm, timeSpentBeforeAnErrorIsNotLost)
{
    game.log.allow("GAME_DATA_LOAD_ERROR");
    const GameTime before = CoreEngine::currentTime();
    const device::SteadyTime start = game.device.clock->steadyTime();
    const auto readErrorFor = [&](double millis) {
        DialogUtil::instance()->errorDialog("GAME_DATA_LOAD_ERROR");
        game.waitForDialog();
        game.device.manualClock->advance(millis);
        game.player->tap("btnYes");
    };
    readErrorFor(120000);
    EXPECT_FALSE(waitForRestart());
    EXPECT_NEAR(CoreEngine::currentTime() - before, game.device.clock->steadyTime() - start, 100);

    readErrorFor(3600000); // More than a tick can tell: only the server knows the time now.
    EXPECT_TRUE(waitForRestart());
}

TEST_F(OnTheFarm, aPhoneEndsTheGameAfterTenMinutesInTheBackground)
{
    spendInBackground(11 * 60000);
    EXPECT_FALSE(game.device.shouldQuit()) << "This is a desktop.";
    game.device.system = make<device::ScriptedSystem>();
    spendInBackground(9 * 60000);
    spendInBackground(9 * 60000);
    EXPECT_FALSE(game.device.shouldQuit());
    spendInBackground(11 * 60000);
    EXPECT_TRUE(game.device.shouldQuit());
}

// Failures

namespace {

struct Broken : Object, IUpdateable {
    static constexpr Life life = Life::untilAnyRestart;
    void update(double) override { throw Error("Not again!"); }
};

} // namespace

TEST_F(OnTheFarm, whatAFailureHasLeftHalfDoneIsNotSavedWhenThePlayerClosesTheGame)
{
    game.log.allow("The land is not there.");
    game.log.allow("UNCAUGHT_ERROR");
    const double coins = player->coins();
    GameLoop::instance()->queueForNextRunLoop(unowned([&] {
        player->removeCurrency("coins", 5, {.source = "land"});
        throw Error("The land is not there.");
    }));
    game.waitForDialog();
    bool hasEnded = false;
    SaveManager::instance()->saveThen(unowned([&] { hasEnded = true; }));
    game.waitUntil([&] { return hasEnded; });
    game.player->tap("btnYes");
    waitForRestart();
    EXPECT_EQ(player->coins(), coins);
}

TEST_F(OnTheFarm, aFailureThatComesAgainInEachTickLeadsBackToTheFarm)
{
    game.log.allow("Not again!");
    game.log.allow("UNCAUGHT_ERROR");
    GameLoop::instance()->addUpdateable(Runtime::current().service<Broken>());
    game.waitForDialog();
    game.player->tap("btnYes");
    waitForRestart();
    EXPECT_TRUE(game.isFarmShown());
}

// Restarts

TEST_F(OnTheFarm, messagesStillComeAfterOneThatRestartedTheGame)
{
    const auto send = [](int id, const char* text, bool restarts) {
        const Value message =
            Value::record({{"type", "global"}, {"messageId", id}, {"messageText", text}, {"refresh", restarts}});
        MessageManager::instance()->appendMessages(Value::record({{toText(id), message}}), true);
    };
    send(1, "New things!", true);
    game.waitForDialog();
    game.player->tap("btnYes");
    EXPECT_TRUE(waitForRestart());
    send(2, "Enjoy them.", false);
    EXPECT_EQ(game.waitForDialog(), "Enjoy them.");
}

namespace {

struct Stubborn : Object {
    static constexpr Life life = Life::untilAnyRestart;
    void onDispose() override { throw Error("I will not."); }
};

} // namespace

TEST_F(OnTheFarm, whatFailsToEndDoesNotStopARestart)
{
    game.log.allow("I will not.");
    Runtime::current().service<Stubborn>();
    CoreEngine::requestRestart(CoreEngine::Restart::partial);
    CoreEngine::requestRestart(CoreEngine::Restart::full);
    CoreEngine::requestRestart(CoreEngine::Restart::partial);
    EXPECT_TRUE(waitForRestart());
    EXPECT_TRUE(game.isFarmShown());
    EXPECT_TRUE(game.log.has("I will not."));
}

TEST_F(OnTheFarm, oneTapIsEnoughWhenTheFarmWasOpenedElsewhere)
{
    game.log.allow("BACKEND_ERROR");
    Backend::instance()->setSessionKey("from before");
    player->addCurrency("coins", 7, {.source = "test"});
    EXPECT_THAT(game.waitForDialog(), HasSubstr("somewhere else"));
    game.device.manualClock->advance(60000); // The next save would be due.
    game.player->tap("btnYes");
    waitForRestart();
    EXPECT_TRUE(game.isFarmShown());
}

TEST_F(OnTheFarm, aDialogThatOpensDuringARestartEndsWithTheFarm)
{
    CoreEngine::requestRestart(CoreEngine::Restart::partial);
    game.waitUntil([] { return CoreEngine::isRestarting(); });
    const auto dialog = make<ScreenBase>();
    ScreenManager::instance()->pushScreen(ScreenManager::SCREEN_LAYER_DIALOG, dialog);
    waitForRestart();
    EXPECT_TRUE(dialog->isDisposed());
    EXPECT_TRUE(game.isFarmShown());
}

namespace {

/// "12 corvex::Layout", …: without timers that have ended, which services that live on sweep up only now and then.
std::set<std::string> gameObjects(const ObjectWatch& watch)
{
    std::set<std::string> kinds;
    std::istringstream report(watch.report());
    for (std::string kind; std::getline(report, kind, ',');)
        if (kind.find("Closure<") == kind.npos && kind.find("device::Timer") == kind.npos)
            kinds.insert(kind);
    return kinds;
}

std::ptrdiff_t openFiles()
{
    return std::distance(std::filesystem::directory_iterator("/proc/self/fd"), {});
}

} // namespace

TEST_F(OnTheFarm, twentyRestartsLeaveNothingBehind)
{
    const auto restart = [&](bool isFull) {
        CoreEngine::requestRestart(isFull ? CoreEngine::Restart::full : CoreEngine::Restart::partial);
        game.waitUntil([] { return CoreEngine::isRestarting(); });
        CoreEngine::requestRestart(); // Is not heard: this one has only begun.
        game.waitForFarm();
        game.waitUntil([] { return LayoutManager::instance()->isLayoutPreloaded("screenAssets"); });
        EXPECT_EQ(CoreEngine::requestedRestart(), CoreEngine::Restart::none);
        game.log.clear();
    };
    player = nullptr;
    TweakableDataOverrides::instance()->setOverrides(Value::record({{"analyticsLoggers", "quenta,firebase"}}));
    restart(false);
    const ObjectWatch watch;
    restart(true);
    const std::size_t bytes = allocatedBytes();
    const std::ptrdiff_t files = openFiles();
    for (int i = 0; i < 19; ++i)
        restart(true);
    {
        const ObjectWatch ofTheLast;
        restart(true);
        std::vector<std::string> older;
        std::ranges::set_difference(gameObjects(watch), gameObjects(ofTheLast), std::back_inserter(older));
        EXPECT_THAT(older, testing::IsEmpty()) << "Something of an earlier start still lives.";
    }
    game.waitUntil([&] { return openFiles() <= files; }); // A request may still be on its way.
    EXPECT_LT(allocatedBytes(), bytes + 200'000);
}
