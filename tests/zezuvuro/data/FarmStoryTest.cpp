#include "base/Json.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeEquipmentIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

/// What a player does from day to day, in the way of the screens: they ask and pay, the state does.
struct FarmStory : testing::Test {
    FarmStory()
    {
        CoreEngine::setCurrentTime({1'800'000'000'000});
        reload(); // A loaded farm has its land and buildings.
    }

    PlayerInfo& player() { return *world.player; }
    Ref<PlotInfo> plot(int index = 0) { return player().getPlotInfo(FloorIndex(0), index); }

    void reload()
    {
        const Value saved = parseJson(toJson(player().serialize()));
        player().dispose();
        world.player = make<PlayerInfo>();
        CoreEngine::setPlayerInfo(world.player);
        player().deserialize(saved);
        player().upgradeInfo()->activateCountdown();
        takeLevelRewards();
    }
    void takeLevelRewards()
    {
        player().checkForLevelUp();
        while (rewardedLevel < player().level())
            player().giveLevelRewards(++rewardedLevel);
    }
    void plant(std::string_view plantId) { player().plant(*PlantData::getPlantDataById(plantId), plot()); }
    void waterAsOftenAsPossible()
    {
        while (!plot()->canHarvestPlant()) {
            world.pass(30);
            if (!plot()->canWaterPlant())
                continue;
            plot()->setNextWaterTime(CoreEngine::currentTime().seconds() + 120);
            plot()->setCurrentYield(plot()->currentYield() + 1);
        }
    }
    void harvest()
    {
        while (plot()->harvestedAmount() < plot()->finalYield())
            player().harvestBud(plot());
        player().harvestPlant(plot());
        takeLevelRewards();
    }
    void sellAllBut(int kept)
    {
        const int sold = player().getNumOfStashItem("mint") - kept;
        player().sellStashItem({.itemId = "mint",
                                   .amount = sold,
                                   .price = sold * ItemData::getItemData("mint")->coinSaleValue,
                                   .removesItems = true},
            {});
    }
    void upgrade(const Ref<IUpgradeIdentifier>& identifier)
    {
        const Ref<UpgradeData> next = identifier->nextLevelData();
        ASSERT_TRUE(identifier->canUpgrade()) << next->key() << " with " << player().coins() << " coins";
        player().upgradeInfo()->upgrade(*next, identifier);
        player().removeInputResources(next->requirements);
        world.pass(next->upgradeTime);
    }

    SmallWorld world;
    int rewardedLevel = 1;
};

} // namespace

TEST_F(FarmStory, fromTheFirstSeedToAMillThatRuns)
{
    while (player().coins() < 250) {
        plant("mint");
        waterAsOftenAsPossible();
        EXPECT_EQ(plot()->currentYield(), 6);
        harvest();
        sellAllBut(3);
        reload();
    }
    EXPECT_GE(player().level(), 3);
    EXPECT_GE(player().getMasteryLevelForPlant("mint"), 1);

    upgrade(make<UpgradeEquipmentIdentifier>("plot", 1, 1, UpgradeData::getData("plot", 1)));
    EXPECT_TRUE(plot(1));
    upgrade(make<UpgradeEquipmentIdentifier>("waterPump", 0, 1));
    EXPECT_EQ(plot(1)->waterPumpLevel(), 2);
    upgrade(make<UpgradeBuildingIdentifier>("mill"));

    Ref<ContraptionInfo> mill = player().getContraption("mill");
    ASSERT_TRUE(mill->hasResourcesToRunProductSlot(SlotId(0)));
    mill->startProduction(SlotId(0));
    plant("mint");
    reload();
    world.pass(900); // The game was closed meanwhile.
    EXPECT_TRUE(plot()->canHarvestPlant());
    EXPECT_TRUE(player().getContraption("mill")->isCompleted());
    player().getContraption("mill")->collect();
    EXPECT_EQ(player().getNumOfStashItem("flour"), 2);
}

TEST_F(FarmStory, aSavedPlayerComesBackAsItWas)
{
    plant("mint");
    player().addCurrency("coins", 500, {});
    player().addItemToStorage("wood", 3, {});
    player().increaseEmeraldPotCountdown();
    player().addGizmoInfoByKey("sprinkler");
    player().addWorkerInfoByKey("3");
    player().upgradeInfo()->upgrade(*UpgradeData::getData("stash", 2), make<UpgradeBuildingIdentifier>("stash"));
    reload();
    const std::string saved = toJson(player().serialize());
    reload();
    EXPECT_EQ(toJson(player().serialize()), saved);
}
