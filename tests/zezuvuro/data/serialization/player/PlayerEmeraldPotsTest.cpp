#include "tests/support/SmallWorld.h"

#include <gmock/gmock.h>

using namespace zezuvuro;
using testing::ElementsAre;

namespace {

struct PlayerEmeraldPotsTest : testing::Test {
    /// A first floor with these pots, all in use.
    PlayerEmeraldPotsTest()
    {
        world.define(R"({"Upgrade": {"generator1": {"type": "generator", "level": 1, "floor": 1,
            "typeData": {"plotStart": 1, "plotEnd": 5}}}})");
        Ref<GrowOpFloorInfo> floor = player.getGrowOpFloor(FloorNumber(1));
        for (int i = 1; i < 5; ++i)
            floor->appendPlot();
        floor->plotList()[1]->setPotData(PotData::getPotDataById("gold"));
    }
    std::vector<int> emeraldPots() const
    {
        std::vector<int> pots;
        for (const Ref<PlotInfo>& each : player.getGrowOpFloor(FloorNumber(1))->plotList())
            if (each->emeraldPotActive())
                pots.push_back(each->plotIndex());
        return pots;
    }

    SmallWorld world;
    PlayerInfo& player = *world.player;
    Ref<PlotInfo> plot = player.getPlotInfo(FloorIndex(0), 0);
};

} // namespace

TEST_F(PlayerEmeraldPotsTest, theFirstClayPotsTurnToEmeraldForATime)
{
    world.count(Events::EMERALD_POT_EXPIRED);
    plot->setPlant("mint");
    player.increaseEmeraldPotCountdown();
    EXPECT_THAT(emeraldPots(), ElementsAre(0, 2, 3));
    EXPECT_EQ(plot->growTimeRemainingInSeconds(), 450);
    EXPECT_EQ(plot->getGrowTimeRemainingForDisplay(), 450);
    EXPECT_TRUE(player.isEmeraldPot(1)) << "The pictures do not look at the kind of pot.";
    EXPECT_FALSE(player.isEmeraldPot(3));

    world.pass(600);
    EXPECT_THAT(emeraldPots(), ElementsAre());
    EXPECT_EQ(world.count(Events::EMERALD_POT_EXPIRED), 1);
    EXPECT_EQ(player.getFirstEmeraldPotPlotIndex(), -1);
}

TEST_F(PlayerEmeraldPotsTest, whatIsPlantedMeanwhileGrowsFaster)
{
    player.increaseEmeraldPotCountdown();
    world.pass(300);
    plot->setPlant("mint");
    EXPECT_EQ(plot->growTimeRemainingInSeconds(), 600) << "300 seconds left of the pot stand for 600 of the plant.";
    EXPECT_EQ(plot->waterTimeRemainingInSeconds(), 30);
    EXPECT_EQ(plot->getGrowTimeRemainingForDisplay(), 450);
}

TEST_F(PlayerEmeraldPotsTest, aVideoAddsTimeUpToTheMaximumAndNeverTakesAny)
{
    world.define(R"({"tweakables": {"emeraldPotAdWatchTimeMax": 1000}})");
    player.increaseEmeraldPotCountdown();
    player.increaseEmeraldPotCountdown();
    EXPECT_EQ(player.emeraldPotSecondsLeft(), 1000);
    world.define(R"({"tweakables": {"emeraldPotAdWatchTimeMax": 500}})");
    player.increaseEmeraldPotCountdown();
    EXPECT_EQ(player.emeraldPotSecondsLeft(), 1000);
}

TEST_F(PlayerEmeraldPotsTest, nothingChangesDuringAVisit)
{
    auto friendly = make<PlayerInfo>();
    CoreEngine::setVisitingFriendInfo(friendly);
    player.increaseEmeraldPotCountdown();
    EXPECT_THAT(emeraldPots(), ElementsAre());
    CoreEngine::setVisitingFriendInfo(nullptr);
    friendly->dispose();
}
