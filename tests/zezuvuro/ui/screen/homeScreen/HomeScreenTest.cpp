#include "corvex/core/AudioManager.h"
#include "corvex/data/LayoutData.h"
#include "corvex/data/StaticDataManager.h"
#include "tests/support/FarmMap.h"
#include "tests/support/MapWorld.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/ScriptedServices.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/CoroutineScheduler.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/isometric/ObstacleTileInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/MapItemData.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/StaticTile.h"
#include "zezuvuro/ui/widget/PuppetView.h"

#include <gmock/gmock.h>

#include <set>

using namespace zezuvuro;
using testing::HasSubstr;

namespace {

using Things = std::multiset<std::string>;

std::string thing(std::string_view key, int row, int column)
{
    return concat({key, " ", row, " ", column});
}

/// Without the scenery and the signs.
Things shownThings()
{
    Things things;
    homeScreen()->grid()->getTileMatchingPredicate([&](IsometricTile& tile) {
        if (const auto& record = tile.tileInfo();
            record && !dynamic_cast<StaticTile*>(&tile) && !record->staticDataKey().starts_with("unlockLandSign"))
            things.insert(thing(record->staticDataKey(), record->row(), record->column()));
        return false;
    });
    return things;
}

/// What the farm has, and what stands on the land that it has not. Visitors do not see people who have a job for the
/// owner.
Things thingsOf(const Ref<PlayerInfo>& farm)
{
    Things things;
    const auto add = [&](std::string_view key, int row, int column) {
        if (farm == CoreEngine::playerInfo() || MapItemData::getMapItemByKey(key)->type != "worker")
            things.insert(thing(key, row, column));
    };
    for (const auto& record : farm->homeIsometricGridInfo()->tileList())
        add(record->staticDataKey(), record->row(), record->column());
    for (const auto& land : farm->homeIsometricGridInfo()->lockedLandSegments())
        for (const LandSegmentData::Item& item : land->mapItems)
            add(item.staticDataKey, item.row, item.column);
    return things;
}

Ref<IsometricTile> tileOf(std::string_view key)
{
    return homeScreen()->grid()->getTileByKey(key);
}

std::string animationOf(const Ref<IsometricTile>& obstacle)
{
    return as<PuppetView>(as<ZeIsometricTile>(obstacle)->button()->getChildAt(0))->animation();
}

/// The game with a map that counts its completions and keeps the counters of its last trace.
struct FarmGrid : testing::Test {
    struct Traces : device::ScriptedFirebase {
        void stopTrace(const std::string& name) override
        {
            if (name == "grid_tile_trace")
                counted = traces[name];
            ScriptedFirebase::stopTrace(name);
        }
        void count(const std::string& trace, const std::string& counter, int by) override
        {
            ScriptedFirebase::count(trace, counter, by);
            if (clock)
                clock->advance(100); // A slow device: the tick's time is up after each tile.
        }
        std::map<std::string, int> counted;
        Ref<device::ManualClock> clock;
    };

    FarmGrid() { game.device.firebase = traces; }

    void start()
    {
        game.start();
        game.waitForFarm();
        globalEvents()->listen(IsometricGrid::ADD_TILES_COMPLETE, unowned([this] { ++completions; }));
    }
    Ref<PlayerInfo> visit(const Value& record)
    {
        const auto farm = make<PlayerInfo>();
        farm->deserialize(record.copy());
        CoreEngine::setVisitingFriendInfo(farm);
        return farm;
    }
    void rebuild()
    {
        completions = 0;
        homeScreen()->grid()->build();
        game.waitUntil([this] { return completions > 0; });
        game.device.run(200);
        EXPECT_EQ(completions, 1);
    }

    const Value crowded = crowdedFarm();
    const Ref<Traces> traces = make<Traces>();
    RunningGame game;
    int completions = 0;
};

} // namespace

