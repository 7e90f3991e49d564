#include "base/Json.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

struct PlayerGrowRoomTest : testing::Test {
    void growAndHarvest(std::string_view plantId)
    {
        player.plant(*PlantData::getPlantDataById(plantId), plot);
        plot->forceGrow();
        world.tick();
        while (plot->harvestedAmount() < plot->finalYield())
            player.harvestBud(plot);
        player.harvestPlant(plot);
    }

    SmallWorld world;
    PlayerInfo& player = *world.player;
    Ref<PlotInfo> plot = player.getPlotInfo(FloorIndex(0), 0);
};

/// A grow room beside the player's own, whose saved keys a test can read.
struct SavedGrowRoom : PlayerGrowRoom {
    explicit SavedGrowRoom(PlayerInfo& player) : PlayerGrowRoom(player) { setUp(); }
    ~SavedGrowRoom() { release(); }
    using PlayerGrowRoom::restoreFloors;
    using PlayerGrowRoom::restoreMasteries;
    using PlayerGrowRoom::restoreSpiderMites;
    using PlayerGrowRoom::save;
};

} // namespace

TEST_F(PlayerGrowRoomTest, aHarvestFillsTheStashBudByBud)
{
    player.plant(*PlantData::getPlantDataById("mint"), plot);
    EXPECT_EQ(world.updates.back()->plotInfoChanged, plot);
    player.harvestBud(plot);
    EXPECT_EQ(player.getNumOfStashItem("mint"), 0) << "It is still growing.";

    world.pass(900);
    const int buds = plot->finalYield();
    world.count(Events::BUD_HARVESTED);
    for (int i = 0; i < buds + 2; ++i)
        player.harvestBud(plot);
    EXPECT_EQ(player.getNumOfStashItem("mint"), buds);
    EXPECT_EQ(player.experience(), buds * 2);
    EXPECT_EQ(world.count(Events::BUD_HARVESTED), buds);

    player.harvestPlant(plot);
    EXPECT_FALSE(plot->hasPlant());
    ASSERT_EQ(world.sent("harvest").size(), 1U);
    EXPECT_EQ(world.sent("harvest")[0]["yield"], Value(buds));
}

TEST_F(PlayerGrowRoomTest, somePlantsGrowCoins)
{
    player.plant(*PlantData::getPlantDataById("coinflower"), plot);
    plot->setCurrentYield(2);
    world.forget();
    player.harvestBud(plot);
    EXPECT_EQ(player.coins(), 15);
    EXPECT_EQ(world.updates.at(0)->currencyChangeSource, "plantHarvest");
    EXPECT_EQ(world.updates.at(0)->coinsChangedAmount, 15);
}

TEST_F(PlayerGrowRoomTest, onlyGoodHarvestsRaiseTheMastery)
{
    for (int yield : {9, 7, 10}) // The target is 10.
        player.addPlantMastery("mint", yield);
    EXPECT_EQ(player.getMasteryThresholdReachedForPlant("mint"), 1);
    world.forget();
    for (int yield : {11, 10})
        player.addPlantMastery("mint", yield);
    EXPECT_EQ(player.getMasteryLevelForPlant("mint"), 1);
    EXPECT_EQ(player.getMasteryThresholdReachedForPlant("mint"), 0);
    ASSERT_EQ(world.updates.size(), 1U);
    EXPECT_EQ(world.updates[0]->plantMasteryChanged, "mint");

    player.addPlantMastery("mint", 99);
    EXPECT_EQ(player.getMasteryThresholdReachedForPlant("mint"), 0) << "There is no higher level.";
    growAndHarvest("mint");
    player.plant(*PlantData::getPlantDataById("mint"), plot);
    EXPECT_EQ(plot->currentPlantMasteryLevel(), 1);
    EXPECT_EQ(plot->growTimeRemainingInSeconds(), 800) << "That is what mastery is for.";
    player.resetPlantMastery("mint");
    EXPECT_EQ(player.getMasteryLevelForPlant("mint"), 0);
}

TEST_F(PlayerGrowRoomTest, mysterySeedsAreOwnedBoughtOrFree)
{
    EXPECT_THROW(player.plantMysterySeed(plot, PlayerInfo::Seed::owned), Error);
    EXPECT_FALSE(plot->hasPlant());
    player.addCurrency(PlayerInfo::CURRENCY_MYSTERY_SEED, 2, {});
    player.plantMysterySeed(plot, PlayerInfo::Seed::owned);
    EXPECT_EQ(player.mysterySeedCount(), 1);
    EXPECT_EQ(world.updates.back()->mysterySeedCountChangedAmount, -1);
    EXPECT_EQ(player.dailyMysterySeedsPurchased, 0);
    player.plantMysterySeed(plot);
    EXPECT_EQ(player.dailyMysterySeedsPurchased, 1);
    TutorialManager::instance()->setTutorialFlag("FREE_MYSTERY_SEEDS", true);
    player.plantMysterySeed(plot);
    EXPECT_EQ(player.dailyMysterySeedsPurchased, 1);
    EXPECT_EQ(player.mysterySeedCount(), 1);
}

TEST_F(PlayerGrowRoomTest, floorsAndPlotsThatThePlayerLacksAreNone)
{
    EXPECT_FALSE(player.getGrowOpFloor(FloorNumber(0)));
    EXPECT_FALSE(player.getGrowOpFloor(FloorNumber(2)));
    EXPECT_FALSE(player.getPlotInfo(FloorIndex(0), -1));
    EXPECT_FALSE(player.getPlotInfo(FloorIndex(0), 1));
    player.addGrowOpFloor();
    EXPECT_TRUE(player.getGrowOpFloor(FloorNumber(2))->plotList().empty());
}

TEST_F(PlayerGrowRoomTest, aSavedGrowRoomComesBackAsItWas)
{
    SavedGrowRoom room(player);
    room.addGrowOpFloor();
    room.addGrowOpFloor();
    room.addPlantMastery("mint", 10);
    room.getPlotInfo(FloorIndex(0), 0)->setPlant("mint");
    room.homeSpiderMites()->intervalCount = 4;
    Value saved = Value::record();
    room.save(saved);

    RestoreContext context;
    SavedGrowRoom loaded(player);
    loaded.restoreFloors(saved, context);
    loaded.restoreMasteries(saved);
    loaded.restoreSpiderMites(saved);
    Value again = Value::record();
    loaded.save(again);
    EXPECT_EQ(toJson(again), toJson(saved));

    SavedGrowRoom empty(player);
    empty.restoreFloors(parseJson(R"({"growOpFloors": []})"), context);
    EXPECT_TRUE(empty.getPlotInfo(FloorIndex(0), 0)) << "Everybody has a plot.";
}
