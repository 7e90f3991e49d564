#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "corvex/core/LayoutManager.h"
#include "corvex/core/ObjectConstructor.h"
#include "corvex/Corvex.h"
#include "corvex/data/StaticDataManager.h"
#include "tests/support/MapWorld.h"
#include "tests/support/RunningGame.h"
#include "tests/support/UiTest.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/flow/ScreenBlock.h"
#include "zezuvuro/ui/flow/Visits.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/dispensaryScreen/DispensaryScreen.h"
#include "zezuvuro/ui/screen/growOpScreen/GrowOpScreen.h"

#include <cmath>
#include <cstdlib>

using namespace zezuvuro;

namespace {

struct BareGrowRoom : GameScreen {
    void init() override
    {
        GameScreen::init();
        Hud::finishScreenTransition();
    }
    void rebuild() override
    {
        ++rebuilds;
        Hud::finishScreenTransition();
    }
    int rebuilds = 0;
};

} // namespace

/// The game on its farm, with a grow room that shows nothing.
struct GameScreens : testing::Test {
    void SetUp() override { start(); }
    void start()
    {
        game.start();
        game.waitForFarm();
        ObjectConstructor::instance()->add<BareGrowRoom, ScreenBase>("BareGrowRoom");
        TestUi::addLayouts(R"({
            "shackScreen": {"layout": {"classType": "BareGrowRoom", "id": "shackScreen"}}})");
        globalEvents()->listen(Events::CURRENT_FARM_CHANGED, unowned([this] { ++farmChanges; }));
    }

    static Ref<ZeScreenManager> screens() { return ZeScreenManager::instance(); }
    static Ref<ScreenBase> shown(std::string_view layer = ScreenManager::SCREEN_LAYER_GAME)
    {
        return ScreenManager::instance()->getCurrentScreen(layer);
    }
    /// Until the cover is gone.
    Ref<ScreenBase> arrive()
    {
        EXPECT_TRUE(Hud::isScreenTransitionInProgress());
        for (int frame = 0; frame < 300 && Hud::isScreenTransitionInProgress(); ++frame)
            game.device.run(1000.0 / 60);
        EXPECT_FALSE(Hud::isScreenTransitionInProgress());
        return shown();
    }
    static Ref<PlayerInfo> copyOfOwnFarm()
    {
        const auto farm = make<PlayerInfo>();
        farm->deserialize(CoreEngine::playerInfo()->serialize());
        return farm;
    }

    int farmChanges = 0;
    RunningGame game;
};

TEST_F(GameScreens, areKeptForTheNextTime)
{
    const Ref<ScreenBase> home = shown();
    EXPECT_EQ(ZeScreenManager::getAnalyticsSourceForCurrentScreen(), "farm");
    std::string calls;
    screens()->openGrowOpScreen(unowned([&] { calls += "then " + shown()->name(); }),
        unowned([&] { calls += "first " + shown()->name() + ", "; }));
    const auto room = as<BareGrowRoom>(arrive());
    ASSERT_TRUE(room);
    EXPECT_EQ(calls, "first widget_homeScreen, then widget_shackScreen");
    EXPECT_EQ(ZeScreenManager::getAnalyticsSourceForCurrentScreen(), "growOp");
    EXPECT_EQ(farmChanges, 0);

    screens()->openHomeScreen();
    EXPECT_EQ(arrive(), home);
    EXPECT_EQ(farmChanges, 1);
    screens()->openGrowOpScreen();
    EXPECT_EQ(arrive(), room);
    EXPECT_EQ(room->rebuilds, 1);

    CoreEngine::requestRestart(CoreEngine::Restart::partial);
    game.waitUntil([&] { return game.isFarmShown() && shown() != room; });
    EXPECT_TRUE(home->isDisposed() && room->isDisposed());
}

TEST_F(GameScreens, filesAreLoadedWhileTheCoverCloses)
{
    EXPECT_FALSE(LayoutManager::instance()->isLayoutPreloaded(ZeScreenManager::GROW_OP_SCREEN));
    screens()->openGrowOpScreen();
    game.device.run(100);
    EXPECT_TRUE(LayoutManager::instance()->isLayoutPreloaded(ZeScreenManager::GROW_OP_SCREEN));
    EXPECT_EQ(shown()->name(), "widget_homeScreen");
    arrive();
}

