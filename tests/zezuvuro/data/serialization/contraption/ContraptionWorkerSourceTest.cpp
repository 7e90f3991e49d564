/*
 * Checks a worker source that stands for one slot of a mill: whether the slot is locked or can be
 * built, how a worker is put there, and how two buildings trade workers. Each source refers to the
 * mill and a slot number, so it follows later upgrades and may name a slot that is not built yet.
 */
#include "zezuvuro/data/serialization/contraption/ContraptionWorkerSource.h"
#include "tests/support/SmallWorld.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

struct ContraptionWorkerSourceTest : testing::Test {
    SmallWorld world;
    PlayerInfo& player = *world.player;
    Ref<ContraptionInfo> mill = player.addNewContraption("mill");

    Ref<ContraptionWorkerSource> place(int slot) { return make<ContraptionWorkerSource>(mill, SlotId{slot}); }
};

} // namespace

TEST_F(ContraptionWorkerSourceTest, thePlaceOfTheNextLevelOpensWithThePlayersLevel)
{
    mill->upgrade();
    player.setLevel(2);
    EXPECT_TRUE(place(1)->locked());
    player.setLevel(3);
    EXPECT_FALSE(place(1)->locked());
    // With the mill at level 1, slot 1 belongs to the next level. It opens at player level 3, and
    // once built it stays open even if the player's level drops to 1.
    EXPECT_TRUE(place(1)->upgradeable());
    EXPECT_FALSE(place(0)->upgradeable());

    mill->upgrade();
    player.setLevel(1);
    EXPECT_FALSE(place(1)->locked()) << "it is built";
    EXPECT_TRUE(place(2)->locked()) << "there is no such level";
}

TEST_F(ContraptionWorkerSourceTest, aWorkerWithoutASlotThereTakesTheFirstEmptyOne)
{
    player.setLevel(3);
    mill->upgrade();
    auto worker = make<WorkerInfo>("2", 5);
    // The only built slot is held by the worker that came with the first upgrade, so there is no
    // empty one to fall back on.
    EXPECT_FALSE(place(2)->placeWorker(worker));
    EXPECT_FALSE(place(1)->placeWorker(worker)) << "not built yet";

    int changes = 0;
    Ref<ContraptionWorkerSource> first = place(0);
    first->listen(ContraptionInfo::EVENT_WORKERS_CHANGED, unowned([&] { ++changes; }));
    first->removeWorker();
    EXPECT_TRUE(place(2)->placeWorker(worker));
    EXPECT_EQ(first->worker(), worker);
    // One change comes from the removal and one from the placement. The second is heard by first
    // although the call went through place(2), which put the worker into slot 0.
    EXPECT_EQ(changes, 2);
}

TEST_F(ContraptionWorkerSourceTest, workersChangePlacesBetweenBuildings)
{
    Ref<ContraptionInfo> other = player.addNewContraption("mill");
    mill->upgrade();
    other->upgrade();
    Ref<WorkerInfo> here = mill->getWorkerInProductSlot(SlotId{0}), there = other->getWorkerInProductSlot(SlotId{0});
    other->receiveFromContraptionSource(place(0), SlotId{0});
    EXPECT_EQ(mill->getWorkerInProductSlot(SlotId{0}), there);
    EXPECT_EQ(other->getWorkerInProductSlot(SlotId{0}), here);
}
