#include "corvex/ui/widget/ButtonGroup.h"
#include "stage/DragDrop.h"
#include "stage/Quad.h"
#include "tests/support/RoomWorld.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/growOp/GrowOpFloorInfo.h"
#include "zezuvuro/data/serialization/rewards/ItemObject.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedBuyDialog.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/HarvestPlantDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/planting/PlantingPanel.h"
#include "zezuvuro/ui/screen/growOpScreen/tending/HarvestSweep.h"
#include "zezuvuro/ui/widget/PuppetView.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

constexpr const char* ripeBragflower = "level 12\nplant bragflower 0\nwait 1d\n";

int flowers()
{
    return ItemObject::getOwnedQuantity("bragflower");
}

/// A row of buds, 100 points apart.
struct BudRow {
    explicit BudRow(int count)
    {
        std::vector<Ref<DisplayObject>> buds;
        for (int i = 0; i < count; ++i) {
            buds.push_back(plant->addChild(make<Quad>(10, 10)));
            buds.back()->setX(100 * i);
        }
        sweep.setBuds(buds);
    }
    void moveTo(double x) { sweep.moveTool({x - 20, -20, 40, 40}, plant); }

    Ref<Container> plant = make<Container>();
    HarvestSweep sweep;
};

} // namespace

TEST(HarvestSweep, aQuickHandSkipsNoBud)
{
    BudRow row(4);
    row.moveTo(-200);
    row.moveTo(600);
    for (int left = 4; left > 0; --left) {
        ASSERT_TRUE(row.sweep.hasTouchedBud());
        EXPECT_TRUE(row.sweep.pick(left).isUsedUp);
    }
    EXPECT_FALSE(row.sweep.hasTouchedBud());
}

TEST(HarvestSweep, budsStayWhileMoreUnitsAreLeftAndCountAgainAfterAnother)
{
    BudRow row(2);
    row.moveTo(0);
    EXPECT_FALSE(row.sweep.pick(3).isUsedUp);
    row.moveTo(0);
    EXPECT_FALSE(row.sweep.hasTouchedBud());
    row.moveTo(100);
    EXPECT_TRUE(row.sweep.pick(2).isUsedUp);
    row.moveTo(0);
    EXPECT_TRUE(row.sweep.pick(1).isUsedUp);
}

TEST(HarvestSweep, aSingleBudGivesAllUnits)
{
    BudRow row(1);
    for (int left = 3; left > 0; --left) {
        row.moveTo(0);
        ASSERT_TRUE(row.sweep.hasTouchedBud());
        EXPECT_EQ(row.sweep.pick(left).isUsedUp, left == 1);
    }
}

TEST(Harvest, aPlantWithMoreUnitsThanBudsGivesEachOnce)
{
    RoomWorld world(std::string(ripeBragflower) + "build stash\nbuild stash");
    world.keepMitesAway();
    const Ref<PlotInfo> plot = world.player()->getPlotInfo(FloorIndex(0), 0);
    plot->setCurrentYield(34);
    const int yield = plot->finalYield();
    world.enter();
    world.pass(2);
    world.picture("harvest_1_ripe");
    world.passSummary();
    world.grabTool();
    for (const int picked : {4, 16, 24, 32}) {
        world.sweep([&] { return flowers() >= picked; });
        world.picture(concat({"harvest_2_sweep", picked}));
    }
    world.sweep();
    world.hand().release();
    world.waitUntil([&] { // The bare plant looks after its buds.
        return std::ranges::any_of(
            world.allShown<PuppetView>(), [](const auto& view) { return view->animation() == "LargePicked"; });
    });
    for (int moment = 1; moment <= 4; ++moment) {
        world.pass(0.3 * moment);
        world.picture(concat({"harvest_3_after", moment}));
    }
    EXPECT_EQ(flowers(), yield);
    EXPECT_FALSE(plot->hasPlant());
}

TEST(Harvest, aRoundThroughTheGreenhouseTakesThreeGesturesForEachPot)
{
    constexpr int pots = 4;
    RoomWorld world("level 12\nplot\nplot\nplot\nbuild stash\nbuild stash\nplant bragflower 0\nplant wheatever 1\n"
                    "plant bossy_basil 2\nplant giggle_mint 3\nwait 1d");
    world.keepMitesAway();
    world.enter();
    for (int pot = 0; pot < pots; ++pot) {
        ASSERT_TRUE(world.plot()->canHarvestPlant()) << pot;
        if (pot == 1) { // The shears also wait above the plant.
            world.passSummary();
            world.grabTool();
        } else {
            world.takeShears(); // A tap, and a drag that goes on with the sweep.
        }
        world.sweep();
        world.hand().moveTo({200, 600});
        world.hand().release();
        world.pass(0.2);
        world.hand().tap(world.potPoint()); // Hurried, and for nothing.
        world.pass(2);
        world.picture(concat({"round_1_harvested", pot}));
    }
    for (int pot = 0; pot < pots; ++pot) {
        ASSERT_FALSE(world.plot()->hasPlant()) << pot;
        ASSERT_TRUE(world.shown<PlantingPanel>()->isOpen()) << pot;
        world.drag(world.withText("Giggle Mint"), world.potPoint(), 0.3);
        world.picture(concat({"round_2_sown", pot}));
    }
    world.pass(1);
    EXPECT_FALSE(world.shown<PlantingPanel>()->isOpen());
    for (int pot = 0; pot < pots; ++pot)
        EXPECT_EQ(world.player()->getPlotInfo(FloorIndex(0), pot)->plantId(), "giggle_mint");
}

