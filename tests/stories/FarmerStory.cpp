#include "tests/support/farmer/Farmer.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

// ./play-through goes on from here to the last level.
TEST(FarmerStory, aBotPlaysTheFirstLevelsByTouches)
{
    RoomWorld world(ScreenWorld::Options{.hasTutorials = true});
    const double start = world.backend->nowMillis;
    Farmer(world).playUntil([&] { return world.player()->level() >= 4; });
    EXPECT_LE((world.backend->nowMillis - start) / 60000, 20) << "minutes";
}

TEST(FarmerStory, itsFarmsCanBePlayedOn)
{
    for (const char* name : {"level5", "level10", "level15", "level20"}) {
        RoomWorld world(ScreenWorld::Options{.playedFarm = name, .hasTutorials = true});
        const auto farm = [&] { return std::tuple(world.player()->coins(), world.player()->experience()); };
        const auto before = farm();
        Farmer farmer(world);
        for (int steps = 0; steps < 20; ++steps)
            if (farmer.doSomething().empty())
                world.skip(60);
        EXPECT_NE(farm(), before) << name;
    }
}
