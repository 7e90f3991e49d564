#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "base/Json.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/data/serialization/isometric/ObstacleTileInfo.h"
#include "zezuvuro/data/serialization/upgrade/RemoveObstacleIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

struct HomeMapTest : testing::Test {
    Ref<HomeScreenIsometricGridInfo> load(std::string_view tiles, bool isOwn = true)
    {
        context.isOwn = isOwn;
        auto loaded = make<HomeScreenIsometricGridInfo>();
        loaded->deserialize(Value::record({{"tileList", parseJson(tiles)}}), context);
        return loaded;
    }
    /// What the home screen was asked to find a place for.
    Ref<QueuedMapItemEventData> queued() const
    {
        return world.updates.empty() ? nullptr : world.updates.back()->queuedMapItemData;
    }

    SmallWorld world;
    PlayerInfo& player = *world.player;
    Ref<HomeScreenIsometricGridInfo> map = player.homeIsometricGridInfo();
    Ref<LandSegmentData> home = LandSegmentData::getLandSegment("0");
    Ref<LandSegmentData> meadow = LandSegmentData::getLandSegment("1");
    RestoreContext context;
};

} // namespace

TEST_F(HomeMapTest, landIsPaidForOnceAndComesWithWhatStandsOnIt)
{
    EXPECT_TRUE(map->canUnlockLand(*home, true));
    EXPECT_FALSE(map->canUnlockLand(*meadow, false)) << "It lies behind the first.";
    map->unlockLand(home);
    EXPECT_EQ(map->getTileCountByKey("growOp"), 1);
    EXPECT_EQ(map->getTileCountByKey("bush"), 1);
    EXPECT_EQ(map->getTileCountByKey("bush", true), 2);

    player.setLevel(2);
    player.addCurrency("coins", 600, {});
    player.addItemToStorage("wood", 2, {});
    EXPECT_TRUE(map->canUnlockLand(*meadow, false));
    EXPECT_FALSE(map->canUnlockLand(*meadow, true));
    player.addItemToStorage("wood", 2, {});
    EXPECT_TRUE(map->canUnlockLand(*meadow, true));

    world.forget();
    for (int i = 0; i < 2; ++i)
        map->unlockLand(meadow);
    EXPECT_EQ(player.coins(), 100);
    EXPECT_EQ(player.getNumOfStorageItem("wood"), 1);
    EXPECT_EQ(map->getTileCountByKey("bush"), 2);
    EXPECT_EQ(map->unlockedBounds().size(), 2U);
    EXPECT_EQ(std::ranges::count_if(world.updates, [](const auto& update) { return update->landUnlocked; }), 1);
}

TEST_F(HomeMapTest, aNewBuildingOfUnlockedLandIsThereAfterTheNextLoad)
{
    world.restart();
    world.define(
        R"({"LandSegment": {"0": {"name": "home", "items": [{"staticDataKey": "busStop", "row": 2, "column": 3},
        {"staticDataKey": "mill", "row": 9, "column": 9}, {"staticDataKey": "bush", "row": 5, "column": 5}]}}})");
    for (int i = 0; i < 2; ++i)
        world.restart();
    map = world.player->homeIsometricGridInfo();
    EXPECT_TRUE(map->getMapItem("busStop", 2, 3));
    for (const char* key : {"busStop", "mill", "bush"})
        EXPECT_EQ(map->getTileCountByKey(key), 1) << key;
}

TEST_F(HomeMapTest, thePlayerFindsThePlaceForNewThings)
{
    std::optional<bool> isPlaced;
    const auto place = [&] {
        map->placeMapItem("bench", "store", nullptr, {&player, [&](bool placed) { isPlaced = placed; }});
    };
    place();
    EXPECT_EQ(isPlaced, false) << "No map took it.";

    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, unowned([](Event& event) {
        if (const auto item = event.data().as<PlayerInfoUpdateEventData>()->queuedMapItemData)
            item->isTaken = true;
    }));
    place();
    EXPECT_EQ(queued()->tileInfo->staticDataKey(), "bench");
    EXPECT_EQ(queued()->source, "store");
    queued()->callback(true);
    EXPECT_EQ(isPlaced, true);
    EXPECT_EQ(map->getTileCountByKey("bench"), 0) << "The home screen adds it.";

    Ref<WorkerInfo> known = player.addWorkerInfoByKey("3"), other = player.addWorkerInfoByKey("1");
    map->placeSlacker(known, "", nullptr, HomeScreenIsometricGridInfo::Cell{4, 5});
    EXPECT_EQ(queued()->tileInfo->staticDataKey(), "worker_3");
    EXPECT_EQ(queued()->position->column, 5);
    map->tileList().push_back(queued()->tileInfo);
    map->replaceSlackerWorkerMapItem(*known, other);
    EXPECT_FALSE(map->getSlackerTileInfo(*known));
    EXPECT_EQ(queued()->tileInfo->staticDataKey(), "slacker");
    EXPECT_EQ(as<SlackerTileInfo>(queued()->tileInfo)->workerId(), other->id());
}