TEST(Harvest, aRoundLetsTheSeedFallAndAQuickHandSowTheNextPot)
{
    RoomWorld world("level 12\nplot\nplot");
    world.keepMitesAway();
    world.enter();
    world.tapPot();
    world.pass(1);
    const auto plantIn = [&](int pot) { return world.player()->getPlotInfo(FloorIndex(0), pot)->plantId(); };
    const Point card = world.pointOf(world.withText("Giggle Mint")); // Later its window has the same title.
    const Point pot = world.potPoint();
    const auto sow = [&] { world.hand().drag(card, pot, 100); };
    const int first = world.focus();
    sow();
    world.pass(0.2);
    EXPECT_EQ(world.focus(), first);
    sow();
    EXPECT_EQ(plantIn(0), "giggle_mint");
    EXPECT_EQ(plantIn(1), "giggle_mint");
    EXPECT_EQ(plantIn(2), "");
    world.pass(1);
    EXPECT_EQ(world.focus(), first + 2);
}

TEST(Harvest, aRoundWithAFullStashGoesOnWhereSomethingCanBeDone)
{
    RoomWorld world(std::string(ripeBragflower) + "plot\nplot\nplot\ngive stash giggle_mint 50");
    world.keepMitesAway();
    world.enter();
    world.goTo(3);
    for (const int next : {4, 5}) {
        world.sow("Giggle Mint");
        EXPECT_EQ(world.focus(), next);
        EXPECT_TRUE(world.shown<PlantingPanel>()->isOpen());
    }
}

TEST(Harvest, aFullStashEndsTheSweepAndKeepsTheRest)
{
    RoomWorld world(std::string(ripeBragflower) + "give stash giggle_mint 48");
    world.keepMitesAway();
    world.enter();
    world.passSummary();
    world.grabTool();
    world.sweep();
    world.hand().release();
    world.pass(1);
    EXPECT_EQ(flowers(), 2);
    EXPECT_EQ(world.plot()->harvestedAmount(), 2);
    EXPECT_TRUE(world.showsText(Localization::translate("STASH_FULL")));
    EXPECT_FALSE(SaveManager::instance()->areSavesBlocked());

    const auto stash = make<UpgradeBuildingIdentifier>("stash");
    world.player()->upgradeInfo()->upgrade(*stash->nextLevelData(), stash);
    world.tap("btnYes");
    world.waitFor<SpeedBuyDialog>();
}

TEST(Harvest, noEndOfASweepLeavesSavingBlockedOrABudUncounted)
{
    const std::pair<const char*, std::function<void(RoomWorld&)>> endings[] = {
        {"back key", [](RoomWorld& world) { world.pressBack(); }},
        {"second finger",
            [](RoomWorld& world) {
                world.hand().press({600, 1110}, 2);
                world.hand().moveTo({200, 1110}, 2);
                world.hand().release(2);
                world.hand().release();
            }},
        {"generator upgrade",
            [](RoomWorld& world) { world.player()->getGrowOpFloor(FloorNumber(1))->upgradeGenerator(); }},
        {"lost touch", [](RoomWorld& world) { world.stage()->cancelTouches(); }},
    };
    for (const auto& [name, end] : endings) {
        SCOPED_TRACE(name);
        RoomWorld world(ripeBragflower);
        world.keepMitesAway();
        world.enter();
        const Ref<PlotInfo> plot = world.plot();
        world.passSummary();
        world.grabTool();
        world.sweep([] { return flowers() >= 2; });
        ASSERT_TRUE(SaveManager::instance()->areSavesBlocked());

        end(world);
        world.pass(3);
        EXPECT_FALSE(world.stage()->dragDrop()->isDragging());
        EXPECT_FALSE(SaveManager::instance()->areSavesBlocked());
        EXPECT_FALSE(Hud::mainButtonGroup()->isBlockingInput(Hud::current()->homeButton()));
        EXPECT_EQ(flowers(), plot->harvestedAmount());
    }
}

