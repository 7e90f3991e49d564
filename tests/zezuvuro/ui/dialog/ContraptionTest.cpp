#include "tests/support/Ear.h"
#include "tests/support/MapWorld.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/messages/OneTimeTriggerManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/rewards/ItemObject.h"
#include "zezuvuro/event/announceInput.h"
#include "zezuvuro/rules/Staffing.h"
#include "zezuvuro/ui/dialog/contraption/PastureContraptionDialog.h"
#include "zezuvuro/ui/dialog/contraption/ProductPanel.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedBuyDialog.h"
#include "zezuvuro/ui/dialog/supplyDialogs/SupplyDialogs.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/BuildingTile.h"
#include "zezuvuro/ui/widget/SpeechBubble.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

int experienceOfFlour(const ContraptionInfo& mill)
{
    return mill.data()->getXpBonusForProductSlot(0);
}

struct Farm : MapWorld {
    explicit Farm(std::string script = "") : MapWorld(std::move(script)) { waitForReveals(); }

    /// Buildings take no taps while a new level is being revealed.
    void waitForReveals()
    {
        const auto isRevealing = [](const Ref<ZeIsometricTile>& tile) {
            const auto building = as<BuildingTile>(tile);
            return building && (building->pendingUpgrade() || building->upgradeSequenceRunning());
        };
        waitUntil([&] { return std::ranges::none_of(grid()->tiles(), isRevealing); });
    }

    Ref<ContraptionInfo> mill() const { return player()->getContraption("mill"); }

    /// Without the greeting of the first visit.
    void enter(std::string_view building)
    {
        OneTimeTriggerManager::instance()->reset();
        tapTile(tile(building));
        waitFor<ContraptionDialog>();
    }

    Ref<WorkerInfo> addSlacker(std::string_view key, int column)
    {
        const Ref<WorkerInfo> worker = player()->addWorkerInfoByKey(key);
        worker->setAsSlacker();
        map()->placeSlacker(worker, "test", nullptr, QueuedMapItemEventData::Cell{-17, column});
        return worker;
    }

    /// The keys of the mill's workers by slot, and then those of the slackers.
    std::string staff() const
    {
        std::string keys;
        for (int slot = 0; slot < mill()->level(); ++slot) {
            const Ref<WorkerInfo> worker = mill()->getWorkerInProductSlot(SlotId{slot});
            keys += (worker ? worker->data()->key() : "-") + " ";
        }
        keys += "|";
        for (const Ref<WorkerInfo>& worker : player()->getSlackers())
            keys += " " + worker->data()->key();
        return keys;
    }
};

} // namespace

TEST(ContraptionTile, aNewMillIsBuiltGreetsRunsAndPaysGoodsAndExperienceOnce)
{
    Farm world("level 3\ngive currency coins 60\ngive stash wheatever 4");
    world.tapTile(world.tile("mill"));
    world.waitFor<UpgradeDialog>();
    world.tap("upgradeDialog/confirmButton");
    world.skip(21);
    world.restart();
    world.waitForReveals();

    world.tapTile(world.tile("mill"));
    world.waitFor<ContraptionDialog>();
    EXPECT_TRUE(world.showsText("This is Millie"));
    world.pressBack();
    world.picture("production_mill");
    world.tap("completeButton");
    EXPECT_FALSE(world.shown<ContraptionDialog>());
    EXPECT_TRUE(world.mill()->isRunning());
    EXPECT_FALSE(world.find<SpriteBase>("mill/works")->paused());
    world.pass(2);
    world.picture("production_mill_working");

    world.tapTile(world.tile("mill"));
    world.waitFor<SpeedBuyDialog>();
    world.pressBack();
    world.skip(45);
    EXPECT_TRUE(world.find<SpriteBase>("mill/works")->paused());
    world.picture("production_mill_ready");

    // The flight is cut short by a visit.
    const int bonus = world.mill()->getWorkerInProductSlot(SlotId{0})->bonusValue();
    const double expected = world.player()->experience() + experienceOfFlour(*world.mill()) + bonus;
    world.hand().tap(world.lookAt(world.tile("mill")));
    world.pass(0.2);
    EXPECT_EQ(ItemObject("flour").getOwnedQuantity(), 3);
    world.visit();
    world.pass(3);
    world.goHome();
    world.restart();
    EXPECT_EQ(world.player()->experience(), expected);
    EXPECT_EQ(ItemObject("flour").getOwnedQuantity(), 3);
    EXPECT_FALSE(world.isShown("productReward"));
}

