#include "corvex/core/ScreenManager.h"
#include "corvex/Corvex.h"
#include "corvex/data/StaticDataManager.h"
#include "tests/support/FarmMap.h"
#include "tests/support/LocalServer.h"
#include "tests/support/RunningGame.h"
#include "tests/support/ScriptedServices.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/messages/OneTimeTriggerManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/store/CornerStoreManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/QuestData.h"
#include "zezuvuro/start/LaunchOptions.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/homeScreen/HomeScreen.h"
#include "zezuvuro/ui/screen/start/LoadingScreen.h"

#include <gmock/gmock.h>

// The library was built with these, and its classes differ by them.
#define CPPHTTPLIB_OPENSSL_SUPPORT
#define CPPHTTPLIB_ZLIB_SUPPORT
#define CPPHTTPLIB_BROTLI_SUPPORT
#include <httplib.h>

#include <csignal>
#include <filesystem>
#include <set>
#include <thread>

using namespace zezuvuro;
using device::LocalServer;
using testing::HasSubstr;

TEST(Start, fetchesEverythingOnceAndThenShowsTheFarm)
{
    DownloadingGame game;
    game.start();
    const auto loading = ScreenManager::instance()->getScreenWithClass<LoadingScreen>(ScreenManager::SCREEN_LAYER_MENU);
    ASSERT_TRUE(loading);
    std::set<double> progress;
    game.waitUntil([&] {
        progress.insert(loading->progress());
        return game.isFarmShown();
    });
    EXPECT_EQ(*progress.rbegin(), 100);
    EXPECT_GT(progress.size(), 5) << "The bar jumps.";
    const auto home = as<HomeScreen>(ScreenManager::instance()->getCurrentScreen(ScreenManager::SCREEN_LAYER_GAME));
    ASSERT_TRUE(home);
    EXPECT_GT(home->grid()->numChildren(), 30);

    const Ref<DisplayObject> content = home->scroller()->panel();
    const double x = content->x();
    game.player->drag({400, 700}, {250, 700});
    EXPECT_NEAR(content->x(), x - 150, 30);

    // The second start finds the files on the device.
    const std::string downloads = game.device.folder + "/storage/downloads/";
    std::map<std::string, std::filesystem::file_time_type> times;
    for (const auto& file : std::filesystem::recursive_directory_iterator(downloads))
        times[file.path()] = file.last_write_time();
    EXPECT_GT(times.size(), 10);
    game.start();
    game.waitForFarm();
    for (const auto& [file, time] : times)
        EXPECT_EQ(std::filesystem::last_write_time(file), time) << file;
}

TEST(Start, whatThePlayerDoesIsThereAtTheNextStart)
{
    DownloadingGame game;
    game.start();
    game.waitForFarm();
    const double coins = CoreEngine::playerInfo()->coins();
    CoreEngine::playerInfo()->addCurrency(PlayerInfo::CURRENCY_COINS, 5, {.source = "test"});
    CoreEngine::playerInfo()->getPlotInfo(FloorIndex{0}, 0)->setPlant("giggle_mint");
    CoreEngine::playerInfo()->homeSpiderMites()->spawn(FloorIndex{0}, 0);
    bool isSaved = false;
    SaveManager::instance()->saveThen(unowned([&] { isSaved = true; }));
    game.waitUntil([&] { return isSaved; });
    game.start();
    game.waitForFarm();
    EXPECT_EQ(CoreEngine::playerInfo()->coins(), coins + 5);
    EXPECT_TRUE(CoreEngine::playerInfo()->getPlotInfo(FloorIndex{0}, 0)->spiderMiteSpawned);
}

namespace {

constexpr const char* deletionStatus = "/service/getUserDeletionStatus";
constexpr const char* gameSettings = "/service/getGameSettings";
constexpr const char* userData = "/service/getUserData";

/// One thing that goes wrong, and what the player reads then.
struct Trouble {
    std::string name;
    std::string path; ///< The service that answers like this.
    LocalServer::Reply reply;
    std::string message; ///< A part of it.
    /// With this, the real reply comes, and the body of `reply` stands in the place of this text.
    std::string inPlaceOf = {};
};

} // namespace

/// A game whose backend stands behind a server that passes on what it is asked, unless a test breaks it.
struct BrokenStart : testing::TestWithParam<Trouble> {
    BrokenStart() { mend(); }

