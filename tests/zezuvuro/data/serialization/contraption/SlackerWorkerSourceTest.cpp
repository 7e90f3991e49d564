/*
 * Checks how a worker offered to a mill changes hands. The source holds the mill and the offered
 * worker, who starts in the player's own list. Either the offered worker takes an occupied slot
 * and the displaced one becomes the source's worker, or the offered one moves into an empty slot
 * and the source is left without any.
 */
#include "zezuvuro/data/serialization/contraption/SlackerWorkerSource.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

struct SlackerWorkerSourceTest : testing::Test {
    SmallWorld world;
    PlayerInfo& player = *world.player;
    Ref<ContraptionInfo> mill = player.addNewContraption("mill");
    Ref<WorkerInfo> offered = player.addWorkerInfoByKey("2");
    Ref<SlackerWorkerSource> source = make<SlackerWorkerSource>(mill, offered);

    SlackerWorkerSourceTest() { mill->upgrade(); }
    /// The offered one takes the place of the mill's first worker.
    Ref<WorkerInfo> replaceMiller()
    {
        // The miller has to be read before the slot is overwritten; afterwards the slot would
        // return the offered worker.
        Ref<WorkerInfo> miller = mill->getWorkerInProductSlot(SlotId{0});
        mill->setWorkerForProductSlot(SlotId{0}, offered);
        source->replaceSlacker(miller);
        return miller;
    }
};

} // namespace

TEST_F(SlackerWorkerSourceTest, aStoredWorkerIsReplacedInStorage)
{
    player.addWorkerToStorage(numberToText(offered->id()), 1, "map");
    Ref<WorkerInfo> miller = replaceMiller();
    EXPECT_EQ(miller->state(), WorkerInfo::WS_IN_STORAGE);
    EXPECT_EQ(source->worker(), miller);
    // The number in storage stays 1: the miller takes over the stored place of the offered worker,
    // who leaves the player's list.
    EXPECT_EQ(player.getNumWorkersInStorage(), 1);
    EXPECT_EQ(player.getWorkerInfo(miller->id()), miller);
    EXPECT_FALSE(player.getWorkerInfo(offered->id()));
}

TEST_F(SlackerWorkerSourceTest, aWorkerWithAPlaceIsOfferedNoMore)
{
    offered->setAsSlacker();
    EXPECT_THROW(mill->receivePendingWorker(source, SlotId{0}), Error) << "somebody works there";
    mill->removeWorkerFromProductSlot(SlotId{0});

    // Counted after the slot was emptied, so that removal is not included. Receiving the worker
    // changes both the slot and the source but adds just one event.
    const int changes = world.count("EVENT_WORKERS_CHANGED");
    mill->receivePendingWorker(source, SlotId{0});
    EXPECT_EQ(mill->getWorkerInProductSlot(SlotId{0}), offered);
    EXPECT_FALSE(source->worker());
    EXPECT_FALSE(player.getWorkerInfo(offered->id()));
    EXPECT_EQ(world.count("EVENT_WORKERS_CHANGED"), changes + 1);
}