TEST_F(GameScreens, theMapIsNotBuiltAnewForWhoeverComesHomeFromTheGrowRoom)
{
    int builds = 0;
    globalEvents()->listen(Events::ADD_TILES_COMPLETE, unowned([&] { ++builds; }));
    screens()->openGrowOpScreen();
    arrive();
    returnHome();
    EXPECT_EQ(arrive()->name(), "widget_homeScreen");
    EXPECT_EQ(builds, 0);
}

TEST_F(GameScreens, withoutCachingEachIsMadeAnew)
{
    StaticDataManager::instance()->addParsedStaticData(make<TweakableData>("enablePlayerScreenCaching", false));
    screens()->openGrowOpScreen();
    const Ref<ScreenBase> first = arrive();
    screens()->openGrowOpScreen();
    EXPECT_NE(arrive(), first);
    EXPECT_TRUE(first->isDisposed());
}

TEST_F(GameScreens, theLastOneAskedForComes)
{
    bool wasInGrowRoom = false;
    screens()->openGrowOpScreen(unowned([&] { wasInGrowRoom = true; }));
    game.device.run(100);
    screens()->openHomeScreen();
    EXPECT_EQ(arrive()->name(), "widget_homeScreen");
    EXPECT_FALSE(wasInGrowRoom);

    screens()->openGrowOpScreen(unowned([] { screens()->openHomeScreen(); }));
    game.device.runUntil([] { return shown()->name() == "widget_shackScreen"; });
    EXPECT_EQ(arrive()->name(), "widget_homeScreen");
}

/// To look at it: PICTURES=folder ./test underTheCover
TEST(ZeScreenManager, nothingCanBeTouchedUnderTheCover)
{
    const char* pictures = std::getenv("PICTURES");
    RunningGame game(pictures ? RunningGame::Graphics::real : RunningGame::Graphics::none);
    game.start();
    game.waitForFarm();
    const Ref<ScreenBase> map = GameScreens::shown();
    const auto isMapTouchable = [&] { return map->contains(*game.player->stage->hitTest({790, 1270})); };
    ZeScreenManager::instance()->openHomeScreen();
    for (int step = 10; Hud::isScreenTransitionInProgress(); ++step) {
        EXPECT_FALSE(isMapTouchable());
        if (pictures)
            game.player->savePicture(concat({pictures, "/cover", step, ".png"}));
        game.player->run(150);
    }
    EXPECT_TRUE(isMapTouchable());
}

TEST_F(GameScreens, oneThatCannotBeBuiltLeadsBackToTheFarm)
{
    game.log.allow("LAYOUT_PRELOAD_ERROR");
    TestUi::addLayouts(R"({"shackScreen": {"assetArray": ["assets/lost.png"], "layout": {"id": "shackScreen"}}})");
    screens()->openGrowOpScreen();
    game.waitForDialog();
    game.player->tap("btnYes");
    game.waitUntil([] { return CoreEngine::isRestarting(); });
    game.waitForFarm();
}

// Visits

TEST_F(GameScreens, aFriendsFarmIsVisitedAndLeftWithTheBackKey)
{
    const std::string neighbour = std::to_string(CoreEngine::playerInfo()->internalId());
    game.beforeStart = [] { Corvex::platformProperties().platformUserId = "visitor"; };
    start();
    int builds = 0;
    globalEvents()->listen(Events::ADD_TILES_COMPLETE, unowned([&] { ++builds; }));

    SaveManager::instance()->loadFriendData(
        neighbour, "player", unowned([](const Ref<PlayerInfo>& farm) { visitFriend(farm); }), {});
    game.waitUntil([] { return CoreEngine::isVisiting(); });
    const Ref<PlayerInfo> visited = CoreEngine::currentFarmPlayerInfo();
    arrive();
    EXPECT_EQ(screens()->visitingFriendFarmId(), neighbour);

    game.player->pressKey(device::Key::back);
    EXPECT_TRUE(visited->isDisposed());
    EXPECT_EQ(CoreEngine::currentFarmPlayerInfo(), CoreEngine::playerInfo());
    arrive();
    EXPECT_EQ(screens()->visitingFriendFarmId(), "");
    EXPECT_EQ(builds, 2);
    EXPECT_EQ(farmChanges, 2);
    EXPECT_FALSE(SaveManager::instance()->areSavesBlocked());
}

