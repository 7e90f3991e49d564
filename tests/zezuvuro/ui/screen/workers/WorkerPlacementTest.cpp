#include "zezuvuro/rules/WorkerPlacement.h"
#include "tests/support/WorkerWorld.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/screen/storageScreen/StorageScreen.h"
#include "zezuvuro/ui/screen/workers/WorkerPlacementScreen.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

constexpr const char* farm = "level 10\ngive currency zizazuvi 90\nbuild busStop\n";

} // namespace

TEST(WorkerPlacement, aClosedChoiceTellsWhy)
{
    struct Case {
        const char* worker;
        const char* button;
        const char* reason;
    };
    WorkerWorld world(concat({farm, "build mill\nbuild bakery\nbuild bakery"}));
    world.player()->getContraption("bakery")->forceMaintenanceState();
    for (const Case& refusal : {Case{"3", "contraptionButton", "Build the Dairy first"},
             Case{"1", "contraptionButton", "Let this one nap, then wake them"},
             Case{"2", "contraptionButton", "Tidy up the building"}}) {
        const int id = world.arriveReady(refusal.worker)->id();
        world.tapTile(world.tile("busStop"));
        world.tap(refusal.button);
        EXPECT_TRUE(world.showsText(refusal.reason)) << world.describe();
        world.picture(concat({"placement_refused_", refusal.worker, refusal.button}));
        while (!ZeScreenManager::isHomeMapBare())
            world.pressBack();
        EXPECT_EQ(world.placeOf(id), "busStop");
    }
}

TEST(WorkerPlacement, theUpgradeInTheWayCanBeFinishedAndTheWorkerIsAssignedOnce)
{
    WorkerWorld world(concat({farm, "build mill\ngive currency coins 500\ngive storage plank 3\ngive storage nail 3"}));
    const auto mill = make<UpgradeBuildingIdentifier>("mill");
    world.player()->upgradeInfo()->upgrade(*mill->nextLevelData(), mill);
    const Ref<WorkerInfo> worker = world.arriveReady("9");
    world.tapTile(world.tile("busStop"));
    world.tap("contraptionButton");
    world.tap("speedBuyButton");
    world.picture("placement");
    world.tap("contraptionButton");
    EXPECT_EQ(world.placeOf(worker->id()), "mill");

    WorkerPlacementScreen::open({worker});
    world.pass(1);
    EXPECT_FALSE(world.shown<WorkerPlacementScreen>());
}

TEST(WorkerPlacement, thePlaceOfAnUpgradeThatIsPromisedToSomebodyIsNotOfferedForZizazuvi)
{
    WorkerWorld world(concat({farm, "build mill\ngive currency coins 500\ngive storage plank 3\ngive storage nail 3"}));
    const auto mill = make<UpgradeBuildingIdentifier>("mill");
    world.player()->upgradeInfo()->upgrade(*mill->nextLevelData(), mill);
    world.player()->addWorkerInfoByKey("1")->setState(WorkerInfo::WS_PENDING_UPGRADE);
    const Ref<WorkerInfo> newcomer = world.arriveReady("9");
    world.tapTile(world.tile("busStop"));
    world.tap("contraptionButton");
    EXPECT_TRUE(world.showsText("promised its next place")) << world.describe();
    EXPECT_FALSE(world.isShown("speedBuyButton"));
    world.picture("placement_promised");
    EXPECT_EQ(world.placeOf(newcomer->id()), "busStop");
}

TEST(WorkerPlacement, isWhereTapsEndThatBeganWithTheWorkersLastJob)
{
    for (const double seconds : {0.2, 0.7}) {
        WorkerWorld world(farm);
        world.arrive("5");
        world.giveGoodsFor("5");
        world.tapTile(world.tile("busStop"));
        world.hand().tap(world.pointOf("completeButton"));
        world.waitUntil([&] { return world.showsText("Welcome!"); });
        const Point button = world.pointOf(world.withText("Welcome!"));
        for (int tap = 0; tap < 30; ++tap) {
            world.pass(seconds);
            world.hand().tap(button);
        }
        world.pass(1);
        EXPECT_EQ(topScreen(), world.shown<WorkerPlacementScreen>()) << world.describe();
    }
}

TEST(WorkerPlacement, aStoredWorkerLeavesTheBusStopAndCanBeWoken)
{
    WorkerWorld world(farm);
    const int id = world.arriveReady("5")->id();
    world.tapTile(world.tile("busStop"));
    EXPECT_FALSE(world.isShown("contraptionButton"));
    world.tap("storageButton");
    world.tap("btnYes");
    world.restart();
    EXPECT_EQ(world.placeOf(id), "storage");

    world.open<StorageScreen>();
    world.tap("workersTabButton");
    world.tap("useButton");
    world.tap("storageButton");
    EXPECT_TRUE(world.showsText("Fast asleep already"));
    world.tap("slackerButton");
    world.pass(1);
    world.tap("moveHud/cancelButton");
    EXPECT_TRUE(world.shown<WorkerPlacementScreen>()) << "A cancelled placement comes back.";
    EXPECT_EQ(world.placeOf(id), "storage");
}