TEST(HarvestPlantDialog, promisesNoStarForAPlantThatWasSownAtALowerMastery)
{
    RoomWorld world("level 8\nplant giggle_mint 0");
    world.keepMitesAway();
    const Ref<PlotInfo> plot = world.player()->getPlotInfo(FloorIndex(0), 0);
    const Ref<PlantData> mint = plot->plantData();
    while (mint->getMasteryTargetYieldForLevelup(world.player()->getMasteryLevelForPlant("giggle_mint")) < 9)
        world.player()->addPlantMastery("giggle_mint", 99);
    plot->setCurrentYield(plot->targetYield());
    ASSERT_GE(plot->finalYield(), mint->getMasteryTargetYieldForLevelup(0));
    ASSERT_LT(plot->finalYield(), 9);
    world.enter();

    world.passSummary();
    EXPECT_FALSE(plot->masteryRevealed());
    world.tapPot();
    EXPECT_EQ(world.text("currentMasteryLevel"), "2");
    world.picture("summary_of_a_lower_mastery");
}

TEST(PlantInfoDialog, promisesNoLevelOnceOtherHarvestsHaveRaisedTheYieldThatCounts)
{
    RoomWorld world("level 8\nplant giggle_mint 0");
    world.keepMitesAway();
    const Ref<PlotInfo> plot = world.player()->getPlotInfo(FloorIndex(0), 0);
    const Ref<PlantData> mint = plot->plantData();
    for (int harvest = 0; harvest < 3; ++harvest) // From then on the summary shows its result at once.
        world.player()->addPlantMastery("giggle_mint", 99);
    plot->setCurrentYield(plot->targetYield());
    world.enter();
    world.passSummary();
    ASSERT_TRUE(plot->masteryRevealed());

    const auto isNextHarvestTheLast = [&] {
        return world.player()->getMasteryThresholdReachedForPlant("giggle_mint") + 1
            == mint->getMasteryTargetThresholdForLevelup(2);
    };
    while (world.player()->getMasteryLevelForPlant("giggle_mint") < 2 || !isNextHarvestTheLast())
        world.player()->addPlantMastery("giggle_mint", 99);
    world.tapPot();
    EXPECT_EQ(world.text("currentMasteryLevel"), "2");
}

TEST(HarvestPlantDialog, countsUpTheYieldOfANewPlantAndCanBeSkipped)
{
    RoomWorld world("level 12\nplant bragflower 0\nwait 1d");
    world.keepMitesAway();
    world.enter();
    world.tapPot();
    world.picture("summary_1_rolling");
    EXPECT_FALSE(world.isShown("yieldText"));
    int counted = 0;
    for (int step = 0; step < 15; ++step) {
        world.pass(0.1);
        const int shown = std::stoi(world.text(world.isShown("yieldText") ? "yieldText" : "randomYieldText"));
        EXPECT_GE(shown, counted);
        counted = shown;
    }
    world.picture("summary_2_adding");
    EXPECT_EQ(world.text("yieldText"), concat({world.plot()->yieldBonus()}));
    world.tap({400, 640});
    world.picture("summary_3_final");
    EXPECT_EQ(world.text("yieldText"), concat({world.plot()->finalYield()}));
    world.tap("confirmButton");
    EXPECT_EQ(world.tool(), TOOL_HARVEST);
}

TEST(HarvestPlantDialog, saysNothingOfMasteryForAPlantWithoutIt)
{
    RoomWorld world("level 12\nplant disco_fern 0\nwait 1d");
    world.keepMitesAway();
    world.player()->getPlotInfo(FloorIndex(0), 0)->setMysterySeedRevealed(true);
    world.enter();
    world.tapPot();
    world.tap({400, 640});
    world.picture("summary_rare");
    EXPECT_FALSE(world.isShown("masteryStarContainer") || world.isShown("goalText"));
    world.tap("confirmButton");
    world.tapPot();
    world.picture("plant_info_rare");
    EXPECT_FALSE(world.isShown("mastery"));
}

TEST(HarvestPlantDialog, foretellsTheMasteryThatTheLastBudBooks)
{
    RoomWorld world("level 8\nplant giggle_mint 0");
    world.keepMitesAway();
    const Ref<PlotInfo> plot = world.player()->getPlotInfo(FloorIndex(0), 0);
    const int needed = plot->plantData()->getMasteryTargetThresholdForLevelup(0);
    for (int harvest = 1; harvest < needed; ++harvest)
        world.player()->addPlantMastery("giggle_mint", 99);
    plot->setCurrentYield(plot->targetYield());
    world.enter();

    world.tapPot();
    EXPECT_EQ(world.text("yieldText"), concat({plot->finalYield()})) << "a plant that is known well needs no show";
    world.picture("summary_4_star");
    world.pass(2);
    world.picture("summary_5_level_up");
    EXPECT_EQ(world.text("yieldText"), concat({plot->finalYield()}));
    EXPECT_EQ(world.text("masteryLevelText"), "1");
    EXPECT_EQ(world.player()->getMasteryLevelForPlant("giggle_mint"), 0);

    world.pressBack();
    ASSERT_EQ(world.tool(), TOOL_HARVEST);
    world.grabTool();
    world.sweep();
    EXPECT_EQ(world.player()->getMasteryLevelForPlant("giggle_mint"), 1);
}
