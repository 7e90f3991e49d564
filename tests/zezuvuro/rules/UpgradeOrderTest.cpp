#include "zezuvuro/rules/UpgradeOrder.h"
#include "tests/support/FarmScript.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeEquipmentIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

struct UpgradeOrderTest : testing::Test {
    UpgradeOrder storageFor(std::string_view requirements, int seconds = 3600)
    {
        world.define(concat({R"({"Upgrade": {"storage2": {"type": "storage", "level": 2, "buildUpgradeTime": )",
            seconds, R"(, "requirements": )", requirements, R"(, "typeData": {"capacity": 15}}}})"}));
        return {.identifier = make<UpgradeBuildingIdentifier>("storage")};
    }

    SmallWorld world;
    Ref<PlayerInfo> player = world.player;
};

} // namespace

// The player holds 100 coins, 1 wood and 4 nails; wood and nails are worth 2 zizazuvi each.
TEST_F(UpgradeOrderTest, prices)
{
    struct Case {
        const char* requirements;
        int seconds;
        const char* tunables;
        int buyOut;
        int instant;
        const char* details;
    };
    const char* mixed = R"({"coins": 250, "wood": 3, "nail": 3})";
    const Case cases[] = {
        {R"({"coins": 100, "wood": 1})", 3600, "", 0, 23, ""},
        {R"({"coins": 250})", 0, "", 2, 3, "coins,200"},
        {mixed, 3600, "", 6, 34, "coins,200|nail,-1|wood,2"},
        {mixed, 3600, R"("instantUpgradeMultiplier": 1.25)", 6, 42, "coins,200|nail,-1|wood,2"},
        {mixed, 3600, R"("regularUpgradeMaxCost": 5, "instantUpgradeMaxCost": 30)", 5, 30, "coins,200|nail,-1|wood,2"},
        // Coins alone have no cap.
        {R"({"coins": 3600})", 0, R"("regularUpgradeMaxCost": 20)", 35, 36, "coins,3500"},
        // What the level itself costs is never capped away.
        {R"({"zizazuvi": 50})", 0, R"("instantUpgradeMaxCost": 30)", 50, 50, ""},
        // Nothing may be had for free on the instant button.
        {R"({"coins": 15})", 0, "", 0, 1, ""},
    };
    FarmScript::run(world, "give currency coins 100\ngive storage wood 1\ngive storage nail 4");
    for (const Case& test : cases) {
        SCOPED_TRACE(concat({test.requirements, test.tunables}));
        world.define(R"({"tweakables": {"instantUpgradeMultiplier": 1, "regularUpgradeMaxCost": 0,
            "instantUpgradeMaxCost": 0}})");
        world.define(concat({R"({"tweakables": {)", test.tunables, "}}"}));
        const UpgradeCosts costs = storageFor(test.requirements, test.seconds).costs();
        EXPECT_EQ(costs.buyOutPrice(), test.buyOut);
        EXPECT_EQ(costs.instantPrice(), test.instant);
        EXPECT_EQ(costs.buyOutDetails(), test.details);
    }
}

TEST_F(UpgradeOrderTest, aBuyOutLeavesTheSurplusCoinsAndTheSpareMaterials)
{
    FarmScript::run(
        world, "give currency coins 100\ngive currency zizazuvi 5\ngive storage wood 1\ngive storage nail 4");
    const UpgradeOrder order = storageFor(R"({"coins": 250, "wood": 3, "nail": 3})");
    order.start();
    EXPECT_EQ(world.dialogs->dialogs.back().text, "NOT_ENOUGH_ZIZAZUVI_TO_EARN");
    EXPECT_FALSE(player->upgradeInfo()->hasCurrentUpgrade());

    player->addCurrency("zizazuvi", 1, {.source = "test"});
    world.forget();
    order.start();
    EXPECT_TRUE(player->upgradeInfo()->hasCurrentUpgrade());
    EXPECT_EQ(player->zizazuvi(), 0);
    EXPECT_EQ(player->coins(), 50);
    EXPECT_EQ(player->getNumOfStorageItem("wood"), 0);
    EXPECT_EQ(player->getNumOfStorageItem("nail"), 1);

    std::vector<std::string> sources;
    for (const auto& update : world.updates)
        if (update->coinsChanged || update->zizazuviChanged)
            sources.push_back(update->currencyChangeSource + " " + update->currencyChangeSubSource);
    EXPECT_EQ(sources,
        (std::vector<std::string>{"upgradeMaterialPurchase STORAGE Level 2", "upgradeCoinPurchase STORAGE Level 2",
            "upgrade STORAGE Level 2"}));
}

TEST_F(UpgradeOrderTest, anInstantUpgradeTakesOnlyZizazuviAndLeavesTheRunningOneAlone)
{
    FarmScript::run(world, "give currency coins 500\ngive currency zizazuvi 24\ngive storage wood 2");
    UpgradeOrder{.identifier = make<UpgradeBuildingIdentifier>("vehicle")}.start();
    UpgradeOrder order = storageFor(R"({"coins": 100, "wood": 2})");
    std::vector<int> levels;
    order.onInstantConfirm = order.onConfirm = unowned([&] { levels.push_back(player->storageLevel()); });

    order.applyInstantly();
    EXPECT_TRUE(levels.empty()) << "One zizazuvi is missing.";
    player->addCurrency("zizazuvi", 6, {.source = "test"});
    order.applyInstantly();
    EXPECT_EQ(levels, (std::vector{1, 2}));
    EXPECT_EQ(player->zizazuvi(), 30 - (1 + 2 * 2 + 20));
    EXPECT_EQ(player->coins(), 500);
    EXPECT_EQ(player->getNumOfStorageItem("wood"), 2);
    EXPECT_EQ(player->upgradeInfo()->currentUpgrade()->subType(), "vehicle");
}

TEST_F(UpgradeOrderTest, isOpenUntilItsLevelIsBuiltAndNeverForTheNextOne)
{
    const UpgradeOrder order = storageFor(R"({})");
    const UpgradeOrder twin{.identifier = make<UpgradeBuildingIdentifier>("storage")};
    EXPECT_TRUE(twin.isOpen());
    order.start();
    EXPECT_FALSE(twin.isOpen());
    player->upgradeInfo()->completeUpgrade();
    EXPECT_FALSE(twin.isOpen());
}

TEST(UpgradeOrderOfAPlot, finishesItsPlant)
{
    struct Case {
        const char* name;
        const char* wait;
        bool isInstant;
        int lightThatCounts;
        int guanoEvents;
    };
    for (const Case& test :
        {Case{"regular", "1", false, 1, 1}, {"instant", "1", true, 2, 1}, {"ripe", "1h", true, 1, 0}}) {
        SCOPED_TRACE(test.name);
        SmallWorld world;
        FarmScript::run(
            world, concat({"give currency coins 70\ngive currency zizazuvi 9\nplant mint 0\nwait ", test.wait}));
        const Ref<PlotInfo> plot = world.player->getPlotInfo(FloorIndex(0), 0);
        const UpgradeOrder order{.identifier = make<UpgradeEquipmentIdentifier>("growLight", 0, 0), .plot = plot};
        world.count(Events::PLANT_GUANOED);

        test.isInstant ? order.applyInstantly() : order.start();
        EXPECT_TRUE(plot->canHarvestPlant());
        EXPECT_EQ(plot->growLightBonusLevel(), test.lightThatCounts);
        EXPECT_EQ(world.count(Events::PLANT_GUANOED), test.guanoEvents);
    }
}