TEST(WorkerPlacement, aVisitorWhoIsBeingPlacedOnTheMapMayGoToBedInstead)
{
    WorkerWorld world(farm);
    const int id = world.arriveReady("5")->id();
    world.tapTile(world.tile("busStop"));
    world.tap("slackerButton");
    world.pass(2);
    world.tap("moveHud/storageButton");
    world.tap("btnYes");
    EXPECT_EQ(world.placeOf(id), "storage");
}

TEST(WorkerPlacement, whoComesByBusMayGoStraightToBedAndThatIsAPlace)
{
    WorkerWorld world("level 13\nbuild busStop\nbuild mill");
    int placed = 0;
    globalEvents()->listen(Events::WORKER_ASSIGNED, unowned([&] { ++placed; }));
    for (const char* key : {"1", "14", "20"}) { // A miller without a mill to work in, somebody who is fed, a dreamer.
        const int id = world.arriveReady(key)->id();
        world.tapTile(world.tile("busStop"));
        world.picture(concat({"placement_newcomer_", key}));
        world.tap("storageButton");
        world.tap("btnYes");
        EXPECT_EQ(world.placeOf(id), "storage") << key;
    }
    EXPECT_EQ(placed, 3);

    WorkerPlacementScreen::open({world.addSlacker("20", -14, 55)});
    world.pass(1);
    world.tap("storageButton");
    EXPECT_TRUE(world.showsText("Dreamers never nap")) << "Later on, they do not.";
}

TEST(WorkerPlacement, withAllBedsTakenNobodyIsAskedWhetherToNap)
{
    WorkerWorld world(farm);
    while (world.player()->hasRoomInWorkerStorage())
        storeWorker(world.player()->addWorkerInfoByKey("5"));
    const int id = world.arriveReady("6")->id();
    world.tapTile(world.tile("busStop"));
    world.picture("placement_no_bed");
    world.tap("storageButton");
    EXPECT_TRUE(world.showsText("All Beds Are Taken"));
    EXPECT_EQ(world.placeOf(id), "busStop");
}

TEST(WorkerPlacement, whoSlacksOffWithoutAProductMayNap)
{
    WorkerWorld world(farm);
    const Ref<WorkerInfo> miller = world.addSlacker("1", -14, 55);
    WorkerPlacementScreen::open({miller});
    world.pass(1);
    world.tap("storageButton");
    world.tap("btnYes");
    EXPECT_EQ(world.placeOf(miller->id()), "storage");
}

TEST(WorkerPlacement, aStoredWorkerLeavesTheStorageForABuilding)
{
    WorkerWorld world(concat({farm, "build bakery\nbuild bakery"}));
    const Ref<WorkerInfo> worker = world.player()->addWorkerInfoByKey("2");
    worker->putInStorage();
    world.player()->addWorkerToStorage(numberToText(worker->id()), 1, "test");
    world.open<StorageScreen>();
    world.tap("workersTabButton");
    world.tap("useButton");
    world.tap("contraptionButton");
    EXPECT_EQ(world.placeOf(worker->id()), "bakery");
}

TEST(WorkerPlacement, whoWakesUpInTheBarnCanSwapWithSomebodyInAFullBuilding)
{
    WorkerWorld world(concat({farm, "build mill"}));
    const int id = world.arriveReady("1")->id();
    world.tapTile(world.tile("busStop"));
    world.tap("storageButton");
    world.tap("btnYes");

    world.open<StorageScreen>();
    world.tap("workersTabButton");
    world.tap("useButton");
    world.tap("contraptionButton");
    world.drag("incomingWorkerSlot/button", "workerSlot0/button");
    EXPECT_EQ(world.placeOf(id), "mill");
}

TEST(WorkerPlacement, boughtPopulationMakesRoomForASlacker)
{
    WorkerWorld world(farm);
    world.addSlacker("5", -14, 55);
    world.addSlacker("6", -15, 55);
    world.arriveReady("13");
    world.tapTile(world.tile("busStop"));
    world.tap("slackerButton");
    EXPECT_TRUE(world.showsText("It grows with every wish"));
    world.picture("placement_full");

    world.tap("speedBuyPopulationButton");
    world.tap("speedBuyButton");
    EXPECT_EQ(world.player()->zizazuvi(), 90);
    EXPECT_EQ(world.player()->population(), 5);
    EXPECT_EQ(world.text("slackerCount"), "2/3");
    EXPECT_FALSE(world.isShown("speedBuyPopulationButton"));
}