    void mend()
    {
        for (const char* path : {deletionStatus, gameSettings, userData, "/service/saveUserData"})
            passOn(path);
    }
    void passOn(const std::string& path, const std::string& text = "", const std::string& replacement = "")
    {
        server.answer(path, [=, address = game.ownBackend().address](const LocalServer::Request& request) {
            httplib::Client backend(address.substr(0, address.size() - 1));
            backend.set_read_timeout(60); // It takes its time on a busy machine.
            auto reply = backend.Post(path, request.body, "application/x-www-form-urlencoded");
            if (!reply)
                return LocalServer::Reply{.status = 502};
            if (const std::size_t place = reply->body.find(text); place != std::string::npos)
                reply->body.replace(place, text.size(), replacement);
            return LocalServer::Reply{.body = reply->body};
        });
    }
    bool wasAskedFor(std::string_view path) const
    {
        return std::ranges::count(server.requests(), path, &LocalServer::Request::path) > 0;
    }
    void start()
    {
        BackendAccess access = game.ownBackend();
        access.address = server.url("/");
        game.start(access);
    }

    DownloadingGame game;
    LocalServer server;
};

TEST_P(BrokenStart, tellsWhatToDoAndLeadsBackToTheFarm)
{
    game.log.allow("The game shows the error");
    game.log.allow("Error loading game");
    const Trouble& trouble = GetParam();
    if (trouble.inPlaceOf.empty())
        server.answer(trouble.path, trouble.reply);
    else
        passOn(trouble.path, trouble.inPlaceOf, trouble.reply.body);
    start();
    EXPECT_THAT(game.waitForDialog(), HasSubstr(trouble.message));
    EXPECT_FALSE(wasAskedFor("/service/saveUserData") && trouble.path == userData) << "Half a state was saved.";
    mend();
    game.log.allowNothing();
    game.player->tap("btnYes");
    game.waitForFarm();
}

