#include "tests/support/RoomWorld.h"
#include "zezuvuro/ui/dialog/GenericDialog.h"
#include "zezuvuro/ui/screen/jobsScreen/JobsScreen.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

/// Makes the README's pictures: PICTURES=docs/pictures ./test Postcards
TEST(Postcards, showAFarmThatTheBotHasPlayed)
{
    RoomWorld world(ScreenWorld::Options{.playedFarm = "level15", .width = 480, .height = 768});
    world.lookAt(world.tile("bakery"));
    world.pass(1);
    world.picture("farm");
    ASSERT_TRUE(world.open<JobsScreen>());
    world.picture("orders");
    world.pressBack();
    world.skip(20 * 60); // Plants have ripened.
    world.pass(2);
    if (world.shown<GenericDialog>()) // What the builder was at is ready.
        world.pressBack();
    world.enter();
    world.goTo(4);
    world.pass(2);
    world.picture("room");
}