TEST_F(FarmGrid, showsEachFarmAsItsRecordHasItAndBuildsTheLandOnce)
{
    start();
    const Things home = thingsOf(CoreEngine::playerInfo());
    EXPECT_EQ(shownThings(), home);
    EXPECT_GT(traces->counted["static_tiles"], 0);
    EXPECT_GT(traces->counted["variable_tiles"], 0);
    EXPECT_EQ(traces->counted["owned_tiles"], 3);
    EXPECT_THAT(tileOf("dispensary")->name(), testing::EndsWith("dispensaryLvl0"));
    const Ref<IsometricTile> pine = tileOf("pine3"); // There is none on the first land.
    EXPECT_FALSE(pine->touchable());
    const int children = homeScreen()->grid()->numChildren();

    // The friend has moved the mill, lost the bakery and a rock, cleared a stump, and has a misplaced grow room.
    const Ref<PlayerInfo> visited = visit(crowded);
    const Ref<HomeScreenIsometricGridInfo> map = visited->homeIsometricGridInfo();
    map->getMapItem("mill", -21, 45)->setColumn(25);
    map->getMapItem("growOp", -12, 45)->setRow(-2);
    std::erase(map->tileList(), map->getMapItem("bakery", -18, 47));
    std::erase(map->tileList(), map->getMapItem("rock1", -24, 39));
    const auto stump = as<ObstacleTileInfo>(map->getMapItem("oak1", -20, 54));
    stump->generateReward(*findDefinition<ObstacleData>("oak1"));
    for (const Ref<MapItemData>& item : allDefinitions<MapItemData>()) {
        if (item->type != "gizmo" && item->type != "decoration")
            continue;
        const Ref<ZeIsometricTileInfo> record = map->addMapItem(item->key(), 0, 40);
        record->setFlipped(true);
        if (const auto gizmo = as<GizmoTileInfo>(record))
            gizmo->setInstanceId(visited->addGizmoInfoByKey(item->key())->instanceId());
    }
    as<SlackerTileInfo>(map->addMapItem("slacker", 2, 42))->setWorkerId(visited->addWorkerInfoByKey("5")->id());
    rebuild();
    EXPECT_EQ(shownThings(), thingsOf(visited));
    EXPECT_EQ(shownThings().count("growOp -12 45"), 1);
    EXPECT_THAT(tileOf("dispensary")->name(), testing::EndsWith("dispensary"));
    EXPECT_EQ(animationOf(homeScreen()->grid()->getTileWithInfo(stump)), "Logs");
    EXPECT_TRUE(pine->touchable());
    EXPECT_THAT(traces->counted, testing::ElementsAre(testing::Key("owned_tiles")));

    CoreEngine::setVisitingFriendInfo(nullptr);
    rebuild();
    EXPECT_EQ(shownThings(), home);
    EXPECT_EQ(homeScreen()->grid()->numChildren(), children);
    EXPECT_EQ(animationOf(homeScreen()->grid()->getTile(-20, 54)), "oak1");
    EXPECT_FALSE(pine->touchable());
}

TEST_F(FarmGrid, goesOnWithoutWhatItCannotShow)
{
    start();
    const Ref<HomeScreenIsometricGridInfo> map = CoreEngine::playerInfo()->homeIsometricGridInfo();
    Things expected = shownThings();
    const Ref<StaticDataManager> data = StaticDataManager::instance();
    data->removeStaticData(staticDataClass<LayoutData>, *LayoutData::getLayoutData("gizmoBase"));
    map->addMapItem("idea_lamp", -30, 39);
    map->addMapItem("slacker", -30, 40); // Names no worker.
    map->addMapItem("gnome", -30, 38);
    expected.insert("gnome -30 38");
    rebuild();
    EXPECT_EQ(shownThings(), expected);
    EXPECT_THAT(game.log.text(), HasSubstr("without \"idea_lamp\""));
}

