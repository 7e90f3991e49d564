#include "tests/support/WorkerWorld.h"
#include "zezuvuro/core/quests/JobChainManager.h"
#include "zezuvuro/data/serialization/worker/DezoInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/BusStopTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/character/JobChainCharacterTile.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

constexpr const char* farm = "level 8\ngive currency zizazuvi 90\nbuild busStop";

} // namespace

TEST(BusStop, theBubbleFollowsTheJob)
{
    WorkerWorld world(farm);
    world.arrive("1");
    world.lookAt(world.tile("busStop"));
    EXPECT_TRUE(world.isShown("worker/exclamationMark"));
    world.picture("bus_stop_stranger");

    world.tap("worker/exclamationMark");
    EXPECT_FALSE(world.isShown("worker/figure")) << "The card shows the worker instead.";
    world.pressBack();
    EXPECT_TRUE(world.isShown("worker/figure"));
    EXPECT_FALSE(world.isShown("worker/exclamationMark"));

    world.giveGoodsFor("1");
    world.pass(0.5);
    EXPECT_TRUE(world.isShown("worker/checkMark"));
    world.picture("bus_stop_ready");

    world.visit();
    EXPECT_FALSE(world.shown<JobChainCharacterTile>());
    world.tapTile(world.tile("busStop"));
    EXPECT_FALSE(world.isShown("speedBuyButton"));
    world.goHome();
    world.lookAt(world.tile("busStop"));
    EXPECT_TRUE(world.isShown("worker/checkMark"));
}

TEST(BusStop, aBusIsSoldOnlyWhileNobodyWaits)
{
    WorkerWorld world(farm);
    world.player()->clearCurrentBusStopWorker();
    world.tapTile(world.tile("busStop"));
    EXPECT_TRUE(world.showsText("19m 59s"));
    world.picture("bus_stop_offer");
    world.tap("speedBuyButton");
    EXPECT_EQ(world.player()->zizazuvi(), 100 - 7);
    EXPECT_TRUE(world.shown<JobChainCharacterTile>());

    // The next one comes by itself while the offer is open.
    world.player()->clearCurrentBusStopWorker();
    world.tapTile(world.tile("busStop"));
    world.skip(1200);
    world.pass(1);
    EXPECT_FALSE(world.isShown("speedBuyButton"));
    EXPECT_TRUE(world.shown<JobChainCharacterTile>());
    EXPECT_EQ(world.player()->zizazuvi(), 93);
}

TEST(BusStop, aScrollToTheEmptyStopCountsDownToTheNextBus)
{
    WorkerWorld world(farm);
    world.player()->clearCurrentBusStopWorker();
    globalEvents()->dispatch(Events::SCROLL_TO_BUS_STOP);
    world.waitUntil([&] { return world.showsText("The next bus"); });
    world.skip(600);
    world.pass(0.5);
    EXPECT_TRUE(world.showsText("9m 5")) << world.describe();
    world.picture("bus_stop_timer");
}

TEST(BusStop, theBusLeavesNothingBehind)
{
    WorkerWorld world(farm);
    const auto busStop = as<BusStopTile>(world.tile("busStop"));
    world.lookAt(busStop);
    Ref<Hold> scene = busStop->playBusAnimation();
    world.pass(1.3);
    EXPECT_TRUE(world.isShown("bus"));
    world.picture("bus_stop_bus");
    world.pass(3.5);
    EXPECT_FALSE(world.isShown("bus"));

    scene = busStop->playBusAnimation();
    world.pass(0.5);
    scene = nullptr;
    EXPECT_FALSE(world.isShown("bus"));
}

TEST(SleepingBag, dezoTakesItsPlaceWhileHeIsOnTheFarm)
{
    WorkerWorld world("level 10");
    world.player()->dezoInfo()->startNewDezoTasks();
    world.pass(1);
    world.lookAt(world.tile("sleepingBag"));
    EXPECT_TRUE(world.shown<DezoCharacterTile>());
    EXPECT_FALSE(world.tile("sleepingBag")->button()->visible());
    world.picture("dezo_on_the_map");

    world.tap("worker/exclamationMark");
    world.picture("card_dezo");
    world.tap("trashButton");
    world.tap("btnYes");
    EXPECT_FALSE(world.shown<DezoCharacterTile>());
    EXPECT_FALSE(JobChainManager::instance()->getActiveJobChain(WorkerData::dezoId));

    // A tap opens the timer, and the next one closes it.
    const Point bag = world.lookAt(world.tile("sleepingBag"));
    for (const bool isOpen : {true, false, true}) {
        world.tap(bag);
        EXPECT_EQ(world.showsText("Colin is back in"), isOpen);
    }
    world.skip(8 * 3600);
    world.pass(1);
    EXPECT_FALSE(world.showsText("Colin is back in"));
    EXPECT_TRUE(world.shown<DezoCharacterTile>());
}
