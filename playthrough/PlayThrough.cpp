#include "tests/support/farmer/Farmer.h"

#include "zezuvuro/data/serialization/jobs/JobList.h"
#include <gtest/gtest.h>

#include <iostream>

using namespace zezuvuro;

TEST(PlayThrough, reachesTheLastLevel)
{
    RoomWorld world(ScreenWorld::Options{.hasTutorials = true});
    Farmer farmer(world);
    const double start = world.backend->nowMillis;
    const int last = std::getenv("LEVEL") ? std::atoi(std::getenv("LEVEL")) : 3;
    int level = 1;
    farmer.afterStep = [&](std::string_view done) {
        if (!done.empty())
            std::cout << int((world.backend->nowMillis - start) / 1000) << " s: " << done << ", "
                      << world.player()->coins() << " coins, " << world.player()->experience() << " xp";
        if (!done.empty()) {
            std::cout << " |";
            for (const auto& job : world.player()->jobList()->list()) {
                for (const auto& r : job->requirements)
                    std::cout << " " << r.item << "*" << r.quantity;
                std::cout << (job->isTrashed() ? "(trashed)," : ",");
            }
            std::cout << " lacking";
            for (const auto& [item, n] : lackingGoods())
                std::cout << " " << item << "*" << n;
            std::cout << "\n";
        }
        if (world.player()->level() != level)
            std::cout << "LEVEL " << (level = world.player()->level()) << std::endl;
    };
    farmer.playUntil([&] { return world.player()->level() >= last; });
}