TEST(ContraptionTile, isHeardWhenItBeginsAndWhenItsGoodsAreReady)
{
    Farm world("level 5\nbuild mill\ngive stash wheatever 4");
    Ear ear({"mill", "mill_ready", "bakery", "pasture", "production", "munch", "goods_ready"});
    world.mill()->startProduction(SlotId{0});
    world.pass(2);
    EXPECT_EQ(ear.heard(), "mill ");
    world.skip(45);
    world.pass(2);
    EXPECT_EQ(ear.heard(), "mill_ready ");

    for (const auto& [source, fed, sound] :
        {std::tuple{"inputContraption", "pasture", "pasture "}, {"inputContraption", "bakery", "bakery "},
            {"inputGizmo", "nail_printer", "production "}, {"inputWorker", "14", "munch "}}) {
        announceInput(source, fed, "milk", 1);
        announceInput(source, fed, "flour", 2);
        world.pass(2);
        EXPECT_EQ(ear.heard(), sound);
    }
}

TEST(ContraptionTile, aKillDuringTheFlightCostsNothing)
{
    Farm world("level 5\nbuild mill\ngive stash wheatever 4\nstart mill 0\nwait 1m");
    const int experience = experienceOfFlour(*world.mill()) + calculateBonusValue(*world.mill());
    world.hand().tap(world.lookAt(world.tile("mill")));
    world.pass(0.2);
    ASSERT_TRUE(world.mill()->isIdle());
    SaveManager::instance()->save(true);
    world.pass(0.1);
    world.kill();
    EXPECT_EQ(ItemObject("flour").getOwnedQuantity(), 3);
    ASSERT_EQ(world.player()->giftItems().size(), 1U);
    EXPECT_EQ(world.player()->giftItems()[0]->quantity(), experience)
        << "Of " << world.player()->giftItems()[0]->item();
}

TEST(ContraptionTile, explainsItsLockAndAsksForAResupply)
{
    Farm world("level 3\nbuild mill");
    world.tapTile(world.tile("bakery"));
    EXPECT_TRUE(world.showsText("Unlocks at level 4"));
    const double tailEnd = world.grid()->speechBubble()->getBounds(world.stage()).bottom();
    EXPECT_NEAR(tailEnd, world.find("bakery/lockBadge")->getBounds(world.stage()).y, 24)
        << "The bubble points at the building site, and not at the house behind it.";

    world.mill()->forceMaintenanceState();
    EXPECT_TRUE(world.isShown("mill/resupplyBubble"));
    world.mill()->upgrade();
    world.tapTile(world.tile("mill"));
    world.waitFor<ContraptionSupplyDialog>();
    EXPECT_TRUE(world.text("supplyMeter").starts_with("0/")) << "What was due stays due.";
    world.tap("maintenanceButton");
    EXPECT_TRUE(world.isShown("maintenanceTimer"));
    world.skip(61);
    EXPECT_FALSE(world.isShown("maintenanceTimer"));
}

TEST(ContraptionDialog, noRecipeHasMoreInputsThanItShows)
{
    Farm world;
    for (const char* key : {"mill", "bakery", "dairy", "pasture"})
        for (int slot = 0; const auto level = ContraptionData::getContraptionDataById(key)->getProductSlot(slot);
            ++slot)
            EXPECT_LE(std::ssize(level->product->inputs), ProductPanel::MAX_INPUTS) << key << " " << slot;
}