TEST_F(GameScreens, aVisitBeginsWhereThePlayerComesFrom)
{
    const Ref<PlayerInfo> first = copyOfOwnFarm(), second = copyOfOwnFarm();
    visitFriend(first, {.arrival = VisitOptions::growOp});
    EXPECT_EQ(arrive()->name(), "widget_shackScreen");
    EXPECT_EQ(farmChanges, 1);

    const auto list = make<ScreenBase>();
    list->setName("widget_deruvaDazeScreen");
    bool wasToldBefore = false;
    visitFriend(second, {.fromScreen = list, .onTargetScreenAvailable = unowned([&] {
                             wasToldBefore = !shown(SCREEN_LAYER_SCREENS);
                         })});
    const auto leadsToList = [] {
        return shown(SCREEN_LAYER_SCREENS)->requireLayoutItem<SpriteBase>("footerBar.deruvaDazeButton")->visible();
    };
    game.device.runUntil([] { return as<DispensaryScreen>(shown(SCREEN_LAYER_SCREENS)) != nullptr; });
    EXPECT_TRUE(wasToldBefore);
    EXPECT_TRUE(first->isDisposed());
    EXPECT_TRUE(leadsToList());
    EXPECT_EQ(ZeScreenManager::getAnalyticsSourceForCurrentScreen(), "dispensary");

    visitFriend(second, {.fromScreen = shown(SCREEN_LAYER_SCREENS)});
    EXPECT_FALSE(second->isDisposed());
    EXPECT_FALSE(leadsToList());
    EXPECT_FALSE(isScreenBlocked());
}

TEST_F(GameScreens, aRestartOnTheWayToAFriendComesUpAtHome)
{
    const Ref<PlayerInfo> visited = copyOfOwnFarm();
    visitFriend(visited);
    game.device.runUntil([this] { return farmChanges == 1; });
    CoreEngine::requestRestart();
    game.waitUntil([&] { return visited->isDisposed(); });
    game.waitForFarm();
    EXPECT_FALSE(CoreEngine::isVisiting());
    EXPECT_FALSE(Hud::isScreenTransitionInProgress());
}

/// People can get seizures when a quarter of the screen or more flashes over three times in a second. A flash is a
/// change of a tenth of white, up or down, and the one back.
TEST(ScreenTransition, flashesOnlyOnce)
{
    struct Spot {
        double extreme;
        int direction = 0, changes = 0;
    };
    std::vector<Spot> spots;
    MapWorld world({.farm = "level 5", .width = 200, .height = 320, .canDraw = true});
    const auto look = [&] {
        const std::vector<std::uint8_t> pixels = world.hand().picture().pixels;
        const auto light = [&](std::size_t channel) { return std::pow(pixels[channel] / 255.0, 2.2); };
        spots.resize(pixels.size() / 4 / 16, {-1});
        for (std::size_t i = 0; i < spots.size(); ++i) {
            Spot& spot = spots[i];
            const std::size_t pixel = i * 4 * 16;
            const double now = 0.2126 * light(pixel) + 0.7152 * light(pixel + 1) + 0.0722 * light(pixel + 2);
            if (spot.extreme < 0)
                spot.extreme = now;
            if (spot.direction ? (spot.extreme - now) * spot.direction >= 0.1 : std::abs(now - spot.extreme) >= 0.1) {
                ++spot.changes;
                spot.direction = now > spot.extreme ? 1 : -1;
            }
            if ((now - spot.extreme) * spot.direction > 0)
                spot.extreme = now;
        }
    };
    const Point greenhouse = world.lookAt(world.tile("growOp"));
    look();
    world.hand().tap(greenhouse);
    for (int picture = 0; picture < 40; ++picture) {
        world.pass(1.0 / 30);
        look();
    }
    EXPECT_TRUE(GrowOpScreen::current());
    EXPECT_LT(std::ranges::count_if(spots, [](const Spot& spot) { return spot.changes > 2; }), std::ssize(spots) / 4);
}
