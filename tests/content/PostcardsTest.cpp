#include "tests/support/ProjectFiles.h"
#include "tests/support/RoomWorld.h"
#include "zezuvuro/ui/screen/jobsScreen/JobsScreen.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

/// Makes the README's pictures: PICTURES=docs/pictures ./test Postcards
TEST(Postcards, showAFarmThatTheBotHasPlayed)
{
    MapWorld world({.playedFarm = "level20", .width = 480, .height = 853});
    world.pass(2);
    world.picture("farm");
}

TEST(Postcards, showOrdersAndRipePlants)
{
    const std::string farm = device::readFile(projectFile("tools/farms/everything.farm"));
    RoomWorld world({.farm = farm + "\nwait 1d", .width = 480, .height = 853});
    ASSERT_TRUE(world.open<JobsScreen>());
    world.picture("orders");
    world.pressBack();
    world.keepMitesAway();
    world.enter();
    world.goTo(6);
    world.pass(2);
    world.picture("room");
}
