#include "tests/support/OrdersWorld.h"
#include "tests/support/WorkerWorld.h"
#include "zezuvuro/core/messages/OneTimeTriggerManager.h"
#include "zezuvuro/ui/dialog/contraption/ContraptionDialog.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"

#include <gtest/gtest.h>

#include <map>

using namespace zezuvuro;

namespace {

struct Farm : WorkerWorld {
    using WorkerWorld::WorkerWorld;

    /// Where each worker is expected, by id.
    std::map<int, std::string> places;

    void expectPlaces(std::string_view when)
    {
        for (const auto& [id, place] : places)
            EXPECT_EQ(placeOf(id), place) << "Worker " << id << ", " << when;
    }

    /// The end of a step. The game has to save by itself what it has changed.
    void checkAndKill(std::string_view step)
    {
        expectPlaces(concat({"after: ", step}));
        pass(12);
        kill();
        expectPlaces(concat({"after a kill after: ", step}));
        pass(4); // The map may reveal a new building.
    }

    void build(std::string_view building, double seconds)
    {
        tapTile(tile(building));
        tap("confirmButton");
        skip(seconds);
        pass(5); // The map shows what is finished.
    }

    void enterMill()
    {
        tapTile(tile("mill"));
        waitFor<ContraptionDialog>();
        if (showsText("This is Millie")) // The greeting of the first visit.
            pressBack();
    }

    Ref<ContraptionInfo> mill() const { return player()->getContraption("mill"); }
};

/// The second tap falls into a long frame, while the tile stands where the button was.
void tapTwiceOver(MapWorld& world, const char* button, std::string_view tile)
{
    const Point place = world.pointOf(button), behind = world.lookAt(world.tile(tile));
    world.scroller()->panel()->setPosition(world.scroller()->panel()->position() + (place - behind));
    world.hand().tap(place);
    world.pass(0.1);
    const Rectangle& viewport = world.hand().display->viewport();
    for (const auto kind : {device::PointerEvent::Kind::down, device::PointerEvent::Kind::up})
        world.device.window->pointer.send({kind, 1, viewport.x + place.x * viewport.width / world.stage()->stageWidth(),
            viewport.y + place.y * viewport.height / world.stage()->stageHeight()});
    world.device.frameMillis = 300;
    world.device.run(300);
    world.device.frameMillis = 1000.0 / 60;
    world.pass(1);
}

} // namespace

TEST(ProductionStory, aStrangerComesWorksSlacksAndLeaves)
{
    Farm world(R"(
        level 7
        give currency coins 3000
        give storage plank 8
        give storage nail 8
        give stash wheatever 4)");

    // The mill is built, and comes with Millie.
    world.build("mill", 20);
    const int millie = world.mill()->getWorkerInProductSlot(SlotId(0))->id();
    world.places[millie] = "mill";
    world.checkAndKill("building the mill");

    // Its last run before it needs a resupply.
    world.mill()->setMaintenanceIntervalCount(world.mill()->maintenanceIntervalTotal() - 1);
    world.enterMill();
    world.tap("completeButton");
    world.restart(60);
    world.tapTile(world.tile("mill"));
    world.pass(3);
    world.checkAndKill("collecting");
    EXPECT_EQ(world.player()->getNumOfStashItem("flour"), 3);
    world.tapTile(world.tile("mill"));
    world.tap("speedBuyButton"); // A small mill needs no materials for it, so it has begun by itself.
    world.checkAndKill("the resupply");
    EXPECT_TRUE(world.mill()->isIdle());

    // A second place in the mill, and a bus stop to fill it.
    world.enterMill();
    world.tap("workerSlot1/button");
    world.tap("confirmButton");
    world.restart(300);
    world.waitUntil([&] { return world.showsText(": ready"); });
    world.pass(1);
    world.tap("btnYes");
    world.pass(4);
    world.build("busStop", 60);
    const int firstVisitor = world.player()->busStopWorkerId();
    world.places[firstVisitor] = "busStop";
    world.checkAndKill("building the bus stop");

    // That one waits in vain, and Gary is next.
    world.skip(4 * 3600);
    world.places[firstVisitor] = "gone";
    const int gary = world.arrive("1")->id();
    world.places[gary] = "busStop";
    world.giveGoodsFor("1");
    world.checkAndKill("Gary's arrival");

    world.tapTile(world.tile("busStop"));
    world.picture("story_1_job");
    world.tap("completeButton");
    world.waitUntil([&] { return world.showsText("Welcome!"); });
    world.picture("story_2_population");
    world.checkAndKill("the job");
    EXPECT_EQ(world.text("sign/population"), "Pop. 2");

    world.tapTile(world.tile("busStop"));
    world.tap("contraptionButton");
    world.waitFor<ContraptionDialog>();
    world.picture("story_3_at_work");
    world.places[gary] = "mill";
    world.checkAndKill("the assignment");

    // The two change places.
    world.enterMill();
    world.tap("workerSlot1/button");
    world.drag("workerSlot1/button", "workerSlot0/button");
    world.checkAndKill("the swap");
    EXPECT_EQ(world.mill()->getWorkerInProductSlot(SlotId(0))->id(), gary);

    // Gary would rather slack. The first time the game ends while he looks for a spot.
    for (const bool findsSpot : {false, true}) {
        world.enterMill();
        world.tap("workerSlot0/button");
        world.tap("slackerButton");
        world.pass(1);
        if (findsSpot) {
            world.tap("moveHud/confirmButton");
            world.places[gary] = "map";
            world.checkAndKill("slacking");
        } else {
            world.pass(12);
            world.kill();
            world.expectPlaces("after a kill between slot and map");
        }
    }

    // He is sent away. The game ends before his letter is read, and its reward waits in the gift box.
    world.tapTile(world.tile("slacker"));
    world.tap("bootButton");
    world.tap("confirmButton");
    world.pass(2);
    world.picture("story_4_bus");
    world.pass(2);
    world.picture("story_5_letter");
    world.places[gary] = "gone";
    const std::size_t gifts = world.player()->giftItems().size();
    world.checkAndKill("the farewell");
    EXPECT_EQ(world.player()->giftItems().size(), gifts + 1);
    EXPECT_EQ(world.player()->population(), 2);
}

TEST(Production, theBackKeyMayCloseTheManagementUnderAFinger)
{
    Farm world("level 7\nbuild mill");
    world.pass(4); // The map reveals the new building.
    for (const char* button : {"bootButton", "slackerButton"}) {
        world.enterMill();
        world.tap("workerSlot0/button");
        world.hand().press(world.pointOf(button));
        world.pressBack();
        world.hand().release();
        world.pass(1);
        EXPECT_TRUE(world.shown<ContraptionDialog>());
        world.pressBack();
    }
}

TEST(Production, aSecondTapOnStartOrDeliverOpensNothingBehindItEvenInALongFrame)
{
    OrdersWorld world("level 7\nbuild dairy\ngive stash milk 6");
    world.pass(5);                              // The building's new level is revealed.
    OneTimeTriggerManager::instance()->reset(); // No greeting.
    world.tapTile(world.tile("dairy"));
    world.waitFor<ContraptionDialog>();
    tapTwiceOver(world, "completeButton", "jobBoard");
    EXPECT_TRUE(world.player()->getContraption("dairy")->isRunning());
    EXPECT_TRUE(ZeScreenManager::isHomeMapBare()) << world.describe();

    world.harvestFor(0);
    world.openBoard();
    tapTwiceOver(world, "doJobButton", "dairy");
    EXPECT_FALSE(world.van()->isParked());
    EXPECT_TRUE(ZeScreenManager::isHomeMapBare()) << world.describe();
}