TEST_F(FarmGrid, aBuildEndsWhereverTheNextOneOrARestartFindsIt)
{
    const auto count = [this](const char* counter) {
        const auto trace = traces->traces.find("grid_tile_trace");
        return trace != traces->traces.end() && trace->second.contains(counter) ? trace->second[counter] : 0;
    };
    traces->clock = game.device.manualClock;
    game.start();
    game.waitUntil([&] { return count("variable_tiles") > 2; });
    EXPECT_LT(count("variable_tiles"), 20) << "All at once.";
    homeScreen()->grid()->build();
    traces->clock = nullptr;
    game.waitForFarm();
    const Things home = thingsOf(CoreEngine::playerInfo());
    EXPECT_EQ(shownThings(), home);
    globalEvents()->listen(IsometricGrid::ADD_TILES_COMPLETE, unowned([this] { ++completions; }));

    const auto beginVisit = [&] {
        traces->clock = game.device.manualClock;
        visit(crowded);
        homeScreen()->grid()->build();
        game.waitUntil([&] { return count("owned_tiles") > 5; });
    };
    beginVisit();
    traces->clock = nullptr;
    CoreEngine::setVisitingFriendInfo(nullptr);
    rebuild();
    EXPECT_EQ(shownThings(), home);

    beginVisit();
    const WeakRef<IsometricTile> mill = tileOf("mill");
    CoreEngine::requestRestart(CoreEngine::Restart::partial);
    game.waitUntil([] { return CoreEngine::isRestarting(); });
    EXPECT_FALSE(traces->isTraceRunning("grid_tile_trace"));
    traces->clock = nullptr;
    game.waitForFarm();
    EXPECT_EQ(shownThings(), home);
    EXPECT_FALSE(mill.lock());
}

TEST(FarmVisits, twentyLeaveAsMuchBehindAsOne)
{
    const Value friendsFarm = farmAfter("level 9\nbuild mill\nplace gnome -14 55");
    MapWorld world("level 8\nplace bench -16 55");
    const auto visitAndReturn = [&] {
        world.visit(friendsFarm);
        world.goHome();
    };
    const auto leftBy = [&](int visits) {
        const ObjectWatch watch;
        for (int i = 0; i < visits; ++i)
            visitAndReturn();
        SaveManager::instance()->save(true); // The backend's last request is kept.
        AudioManager::instance()->stopAllSounds();
        world.pass(1);
        return watch.report();
    };
    visitAndReturn();
    const std::string afterOne = leftBy(1); // The tiles that each build makes anew.
    EXPECT_EQ(leftBy(20), afterOne);
}

/// To look at the whole map: PICTURES=folder ./test FarmPainting
TEST(FarmPainting, coversTheScreenAtMostFourTimesOnAverage)
{
    const std::pair<const char*, std::string> farms[] = {
        {"map_wild", "level 16"}, {"map_whole", device::readFile(projectFile("tools/farms/everything.farm"))}};
    for (const auto& [name, farm] : farms) {
        SCOPED_TRACE(name);
        MapWorld world({.farm = farm, .canDraw = true});
        const Ref<SpriteBase> map = world.scroller()->panel();
        for (const Point middle :
            {Point{1600, 1800}, {600, 1400}, {2400, 2300}}) { // "farm_overdraw" watches for longer.
            world.scroller()->centerOnPoint(middle, map, false);
            EXPECT_THAT(averageOverdraw(world.hand().display->listQuads(*world.stage()), *world.stage()),
                testing::AllOf(testing::Gt(1), testing::Le(4)));
        }
        if (const char* pictures = std::getenv("PICTURES")) {
            const Rectangle ground = world.scroller()->getLayoutItem("bg")->getBounds(map);
            world.grid()->setTileCulling(false);
            map->setPosition({-ground.x, -ground.y});
            device::writeFile(concat({pictures, "/", name, ".png"}),
                device::encodePng(world.hand().display->takePicture(*map, ground.width, ground.height)));
        }
    }
}
