#include "corvex/data/LayoutData.h"
#include "corvex/data/StaticDataManager.h"
#include "tests/support/FarmMap.h"
#include "tests/support/ScriptedServices.h"
#include "tests/support/UndrawnWindow.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/CoroutineScheduler.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/isometric/ObstacleTileInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/MapItemData.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/StaticTile.h"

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

/// Without the scenery.
Things shownThings()
{
    Things things;
    homeScreen()->grid()->getTileMatchingPredicate([&](IsometricTile& tile) {
        if (const auto& record = tile.tileInfo(); record && !dynamic_cast<StaticTile*>(&tile))
            things.insert(thing(record->staticDataKey(), record->row(), record->column()));
        return false;
    });
    return things;
}

/// What the farm has, and what stands on the land that it has not.
Things thingsOf(const Ref<PlayerInfo>& farm)
{
    Things things;
    for (const auto& record : farm->homeIsometricGridInfo()->tileList())
        things.insert(thing(record->staticDataKey(), record->row(), record->column()));
    for (const auto& land : farm->homeIsometricGridInfo()->lockedLandSegments())
        for (const LandSegmentData::Item& item : land->mapItems)
            things.insert(thing(item.staticDataKey, item.row, item.column));
    return things;
}

Ref<IsometricTile> tileOf(std::string_view key)
{
    return homeScreen()->grid()->getTileMatchingPredicate([&](IsometricTile& tile) {
        return tile.tileInfo() && tile.tileInfo()->staticDataKey() == key && !dynamic_cast<StaticTile*>(&tile);
    });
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
    std::erase(map->tileList(), map->getMapItem("rock1", -22, 43));
    const auto stump = as<ObstacleTileInfo>(map->getMapItem("oak1", -17, 46));
    stump->generateReward(*findDefinition<ObstacleData>("oak1"));
    for (const Ref<MapItemData>& item : allDefinitions<MapItemData>())
        if (item->type == "gizmo" || item->type == "decoration")
            map->addMapItem(item->key(), 0, 40)->setFlipped(true);
    as<SlackerTileInfo>(map->addMapItem("slacker", 2, 42))->setWorkerId(visited->addWorkerInfoByKey("5")->id());
    rebuild();
    EXPECT_EQ(shownThings(), thingsOf(visited));
    EXPECT_EQ(shownThings().count("growOp -12 45"), 1);
    EXPECT_THAT(tileOf("dispensary")->name(), testing::EndsWith("dispensary"));
    EXPECT_FALSE(homeScreen()->grid()->getTileWithInfo(stump)->getLayoutItem("picture")->visible());
    EXPECT_TRUE(pine->touchable());
    EXPECT_THAT(traces->counted, testing::ElementsAre(testing::Key("owned_tiles")));

    CoreEngine::setVisitingFriendInfo(nullptr);
    rebuild();
    EXPECT_EQ(shownThings(), home);
    EXPECT_EQ(homeScreen()->grid()->numChildren(), children);
    EXPECT_TRUE(homeScreen()->grid()->getTile(-17, 46)->getLayoutItem("picture")->visible());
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

TEST(FarmView, followsTheFingerGlidesOnAndTellsTapsFromDrags)
{
    RunningGame game;
    game.start();
    game.waitForFarm();
    const Ref<HomeScreenScrollingContainer> scroller = homeScreen()->scroller();
    const Ref<IsometricTile> bakery = tileOf("bakery");
    const Point start = bakery->localToGlobal({150, -50});
    game.player->tap(start);
    game.device.run(50);
    EXPECT_GT(bakery->pivotY(), 0) << "It does not hop.";
    game.device.run(600);

    game.player->drag(start, start + Point{-100, 0}, 100);
    const double dragged = bakery->localToGlobal({150, -50}).x;
    EXPECT_NEAR(dragged, start.x - 100, 25);
    game.device.run(100);
    EXPECT_EQ(bakery->pivotY(), 0);
    EXPECT_LT(bakery->localToGlobal({150, -50}).x, dragged - 20);
}

TEST(FarmView, fillsEveryWindowWithGroundAndReachesAllTheLand)
{
    RunningGame game;
    game.start();
    game.waitForFarm();
    const Ref<HomeScreenScrollingContainer> scroller = homeScreen()->scroller();
    const Ref<SpriteBase> map = scroller->panel();
    const Rectangle ground = scroller->getLayoutItem("bg")->getBounds(map);
    for (const auto& [width, height] : {std::pair(1920, 1080), {500, 1400}, {800, 1280}}) {
        SCOPED_TRACE(concat({width, " by ", height}));
        as<device::TestWindow>(game.device.window)->resize(width, height);
        game.device.run(50);
        const Ref<Stage> stage = game.player->stage;
        EXPECT_EQ(
            scroller->getBounds(stage), (Rectangle{0, 0, double(stage->stageWidth()), double(stage->stageHeight())}));
        EXPECT_TRUE(ground.contains(scroller->view()));

        for (const Ref<LandSegmentData>& land : allDefinitions<LandSegmentData>())
            for (const LandSegmentData::Area& area : land->coordinates)
                for (const int row : {area.row, area.row + area.rows})
                    for (const int column : {area.column, area.column + area.columns}) {
                        const Point corner{(row + column) * 50.0, (column - row) * 25.0};
                        scroller->centerOnPoint(corner, map, false);
                        EXPECT_TRUE(scroller->view().contains(corner)) << row << ", " << column;
                    }
        for (const double x : {-9000, 1500, 9000})
            for (const double y : {-9000, 1500, 9000}) {
                scroller->centerOnPoint({x, y}, map, false);
                EXPECT_TRUE(ground.contains(scroller->view())) << x << ", " << y;
            }
        EXPECT_LT(scroller->view().right() + scroller->view().bottom(), ground.right() + ground.bottom() - 300)
            << "The far corner has nothing but woods.";
    }
}

/// To look at the whole map: PICTURES=folder ./test FarmPainting
TEST(FarmPainting, coversNoPlaceMoreThanFourTimes)
{
    const char* pictures = std::getenv("PICTURES");
    for (const auto& [name, record] : {std::pair("new", farmAfter("")), {"crowded", crowdedFarm()}}) {
        RunningGame game;
        game.device.window =
            pictures ? make<device::SdlWindow>("", 800, 1280) : Ref<device::SdlWindow>(make<UndrawnWindow>());
        game.drawsEveryFrame = true;
        startWithFarm(game, record);
        game.device.run(2000);
        // With all that lies under and over the map.
        EXPECT_THAT(Overdraw::of(game.player->display->listQuads(*game.player->stage)).times,
            testing::AllOf(testing::Gt(2), testing::Le(4)));
        for (int moment = 0; moment < 8; ++moment) { // "farm_overdraw" in ./bench watches for much longer.
            homeScreen()->update(2300);
            const Overdraw worst = Overdraw::onTheMap(game);
            EXPECT_LE(worst.times, 4) << name << " farm at " << worst.place.x << ", " << worst.place.y;
        }
        if (pictures) {
            const Ref<SpriteBase> map = homeScreen()->scroller()->panel();
            const Rectangle ground = homeScreen()->scroller()->getLayoutItem("bg")->getBounds(map);
            map->setPosition({-ground.x, -ground.y});
            device::writeFile(concat({pictures, "/", name, "Farm.png"}),
                device::encodePng(game.player->display->takePicture(*map, ground.width, ground.height)));
        }
    }
}