TEST_F(HomeMapTest, aWorkerWithAQuestJoinsThePlayerWithItsPlace)
{
    Ref<ZeIsometricTileInfo> tile = map->addMapItem("1", 2, 3);
    Ref<WorkerInfo> worker = player.getWorkerInfo(as<JobChainCharacterTileInfo>(tile)->workerId());
    ASSERT_TRUE(worker);
    EXPECT_TRUE(map->jobChainWorkerMapItemExists(*worker));
    map->removeJobChainWorkerMapItem(*worker);
    EXPECT_EQ(world.updates.back()->landTileRemoved, tile);
}

TEST_F(HomeMapTest, aClearedObstacleLeavesItsReward)
{
    map->unlockLand(home);
    auto bush = as<ObstacleTileInfo>(map->getMapItem("bush", 8, 2));
    auto removal = make<RemoveObstacleIdentifier>(8, 2, "bush");
    player.upgradeInfo()->upgrade(*removal->nextLevelData(), removal);
    world.pass(60);
    EXPECT_EQ(bush->state(), ObstacleTileInfo::STATE_DESTROYED);
    EXPECT_FALSE(player.upgradeInfo()->hasRecentUpgrade(*removal)) << "The reward on the cell shows it.";

    const int reward = bush->rewardQuantity();
    EXPECT_GE(reward, 2);
    EXPECT_LE(reward, 5);
    bush->collect(1);
    EXPECT_EQ(player.getNumOfStorageItem("wood"), 1);
    EXPECT_EQ(bush->rewardQuantity(), reward - 1);
    bush->collect();
    EXPECT_EQ(player.getNumOfStorageItem("wood"), reward);

    const std::string saved = toJson(map->serialize()["tileList"]);
    EXPECT_EQ(load(saved)->getTileCountByKey("bush"), 0);
    EXPECT_EQ(load(saved, false)->getTileCountByKey("bush"), 1);
}

TEST_F(HomeMapTest, aSavedMapComesBackWithEachThingAsWhatItWas)
{
    map->unlockLand(home);
    map->addMapItem("1", 5, 5);
    map->addMapItem("sprinkler", 6, 6);
    map->addMapItem("bench", 7, 7)->setFlipped(true);
    const Value saved = map->serialize();
    auto loaded = make<HomeScreenIsometricGridInfo>();
    loaded->deserialize(saved, context);
    EXPECT_EQ(toJson(loaded->serialize()), toJson(saved));
    EXPECT_TRUE(as<GizmoTileInfo>(loaded->getMapItem("sprinkler", 6, 6)));
    EXPECT_EQ(loaded->unlockedLandSegments().size(), 1U);
}

TEST_F(HomeMapTest, whatTheGameDoesNotKnowIsSavedBack)
{
    Ref<HomeScreenIsometricGridInfo> loaded =
        load(R"([{"staticDataKey": "ufo", "row": 1, "column": 1, "classType": "com.ufo.UfoTileInfo"},
            {"staticDataKey": "bench", "row": 2, "column": 2}])");
    EXPECT_EQ(loaded->tileList().size(), 1U);
    EXPECT_EQ(loaded->serialize()["tileList"][1]["classType"], Value("com.ufo.UfoTileInfo"));
}

TEST_F(HomeMapTest, aMapThatWasFilledTwiceLosesItsDuplicates)
{
    auto tile = [](std::string_view key, int row) {
        return concat({R"({"staticDataKey": ")", key, R"(", "row": )", row, R"(, "column": 1})"});
    };
    const std::string others = concat({tile("mill", 1), ",", tile("mill", 2), ",", tile("bench", 1), ",",
        tile("bench", 2), ",", tile("bench", 1), ",", tile("growOp", 7)});
    EXPECT_EQ(load("[" + others + "]")->tileList().size(), 6U);

    Ref<HomeScreenIsometricGridInfo> loaded = load("[" + tile("growOp", 3) + "," + others + "]");
    EXPECT_TRUE(loaded->getMapItem("growOp", 7, 1));
    EXPECT_EQ(loaded->getTileCountByKey("growOp"), 1);
    EXPECT_EQ(loaded->getTileCountByKey("mill"), 1);
    EXPECT_EQ(loaded->getTileCountByKey("bench"), 2);
}

TEST_F(HomeMapTest, ofSeveralPlacesTheFirstFreeOneIsTheBest)
{
    const Value places = parseJson(R"([{"x": 1, "y": 1}, {"x": 2, "y": 2, "flipped": true}, {"x": 3, "y": 3}])");
    Ref<ZeIsometricTileInfo> bench = map->addMapItem("bench", 0, 0);
    EXPECT_EQ(bench->findBestPosition(places, [](int row, int) { return row > 1; })["x"], Value(2));
    EXPECT_EQ(bench->findBestPosition(places, [](int, int) { return false; })["x"], Value(3));
}