TEST(ContraptionDialog, explainsDisabledProductsAndBuysWhatIsMissing)
{
    Farm world("level 14\nbuild bakery\nbuild bakery\nhire 2 bakery 1\ngive currency zizazuvi 90\ngive stash flour 2");
    world.enter("bakery");
    world.tap("productButton2");
    EXPECT_TRUE(world.showsText("Needs 3 workers"));
    world.tap("productButton1");
    world.tap("productArrowRight");
    world.tap("productButton2");
    EXPECT_TRUE(world.showsText("Opens at level 19"));
    world.picture("production_bakery");

    const double before = world.player()->zizazuvi();
    const double price = ItemData::getItemData("butter")->potbuckPurchaseValue
        + std::ceil(4 * ItemData::getItemData("giggle_mint")->potbuckPurchaseValue);
    world.tap("instantCompleteButton");
    world.waitFor<SpeedBuyDialog>();
    world.tap("speedBuyButton");
    EXPECT_EQ(world.player()->zizazuvi(), before - price);
    EXPECT_EQ(world.player()->getContraption("bakery")->activeSlotId(), SlotId{1});
    EXPECT_EQ(ItemObject("flour").getOwnedQuantity(), 0);
}

TEST(ContraptionDialog, doesNotStartOverARunningProduct)
{
    Farm world("level 7\nbuild dairy\ngive stash milk 6\nstart dairy 0");
    world.open<ContraptionDialog>(ContraptionDialog::Request{world.player()->getContraption("dairy")});
    world.tap("completeButton");
    world.picture("production_dairy");
    EXPECT_TRUE(world.showsText("busy"));
    EXPECT_EQ(ItemObject("milk").getOwnedQuantity(), 3);
}

TEST(ContraptionDialog, workersAreDraggedInSwappedAndMoved)
{
    Farm world("level 12\nbuild mill\nbuild mill");
    world.enter("mill");
    world.tap("workerSlot0/button");
    world.tap("swapButton");
    EXPECT_TRUE(world.showsText("beds in the barn"));
    world.picture("production_nobody_to_swap");
    world.tap("workerSlot1/button");
    EXPECT_TRUE(world.isShown("busStopButton"));
    EXPECT_TRUE(world.showsText("beds in the barn")) << "Somebody may nap there.";
    world.picture("production_no_workers");

    world.addSlacker("1", 44);
    world.addSlacker("9", 46);
    world.tap("workerSlot1/button");
    if (world.text("workerName") != "Gary Grist")
        world.tap("workerArrowLeft");
    world.picture("production_carousel");
    world.drag("incomingWorkerSlot/button", "workerSlot0/button");
    EXPECT_EQ(world.staff(), "1 - | 9 157");
    EXPECT_EQ(world.text("workerName"), "Old Millie");
    world.drag("incomingWorkerSlot/button", "workerSlot1/button");
    EXPECT_EQ(world.staff(), "1 157 | 9");

    world.tap("workerSlot0/button");
    world.drag("workerSlot0/button", "workerSlot1/button");
    world.picture("production_management");
    world.restart();
    EXPECT_EQ(world.staff(), "157 1 | 9");

    world.enter("mill");
    world.tap("workerSlot0/button");
    world.tap("managementFooter/bootButton");
    world.tap("bootWorkerConfirmationDialog/confirmButton");
    EXPECT_EQ(world.staff(), "- 1 | 9");
}

TEST(ContraptionDialog, aWorkerDroppedOnTheNextPlaceWaitsOnlyForAnUpgradeThatWasBoughtForThem)
{
    Farm world("level 18\nbuild mill\ngive currency zizazuvi 900");
    const auto upgradeInstantly = [&] {
        world.waitFor<UpgradeDialog>();
        world.tap("instantUpgradeButton");
        world.tap("btnYes");
        world.restart();
    };
    world.enter("mill");
    world.tap("workerSlot0/button");
    world.drag("workerSlot0/button", "workerSlot1/button");
    world.waitFor<UpgradeDialog>();
    world.pressBack();
    world.tap("workerSlot1/button");
    upgradeInstantly();
    EXPECT_EQ(world.staff(), "157 - |");

    const auto dropOnNextPlace = [&](const char* worker, const char* place) {
        world.waitForReveals();
        world.enter("mill");
        world.tap("workerSlot0/button");
        world.drag(worker, place);
        upgradeInstantly();
    };
    dropOnNextPlace("workerSlot0/button", "workerSlot2/button");
    EXPECT_EQ(world.staff(), "- - 157 |");

    world.addSlacker("1", 44);
    dropOnNextPlace("incomingWorkerSlot/button", "workerSlot3/button");
    ASSERT_EQ(world.staff(), "- - 157 1 |");
    EXPECT_FALSE(world.map()->getSlackerTileInfo(*world.mill()->getWorkerInProductSlot(SlotId{3})));
}

