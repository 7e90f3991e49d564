/*
 * Exercises a mill, a building that turns stash items into products, through production,
 * collecting, resupply, staffing and saving. The fixture adds the mill to a small world's player,
 * and tests upgrade it before use. World time is moved by hand, and the results are read from the
 * mill, the stash, the heard events or the messages sent. Saving is tested by serializing, editing
 * the record where needed and deserializing it. SlotId counts from 0 and SlotPosition from 1,
 * while the saved productSlots list has one entry ahead of the slots: SlotId{0} is stored at index
 * 1.
 */
#include "tests/support/SmallWorld.h"
#include "zezuvuro/core/messages/OneTimeTriggerManager.h"

#include <gmock/gmock.h>

using namespace zezuvuro;

namespace {

struct ContraptionInfoTest : testing::Test {
    // Must stay ahead of player and mill: members are initialized in declaration order, and both
    // of those are taken from the world.
    SmallWorld world;
    PlayerInfo& player = *world.player;
    Ref<ContraptionInfo> mill = player.addNewContraption("mill");
    std::vector<std::string> heard;

    ContraptionInfoTest()
    {
        // What gets recorded is the text an event type carries, which need not match the
        // constant's name. The resupply test hears EVENT_MAINTENANCE_COOLDOWN_ENDED although no
        // constant of that name is listed here.
        for (std::string_view event : {ContraptionInfo::EVENT_PRODUCTION_ENDED, ContraptionInfo::EVENT_COLLECTED,
                 ContraptionInfo::EVENT_MAINTENANCE_STARTED, ContraptionInfo::EVENT_MAINTENANCE_ENDED})
            mill->listen(event, unowned([this](Event& heardEvent) { heard.emplace_back(heardEvent.type().text()); }));
    }
    // Runs one full cycle of the first slot. The 3 mint are exactly what one start uses up and 120
    // seconds is its full duration, so no mint or running time is left over for the next call.
    void makeFlour()
    {
        player.addBudToStash("mint", 3);
        mill->startProduction(SlotId{0});
        world.pass(120);
        mill->collect();
    }
    // Loads into a new object and leaves the player's own mill as it was. A test that wants to go
    // on with the loaded one has to assign it to mill.
    Ref<ContraptionInfo> reload(const Value& saved)
    {
        RestoreContext context;
        auto restored = make<ContraptionInfo>("mill", 0);
        restored->deserialize(saved, context);
        return restored;
    }
};

} // namespace

TEST_F(ContraptionInfoTest, takesItsInputsAndGivesItsProductBitByBit)
{
    mill->upgrade();
    player.addBudToStash("mint", 3);
    ASSERT_TRUE(mill->hasResourcesToRunProductSlot(SlotId{0}));
    mill->startProduction(SlotId{0});
    EXPECT_EQ(player.getNumOfStashItem("mint"), 0);
    EXPECT_FALSE(mill->hasResourcesToRunProductSlot(SlotId{0}));
    EXPECT_EQ(mill->getTimeLeftInSeconds(), 120);

    // It goes on while the game is closed.
    const Value saved = mill->serialize();
    mill->dispose();
    // The 200 seconds exceed the 120 that were left, yet the reloaded mill still reports running:
    // the end is only noticed at the next tick.
    world.pass(200);
    mill = reload(saved);
    EXPECT_TRUE(mill->isRunning());
    world.tick();
    EXPECT_TRUE(mill->isCompleted());

    // One of the 2 flour is taken, so the mill stays completed and the interval count stays 0. The
    // count rises and activeSlot goes back to -1 once the last one is gone.
    mill->collect(1);
    EXPECT_TRUE(mill->isCompleted());
    EXPECT_EQ(mill->maintenanceIntervalCount(), 0);
    mill->collect();
    EXPECT_TRUE(mill->isIdle());
    EXPECT_EQ(mill->maintenanceIntervalCount(), 1);
    EXPECT_EQ(player.getNumOfStashItem("flour"), 2);
    EXPECT_EQ(mill->serialize()["activeSlot"], Value(-1));
}

TEST_F(ContraptionInfoTest, needsAResupplyAfterSomeProducts)
{
    mill->upgrade();
    makeFlour();
    EXPECT_TRUE(mill->isIdle());
    // At the first level the second collected product brings the resupply due: the count goes from
    // 0 to 1 after the first, and finishing the 60 seconds of resupply sets it back to 0.
    makeFlour();
    EXPECT_TRUE(mill->hasPendingMaintenance());
    EXPECT_EQ(mill->getMaintenanceInputResources().front().item, "wood");

    mill->startMaintenance();
    EXPECT_TRUE(mill->isInMaintenance());
    world.pass(60);
    EXPECT_TRUE(mill->isIdle());
    EXPECT_EQ(mill->maintenanceIntervalCount(), 0);
    EXPECT_THAT(heard,
        testing::ElementsAre("EVENT_PRODUCTION_ENDED", "EVENT_COLLECTED", "EVENT_PRODUCTION_ENDED", "EVENT_COLLECTED",
            "EVENT_MAINTENANCE_ENDED", "EVENT_MAINTENANCE_COOLDOWN_ENDED"));
}

TEST_F(ContraptionInfoTest, withoutMaterialsAResupplyStartsByItself)
{
    mill->upgrade();
    mill->upgrade(); // Its third product is followed by one that takes nothing.
    makeFlour();
    makeFlour();
    makeFlour();
    EXPECT_TRUE(mill->isInMaintenance());
    // Collecting has already started the resupply, and with nothing to wait for a single tick ends
    // it.
    world.tick();
    EXPECT_TRUE(mill->isIdle());
}

