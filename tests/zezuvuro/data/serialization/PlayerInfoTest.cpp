#include "tests/support/SmallWorld.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

TEST(PlayerInfo, aVisitedFarmLeavesNothingBehind)
{
    SmallWorld world;
    world.tick();
    ObjectWatch watch;
    for (int visit = 0; visit < 3; ++visit) {
        auto visited = make<PlayerInfo>();
        visited->addGrowOpFloor();
        EXPECT_FALSE(visited->isOwn());
        CoreEngine::setVisitingFriendInfo(visited);
        EXPECT_EQ(CoreEngine::currentFarmPlayerInfo(), visited);
        visited->emeraldPotCountdown()->setCountdownInSeconds(1000);
        visited->getPlotInfo(FloorIndex(0), 0)->growCountdown()->setCountdownInSeconds(1000);
        visited->dispose();
        CoreEngine::setVisitingFriendInfo(nullptr);
    }
    world.tick();
    EXPECT_EQ(watch.report(), "");
    EXPECT_EQ(CoreEngine::currentFarmPlayerInfo(), world.player);
}