TEST(ContraptionDialog, aWorkerSentToSlackIsInTheSlotOrOnTheMapAfterEveryEnding)
{
    Farm world("level 12\nbuild mill");
    const auto sendOut = [&] {
        world.tap("workerSlot0/button");
        world.tap("slackerButton");
        world.waitUntil([&] { return world.moveMode()->isActive(); });
        world.pass(1);
    };
    world.enter("mill");
    sendOut();
    SaveManager::instance()->save(true);
    world.pass(0.1);
    world.kill();
    EXPECT_EQ(world.staff(), "157 |");

    world.enter("mill");
    sendOut();
    world.tap(Hud::current()->moveModeCancelButton());
    world.waitFor<ContraptionDialog>();
    EXPECT_EQ(world.staff(), "157 |");

    sendOut();
    CoreEngine::requestRestart();
    world.waitUntil([] { return CoreEngine::isRestarting(); });
    world.waitUntil([] { return !CoreEngine::startupInProgress(); });
    EXPECT_FALSE(world.shown<ContraptionDialog>()) << "It would move the workers of the farm before.";
    EXPECT_EQ(world.staff(), "157 |");

    world.enter("mill");
    sendOut();
    world.tap(Hud::current()->moveModeConfirmButton());
    EXPECT_FALSE(world.shown<ContraptionDialog>());
    world.restart();
    EXPECT_EQ(world.staff(), "- | 157");
}

TEST(PastureContraptionDialog, holdsTheMapOnThePastureAndGivesItBack)
{
    Farm world("level 13\nbuild pasture\nbuild pasture\nhire 4 pasture 1\ngive stash clumsy_clover 4");
    world.enter("pasture");
    EXPECT_GT(world.scroller()->zoom(), 2);
    EXPECT_FALSE(world.scroller()->scrollingEnabled());
    EXPECT_TRUE(world.isShown("pasture/house"));
    EXPECT_FALSE(world.isShown("pasture/workerSpots"));
    world.picture("production_pasture");

    const Point place = world.pointOf("workerSlot0/button");
    world.tap("workerSlot0/button");
    world.tap("slackerButton");
    world.waitUntil([&] { return world.moveMode()->isActive(); });
    world.tap(Hud::current()->moveModeCancelButton());
    world.waitFor<ContraptionDialog>();
    world.pass(1);
    EXPECT_EQ(world.pointOf("workerSlot0/button"), place);

    world.pressBack();
    world.tap("completeButton");
    EXPECT_EQ(world.scroller()->zoom(), 1);
    EXPECT_TRUE(world.scroller()->scrollingEnabled());
    EXPECT_EQ(world.find<SpriteBase>("pasture/workerSpots/1")->numChildren(), 1);
    world.lookAt(world.tile("pasture"));
    world.picture("production_pasture_working");
}

TEST(ContraptionTile, theTopLevelsAreDecorated)
{
    std::string farm = "level 20";
    for (const char* key : {"mill", "bakery", "dairy", "pasture"})
        for (int level = 0; level < 3; ++level)
            farm += concat({"\nbuild ", key});
    Farm world(farm + "\nbuild mill\ngive stash milk 3\nstart dairy 0");
    EXPECT_TRUE(world.isShown("mill/level4"));
    EXPECT_TRUE(world.isShown("bakery/level3"));
    EXPECT_FALSE(world.isShown("bakery/level4"));
    world.lookAt(world.tile("pasture"));
    world.picture("production_top_levels");
}
