#include "tests/support/GameContent.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/rewards/MysteryBoxInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/MysteryBoxData.h"
#include "zezuvuro/data/static/servingLevel.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

struct OddRecordsTest : testing::Test {
    OddRecordsTest()
    {
        world.restart(); // Adds what every farm has.
        record = world.player->serialize();
    }

    SmallWorld world;
    Value record;
};

} // namespace

TEST_F(OddRecordsTest, cardsOfTheLastRecordDoNotSurviveAReload)
{
    Value withoutCards = record.copy();
    withoutCards.remove("upgradeCards");
    for (const Value& loaded : {record, withoutCards}) {
        world.player->addCards("press", 3);
        world.player->reset();
        world.player->deserialize(loaded);
        EXPECT_FALSE(world.player->hasCards("press", 1));
    }
}

TEST_F(OddRecordsTest, aMigratedPlotPurchaseCompletes)
{
    record["upgradeInfo"].set(
        "currentUpgrade", parseJson(R"({"type": "equipment", "subType": "plot", "floorIndex": 1, "plotIndex": 1})"));
    world.load(record);
    world.pass(1);
    EXPECT_EQ(world.player->growOpFloors().front()->plotList().size(), 2U);
}

TEST_F(OddRecordsTest, aFriendsFarmOfANewerGameCanBeVisited)
{
    record["dataTransform"].set("version", "99");
    record.set("level", 7);
    const auto visited = make<PlayerInfo>();
    visited->deserialize(record);
    EXPECT_EQ(visited->level(), 7);
    visited->dispose();
}

TEST_F(OddRecordsTest, numbersAtTheEndsOfTheirRangeStayThere)
{
    constexpr int largest = std::numeric_limits<int>::max();
    record["dataTransform"].set("version", "-2147483648");
    Value prizes = Value::record();
    for (const Ref<MysteryBoxRewardData>& prize : allDefinitions<MysteryBoxRewardData>())
        prizes.set(prize->key(), Value::record({{"count", largest}, {"time", 0}}));
    record.set("mysteryBox", Value::record({{"rewards", prizes}}));
    world.load(record);
    world.player->mysteryBox()->openMysteryBox("surprise", "test");
    for (const auto& [key, prize] : world.player->mysteryBox()->serialize()["rewards"].entries())
        EXPECT_EQ(prize["count"], Value(largest)) << key.text();
}

TEST_F(OddRecordsTest, anUpgradeEndsWhateverLevelWasSaved)
{
    constexpr int largest = std::numeric_limits<int>::max();
    const struct {
        const char *building, *levelKey;
    } cases[] = {{"stash", "stashLevel"}, {"storage", "storageLevel"}, {"decorationStorage", "decorationStorageLevel"},
        {"workerStorage", "workerStorageLevel"}, {"busStop", "busStopLevel"}};
    for (const auto& [building, levelKey] : cases) {
        record.set(levelKey, largest);
        record["upgradeInfo"].set("currentUpgrade", Value::record({{"type", "building"}, {"subType", building}}));
        world.load(record.copy());
        world.pass(1);
        EXPECT_FALSE(world.player->upgradeInfo()->currentUpgrade()) << building;
        EXPECT_GT(toInt(world.player->serialize()[levelKey]), 0) << building;
    }
    EXPECT_EQ(servingLevel("stash", std::numeric_limits<int>::min())->level, 1);
}

TEST_F(OddRecordsTest, aBuildingInAnUnknownStateIsIdle)
{
    record["contraptions"]["mill"][0].set("state", 77);
    world.load(record);
    EXPECT_TRUE(world.player->getContraption("mill")->isIdle());
}

TEST_F(OddRecordsTest, zodavsShopSurvivesAbsurdNumbersOfSlots)
{
    for (const int slots : {-1, 2000000000}) {
        world.define(concat({R"({"tweakables": {"zodavDispensarySlots": )", slots, "}}"}));
        world.load(record.copy());
        EXPECT_LE(PlayerInfo::zeziriDispensary()->slots().size(), 100U);
    }
}

TEST(NewPlayer, hasToBuildTheBusStop)
{
    SmallWorld world(GameContent::read().settings);
    world.load(GameContent::read().newPlayer.copy());
    EXPECT_EQ(world.player->busStopLevel(), 0);
}
