#include "corvex/core/ScreenManager.h"
#include "corvex/Corvex.h"
#include "tests/support/LocalServer.h"
#include "tests/support/RunningGame.h"
#include "zezuvuro/core/Backend.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/screen/homeScreen/HomeScreen.h"
#include "zezuvuro/ui/screen/LoadingScreen.h"

#include <gmock/gmock.h>
#include <httplib.h>

#include <filesystem>
#include <set>
#include <sstream>
#include <thread>

using namespace zezuvuro;
using device::LocalServer;
using testing::HasSubstr;

TEST(Start, fetchesEverythingOnceAndThenShowsTheFarm)
{
    RunningGame game;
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
    RunningGame game;
    game.start();
    game.waitForFarm();
    const double coins = CoreEngine::playerInfo()->coins();
    CoreEngine::playerInfo()->addCurrency(PlayerInfo::CURRENCY_COINS, 5, "test", "", "");
    bool isSaved = false;
    SaveManager::instance()->saveThen(unowned([&] { isSaved = true; }));
    game.waitUntil([&] { return isSaved; });
    game.start();
    game.waitForFarm();
    EXPECT_EQ(CoreEngine::playerInfo()->coins(), coins + 5);
}

namespace {

constexpr const char* deletionStatus = "/service/getUserDeletionStatus";
constexpr const char* gameSettings = "/service/getGameSettings";

/// One thing that goes wrong, and what the player reads then.
struct Trouble {
    std::string name;
    std::string path; ///< The service that answers like this.
    LocalServer::Reply reply;
    std::string message; ///< A part of it.
};

} // namespace

/// A game whose backend stands behind a server that passes on what it is asked, unless a test breaks it.
struct BrokenStart : testing::TestWithParam<Trouble> {
    BrokenStart() { mend(); }

    void mend()
    {
        for (const std::string path : {deletionStatus, gameSettings, "/service/getUserData", "/service/saveUserData"})
            server.answer(path, [path, address = game.ownBackend().address](const LocalServer::Request& request) {
                httplib::Client backend(address.substr(0, address.size() - 1));
                const auto reply = backend.Post(path, request.body, "application/x-www-form-urlencoded");
                return reply ? LocalServer::Reply{.body = reply->body} : LocalServer::Reply{.status = 502};
            });
    }
    void start()
    {
        BackendAccess access = game.ownBackend();
        access.address = server.url("/");
        game.start(access);
    }

    RunningGame game;
    LocalServer server;
};

TEST_P(BrokenStart, tellsWhatToDoAndLeadsBackToTheFarm)
{
    server.answer(GetParam().path, GetParam().reply);
    start();
    EXPECT_THAT(game.waitForDialog(), HasSubstr(GetParam().message));
    mend();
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
            "restart the game"}),
    [](const auto& trouble) { return trouble.param.name; });

TEST_F(BrokenStart, aTooOldGameSaysSoAndEnds)
{
    server.answer(deletionStatus, {.body = R"({"error": "old", "newVersion": true})"});
    start();
    EXPECT_THAT(game.waitForDialog(), HasSubstr("new version"));
    EXPECT_FALSE(game.device.shouldQuit());
    game.player->tap("btnYes");
    EXPECT_TRUE(game.device.shouldQuit());
}

TEST_F(BrokenStart, aSlowBackendIsGivenUpAndItsLateAnswerChangesNothing)
{
    server.answer(gameSettings, {.body = "{}", .delaySeconds = 1});
    start();
    game.waitUntil([&] { return server.requests().size() == 2; });
    game.device.run(16000);
    EXPECT_THAT(game.waitForDialog(), HasSubstr("restart the game"));
    std::this_thread::sleep_for(std::chrono::milliseconds(1200));
    game.device.run(100);
    mend();
    game.player->tap("btnYes");
    game.waitForFarm();
}

namespace {

struct SwitchedNetwork : device::Network {
    bool isReachable() const override { return isOn; }
    bool isOn = false;
};

} // namespace

TEST_F(BrokenStart, waitsAWhileForTheNetwork)
{
    const auto network = make<SwitchedNetwork>();
    game.device.network = network;
    game.start();
    game.device.run(3000);
    network->isOn = true;
    game.waitForFarm();

    network->isOn = false;
    game.start();
    game.device.run(6000);
    EXPECT_THAT(game.waitForDialog(), HasSubstr("Check your internet connection"));
    network->isOn = true;
    game.player->tap("btnYes");
    game.waitForFarm();
}

TEST_F(BrokenStart, aDamagedFileIsFetchedAgain)
{
    game.start();
    game.waitForFarm();
    game.stop();
    int damaged = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(game.device.folder + "/storage"))
        if (file.path().extension() == ".layout" && ++damaged)
            std::filesystem::resize_file(file.path(), 20);
    ASSERT_GT(damaged, 0);
    game.start();
    game.waitForDialog();
    game.player->tap("btnYes");
    game.waitForFarm();
}

TEST_F(BrokenStart, goesOnAfterATimeInTheBackground)
{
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

} // namespace

TEST(Restart, oneAtATimeAndNothingStaysBehind)
{
    RunningGame game;
    game.start();
    game.waitForFarm();
    const auto restart = [&](bool isFull) {
        CoreEngine::requestRestart(isFull);
        game.waitUntil([] { return CoreEngine::isRestarting(); });
        CoreEngine::requestRestart(); // Is not heard: this one has only begun.
        game.waitForFarm();
        EXPECT_EQ(CoreEngine::requestedRestart(), CoreEngine::Restart::none);
    };
    restart(true);
    restart(false);
    const ObjectWatch watch;
    restart(true);
    const ObjectWatch later;
    restart(true);
    EXPECT_EQ(gameObjects(watch), gameObjects(later)) << "Something of an earlier start still lives.";
}