INSTANTIATE_TEST_SUITE_P(Troubles, BrokenStart,
    testing::Values( //
        Trouble{"backendDown", deletionStatus, {.status = 503}, "Check your internet connection"},
        Trouble{"garbage", deletionStatus, {.body = "<html>Welcome to the hotel!</html>"}, "Check your internet"},
        Trouble{"unknownStatus", deletionStatus, {.body = R"({"status": "STATUS_IDLE"})"}, "restart the game"},
        Trouble{"maintenance", deletionStatus, {.body = R"({"error": "closed", "maintenance": true})"}, "repairs"},
        Trouble{"lostSession", gameSettings, {.body = R"({"error": "Your farm moved.", "needRefresh": true})"},
            "Your farm moved."},
        Trouble{"noSettings", gameSettings, {.body = "{}"}, "restart the game"},
        Trouble{"halfTheSettings", gameSettings, {.body = R"({"staticData": {}})", .missingBytes = 5}, "restart"},
        Trouble{"missingFile", gameSettings,
            {.body = R"({"staticData": {}, "localization": {"localization": {"dictionary": {}}}, "assetBaseUrl": )"
                     R"("http://127.0.0.1:1/", "assets": [{"path": "assets/a.png", "size": 5, "checksum": "1"}]})"},
            "restart the game"},
        Trouble{"noFonts", gameSettings, {.body = R"("fontDate":)"}, "load it again", R"("fontData":)"},
        Trouble{"noLayoutsForTheFarm", gameSettings, {.body = "hud.png"}, "load it again", "homeScreen.layout"},
        Trouble{"playerDown", userData, {.status = 500}, "load it again"},
        Trouble{"tooManyNewFarms", userData, {.body = R"({"error": "TOO_MANY_NEW_FARMS", "needRefresh": true})"},
            "try again in an hour"},
        Trouble{"garbageForThePlayer", userData, {.body = "\x01\x02"}, "load it again"},
        Trouble{"noPlayer", userData, {.body = R"({"user": {"userData": 5}})"}, "load it again"},
        Trouble{"nothingAtAll", userData, {.body = "null"}, "We lost touch"},
        Trouble{"maintenanceAtThePlayer", userData, {.body = R"({"error": "", "maintenance": true})"}, "repairs"}),
    [](const auto& trouble) { return trouble.param.name; });

TEST_F(BrokenStart, whatOnlyNewerGamesKnowKeepsNobodyOut)
{
    passOn(gameSettings, R"("staticData":{)",
        R"("weather":{},"staticData":{"Spaceship":{"1":{"crew":3}},"Decoration":{"ufo":{"price":["dust",5]}},)");
    start();
    game.waitForFarm();
    EXPECT_TRUE(game.log.has("Left out: Spaceship: The game knows no such section."));
}

TEST_F(BrokenStart, aTooOldGameSaysSoAndEnds)
{
    game.log.allow("VERSION_OUT_OF_DATE");
    server.answer(deletionStatus, {.body = R"({"error": "old", "newVersion": true})"});
    start();
    EXPECT_THAT(game.waitForDialog(), HasSubstr("new version"));
    EXPECT_FALSE(game.device.shouldQuit());
    game.player->tap("btnYes");
    EXPECT_TRUE(game.device.shouldQuit());
}

TEST_F(BrokenStart, aSlowBackendIsGivenUpAndItsLateAnswerChangesNothing)
{
    game.log.allow("GAME_SETTINGS_LOAD_ERROR");
    server.answer(gameSettings, {.body = "{}", .delaySeconds = 1});
    start();
    game.waitUntil([&] { return wasAskedFor(gameSettings); });
    game.device.run(16000);
    EXPECT_THAT(game.waitForDialog(), HasSubstr("restart the game"));
    std::this_thread::sleep_for(std::chrono::milliseconds(1200));
    game.device.run(100);
    mend();
    game.player->tap("btnYes");
    game.waitForFarm();
}

TEST_F(BrokenStart, aDownloadThatStandsStillIsGivenUp)
{
    game.log.allow("CACHED_ASSETS_LOAD_ERROR");
    const std::string file = "/assets/layouts/homeScreen.layout";
    server.answer(file, {.delaySeconds = 2});
    server.answer(gameSettings,
        {.body =
                concat({R"({"staticData": {}, "localization": {"localization": {"dictionary": {}}}, "assetBaseUrl": ")",
                    server.url("/"), R"(", "assets": [{"path": ")", file.substr(1),
                    R"(", "size": 5, "checksum": "1"}]})"})});
    start();
    game.waitUntil([&] { return wasAskedFor(file); });
    game.device.run(29000);
    EXPECT_FALSE(DialogUtil::instance()->isFatalDialogShowing());
    game.device.run(2000);
    EXPECT_TRUE(DialogUtil::instance()->isFatalDialogShowing());
    game.waitForDialog();
    mend();
    game.player->tap("btnYes");
    game.waitForFarm();
}

TEST_F(BrokenStart, theGamesOwnBackendIsStartedAgainWhenItHasEnded)
{
    game.start();
    game.waitForFarm();
    ::kill(game.backend.processId(), SIGKILL);
    game.waitUntil([&] { return !game.backend.isRunning(); });
    CoreEngine::requestRestart(CoreEngine::Restart::partial);
    game.waitUntil([] { return CoreEngine::isRestarting(); });
    game.waitForFarm();
}

TEST_F(BrokenStart, waitsAWhileForTheNetwork)
{
    game.log.allow("CONNECTION_ERROR");
    const auto network = make<device::ScriptedNetwork>();
    network->reachable = false;
    game.device.network = network;
    game.start();
    game.device.run(3000);
    network->reachable = true;
    game.waitForFarm();

    network->reachable = false;
    game.start();
    game.device.run(11000);
    EXPECT_THAT(game.waitForDialog(), HasSubstr("Check your internet connection"));
    network->reachable = true;
    game.player->tap("btnYes");
    game.waitForFarm();
}

TEST_F(BrokenStart, asksAgainWhileTheWayToAFriendsBackendIsNotThereYet)
{
    server.answer(deletionStatus, {.status = 503});
    start();
    game.waitUntil(
        [&] { return std::ranges::count(server.requests(), deletionStatus, &LocalServer::Request::path) > 2; });
    mend();
    game.waitForFarm();
}

TEST_F(BrokenStart, goesOnAfterATimeInTheBackground)
{
    game.log.allow("GAME_SETTINGS_LOAD_ERROR");
    server.answer(gameSettings, {.status = 500, .delaySeconds = 0.3});
    start();
    game.waitUntil([&] { return server.requests().size() == 2; });
    game.device.window->setActive(false);
    game.device.run(60000);
    mend();
    game.device.window->setActive(true);
    game.waitForDialog(); // Not a time-out: the answer has arrived by now.
    game.player->tap("btnYes");
    game.waitUntil([] { return CoreEngine::isRestarting(); });
    game.device.window->setActive(false);
    game.device.run(60000);
    game.device.window->setActive(true);
    game.waitForFarm();
}

TEST_F(BrokenStart, theClockIsRightWhenTheSettingsCameInTheBackground)
{
    const auto network = make<device::ScriptedNetwork>();
    network->reachable = false;
    game.device.network = network;
    passOn(gameSettings, R"("serverTime":)", R"("serverTime":1000000,"realTime":)");
    start();
    game.device.window->setActive(false);
    game.device.run(100000);
    network->reachable = true;
    game.waitUntil([] { return CoreEngine::staticDataAvailable(); });
    const device::SteadyTime replied = game.device.clock->steadyTime();
    game.device.window->setActive(true);
    game.waitForFarm();
    EXPECT_NEAR(CoreEngine::currentTime().millis, 1000000 + (game.device.clock->steadyTime() - replied), 1000);
}

// Files on the device

namespace {

struct Damage {
    std::string name;
    std::string file; ///< The end of its path.
    enum Kind { cutShort, overwritten, gone } kind;
};

} // namespace

struct DamagedFile : testing::TestWithParam<Damage> {};

TEST_P(DamagedFile, costsOneDialogAtMost)
{
    DownloadingGame game;
    game.log.allow("ASSET_REGISTRATION_ERROR");
    game.log.allow("LAYOUT_PRELOAD_ERROR");
    game.log.allow("[StaticDataJSONParser]");
    game.log.allow("The puppet \"sharedEffects\" cannot be shown");
    game.log.allow("sharedEffects.pup\" cannot be loaded"); // Told when a slow start has taken all retries.
    game.start();
    game.waitForFarm();
    game.stop();
    std::vector<std::filesystem::path> files;
    for (const auto& file : std::filesystem::recursive_directory_iterator(game.device.folder))
        if (file.path().string().ends_with(GetParam().file))
            files.push_back(file.path());
    ASSERT_FALSE(files.empty());
    for (const auto& file : files)
        switch (GetParam().kind) {
        case Damage::cutShort: std::filesystem::resize_file(file, 20); break;
        case Damage::overwritten: device::writeFile(file, std::string(std::filesystem::file_size(file), '#')); break;
        case Damage::gone: std::filesystem::remove(file); break;
        }

    game.start();
    game.waitUntil([&] { return game.isFarmShown() || DialogUtil::instance()->isFatalDialogShowing(); });
    if (!game.isFarmShown()) {
        game.waitForDialog();
        game.player->tap("btnYes");
        game.waitForFarm();
    }
    // Screens can change, also if the cover has lost its animation.
    Hud::startScreenTransition([] { Hud::finishScreenTransition(); });
    game.waitUntil([] { return !Hud::isScreenTransitionInProgress(); });
}

INSTANTIATE_TEST_SUITE_P(Files, DamagedFile,
    testing::Values(                                                //
        Damage{"settings", "gameSettings.dat", Damage::cutShort},   //
        Damage{"texts", "localization.dat", Damage::overwritten},   //
        Damage{"catalogue", "cachecat.dat", Damage::overwritten},   //
        Damage{"layouts", ".layout", Damage::cutShort},             //
        Damage{"font", "/font.xml", Damage::overwritten},           //
        Damage{"controls", "/ui.png", Damage::overwritten},         //
        Damage{"map", "/map.png", Damage::gone},                    //
        Damage{"cover", "/sharedEffects.pup", Damage::overwritten}, //
        Damage{"picturesOfTheCover", "/sharedEffects_parts.png", Damage::overwritten}),
    [](const auto& damage) { return damage.param.name; });

// At every step

/// Something happens when the bar has come so far.
struct InterruptedStart : testing::TestWithParam<int> {
    void SetUp() override
    {
        game.start();
        const auto loading =
            ScreenManager::instance()->getScreenWithClass<LoadingScreen>(ScreenManager::SCREEN_LAYER_MENU);
        game.waitUntil([&] { return loading->progress() >= GetParam(); });
    }
    DownloadingGame game;
};

TEST_P(InterruptedStart, goesOnAfterTheWindowWasMinimised)
{
    game.device.window->setActive(false);
    for (int i = 0; i < 40; ++i) { // Files and replies arrive meanwhile.
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        game.device.manualClock->advance(10000);
        game.device.round();
    }
    game.device.window->setActive(true);
    game.device.run(100);
    game.waitForFarm();
    EXPECT_FALSE(SaveManager::instance()->areSavesBlocked());
}

TEST_P(InterruptedStart, survivesARestart)
{
    CoreEngine::requestRestart(GetParam() % 2 == 0 ? CoreEngine::Restart::full : CoreEngine::Restart::partial);
    game.device.run(100);
    game.waitForFarm();
    EXPECT_FALSE(SaveManager::instance()->areSavesBlocked());
    EXPECT_THAT(game.log.text(), testing::Not(HasSubstr("[ERROR]")));
}

INSTANTIATE_TEST_SUITE_P(Percent, InterruptedStart, testing::Values(0, 1, 50, 65, 66, 80, 100));

// What the start hands on

TEST_F(BrokenStart, theStoreAndTheQuestsOfTheSettingsAreKnown)
{
    passOn(gameSettings, R"("limitedTimeQuests":{})",
        R"("limitedTimeQuests":{"eggs":{"type":"limitedTime","steps":[{}]}},)"
        R"("limitedTimeQuestChains":{"easter":{"questIdList":["eggs"]}})");
    start();
    game.waitForFarm();
    EXPECT_TRUE(StaticDataManager::instance()->hasStaticData<QuestData>("eggs"));
    EXPECT_TRUE(StaticDataManager::instance()->hasStaticData<QuestChainData>("easter"));
    EXPECT_TRUE(CornerStoreManager::instance()->isItemInStore("guano_bag"));
    EXPECT_FALSE(CornerStoreManager::instance()->isItemInStore("STORE_ELEMENT_GUANO"));
}

TEST_F(BrokenStart, whatCannotBeShownYetKeepsNobodyFromTheFarm)
{
    passOn(gameSettings, R"("tweakables":{)", R"("tweakables":{"starterPackDailyEnabled":1,"showDailyRewards":true,)");
    passOn(userData, R"("pendingActions":{},"messages":{})",
        R"("messageOfTheDay":{"messageId":"7","items":[]},"contestData":{"id":1},"pendingActions":{"1":{}},"messages":{)"
        R"("1":{"type":"credit","messageId":1,"rewards":{"item":"coins","quantity":5}},)"
        R"("2":{"type":"global","messageId":2,"priority":9,"messageText":"Welcome!"}})");
    start();
    EXPECT_EQ(game.waitForDialog(), "Welcome!");
    game.player->tap("btnYes");
    game.waitForFarm();
}

TEST(Start, anOldFarmIsToldOfItsFirstWorkersOnce)
{
    const Value farm = farmAfter("level 40\ngive currency coins 2000000\nbuild mill\nbuild bakery");
    DownloadingGame game;
    startWithFarm(game, farm);
    OneTimeTriggerManager::instance()->setTrigger("INITIAL_WORKERS_POPUP");
    SaveManager::instance()->saveThen(unowned([] { CoreEngine::requestRestart(CoreEngine::Restart::partial); }));
    const std::string message = game.waitForDialog();
    EXPECT_THAT(message, HasSubstr("A worker has moved"));
    EXPECT_THAT(message, testing::ContainsRegex(": (Mill, Bakery|Bakery, Mill)\\.$"));
    game.player->tap("btnYes");
    EXPECT_FALSE(OneTimeTriggerManager::instance()->getTrigger("INITIAL_WORKERS_POPUP"));
}

TEST(Start, theServicesAroundABackendComeFromItsAccessFile)
{
    DownloadingGame game;
    BackendAccess access = BackendAccess::read(R"({"address": "", "backendSecret": "", "giftBoxSecret": "", "services":
        {"newVersionUrl": "https://store.example/farm", "publicKey": "ABC", "gameSettings": {"mailListLinkKey": "k"}}})");
    access = {
        game.ownBackend().address, game.ownBackend().backendSecret, game.ownBackend().giftBoxSecret, access.services};
    game.start(access);
    game.waitForFarm();
    EXPECT_EQ(Corvex::platformProperties().newVersionUrl, "https://store.example/farm");
    EXPECT_EQ(Corvex::properties().gameSettings["mailListLinkKey"], Value("k"));
    const Value purchases = Corvex::properties().purchasesSetupData;
    EXPECT_EQ(purchases["publicKey"], Value("ABC"));
    EXPECT_EQ(purchases["verificationUrl"], Value(access.address + "purchases/verify?"));
}

TEST(Start, filesThatHaveArrivedAlreadyAreNotAskedFor)
{
    RunningGame game;
    game.beforeStart = [] { LaunchOptions::instance()->asksBeforeDownload = true; };
    game.start();
    game.waitForFarm();
}

TEST(Start, asksBeforeItDownloadsFromAnotherMachine)
{
    DownloadingGame game;
    game.beforeStart = [] { LaunchOptions::instance()->asksBeforeDownload = true; };
    game.start();
    EXPECT_THAT(game.waitForDialog(), testing::ContainsRegex("[0-9]\\.[0-9][0-9] MB"));
    game.player->tap("btnYes");
    game.waitForFarm();

    game.start(); // Nothing is new.
    game.waitForFarm();
}