TEST_F(ContraptionInfoTest, inputsOfOneStartCanBePutTogetherAgain)
{
    player.setLevel(3);
    player.addCurrency("coins", 5, {});
    player.addBudToStash("lotus", 1);
    mill->upgrade();
    mill->upgrade();
    mill->startProduction(SlotId{1});
    EXPECT_EQ(player.coins(), 0);
    // The start uses two inputs, 1 lotus and 5 coins, and sends a message for each. Both carry the
    // same hashId, built from all inputs as item_amount pairs, so they can be matched up.
    ASSERT_EQ(world.sent("contraption").size(), 2U);
    for (const Value& event : world.sent("contraption"))
        EXPECT_EQ(event["hashId"], Value("lotus_1:coins_5:"));
}

TEST_F(ContraptionInfoTest, theFirstLevelBringsAWorkerUnlessOneWaits)
{
    mill->upgrade();
    EXPECT_TRUE(mill->hasInitialWorker());
    EXPECT_TRUE(OneTimeTriggerManager::instance()->getTrigger("mill_FIRST_VISIT_POPUP"));
    EXPECT_EQ(world.sent("worker").back()["source"], Value("initial"));

    Ref<WorkerInfo> waiting = player.addWorkerInfoByKey("2");
    // This state makes the worker a candidate for the next first upgrade. The second mill then
    // takes this very object instead of a new worker, and the player's own list lets go of it.
    waiting->setState(WorkerInfo::WS_PENDING_UPGRADE);
    Ref<ContraptionInfo> second = player.addNewContraption("mill");
    EXPECT_EQ(second->id(), 1);
    second->upgrade();
    EXPECT_EQ(second->getWorkerInProductSlot(SlotId{0}), waiting);
    EXPECT_FALSE(player.getWorkerInfo(waiting->id()));
    // The lookup gets the worker's data, not the worker, and answers with the first mill although
    // this worker sits in the second.
    EXPECT_EQ(player.findContraptionForWorker(*waiting->data()), mill);
    mill->upgrade();
    second->removeWorkerFromProductSlot(SlotId{0});
    EXPECT_TRUE(second->isEmpty());
    EXPECT_EQ(mill->getFirstEmptyProductSlot(), SlotPosition{2});
}

TEST_F(ContraptionInfoTest, aRecipeStaysUntilItsProductIsCollected)
{
    mill->upgrade();
    mill->upgrade();
    Ref<ContraptionItemInfo> output = mill->getProductSlotInfo(SlotPosition{2})->output();
    const Value saved = mill->serialize().copy();
    EXPECT_TRUE(saved["productSlots"][1]["output"].isNull());
    EXPECT_FALSE(saved["productSlots"][1].has("inputs"));
    // Loads the same record several times, because one match could be luck if the recipe were
    // picked anew on each load.
    for (int i = 0; i < 5; ++i) {
        Ref<ContraptionProductSlotInfo> slot = reload(saved)->getProductSlotInfo(SlotPosition{2});
        EXPECT_EQ(slot->output()->itemId(), output->itemId());
        EXPECT_EQ(slot->output()->quantity(), output->quantity());
        EXPECT_TRUE(slot->inputs().back()->itemType() == "currency");
    }
}

// A definition that is withdrawn, or one broken record, must not cost the player what else they have.

TEST_F(ContraptionInfoTest, whatCannotBeReadIsSavedBack)
{
    mill->upgrade();
    mill->upgrade();
    mill->setWorkerForProductSlot(SlotId{1}, make<WorkerInfo>("2", 9));
    Value saved = mill->serialize().copy();
    // Values share their contents, so edits made through slots also reach saved. The copy() above
    // keeps them away from the mill's own record.
    const Value slots = saved["productSlots"];
    slots[1]["worker"].set("dataId", "withdrawn");
    slots[1].set("output", "broken");
    saved.set("level", 3); // One more than there is.
    Value(slots).push(slots[2].copy());

    Ref<ContraptionInfo> restored = reload(saved);
    EXPECT_EQ(restored->level(), 3);
    // The worker of slots[2] counts twice, once in place and once in the appended copy. The
    // withdrawn one is not counted, though its record is kept.
    EXPECT_EQ(restored->numWorkers(), 2);
    EXPECT_FALSE(restored->hasWorkerInProductSlot(SlotId{0}));
    EXPECT_EQ(restored->serialize()["productSlots"][1]["worker"]["dataId"], Value("withdrawn"));
    EXPECT_EQ(world.sent("error").size(), 1U);

    // The unreadable record is kept only until its place is filled; from then on the new worker is
    // saved there.
    restored->setWorkerForProductSlot(SlotId{0}, make<WorkerInfo>("1", 10));
    EXPECT_EQ(restored->serialize()["productSlots"][1]["worker"]["dataId"], Value("1"));
}

TEST_F(ContraptionInfoTest, anOldWorkerWithoutAKindGetsOne)
{
    mill->upgrade();
    Value saved = mill->serialize().copy();
    saved["productSlots"][1]["worker"].remove("dataId");
    saved["productSlots"][1]["worker"].remove("hash");
    RestoreContext context;
    // Without its hash the worker record is unsigned, so the context has to permit that.
    context.areUnsignedAllowed = true;
    mill->deserialize(saved, context);
    EXPECT_EQ(mill->getWorkerInProductSlot(SlotId{0})->data()->contraption, "mill");
    // The chosen kind is also written into the record that was passed in, not just into the loaded
    // worker.
    EXPECT_FALSE(saved["productSlots"][1]["worker"]["dataId"].isNothing());
}
