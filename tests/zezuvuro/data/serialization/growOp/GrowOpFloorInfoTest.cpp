#include "zezuvuro/data/serialization/growOp/GrowOpFloorInfo.h"
#include "base/Json.h"
#include "tests/support/SmallWorld.h"

#include <gmock/gmock.h>

using namespace zezuvuro;
using testing::ElementsAre;

namespace {

constexpr FloorNumber first(1), second(2);

struct GrowOpFloorInfoTest : testing::Test {
    static std::vector<std::string_view> places(const GrowOpFloorInfo& floor, int count)
    {
        std::vector<std::string_view> states;
        for (int i = 0; i < count; ++i)
            states.push_back(floor.getUnlockState(i));
        return states;
    }

    SmallWorld world;
    PlayerInfo& player = *world.player;
    Ref<GrowOpFloorInfo> floor = player.getGrowOpFloor(first);
};

} // namespace

TEST_F(GrowOpFloorInfoTest, theGeneratorDecidesWhatCanBeBought)
{
    EXPECT_THAT(places(*floor, 3), ElementsAre("READY", "FIRST_NEEDS_UNLOCK", "NEEDS_GENERATOR_UPGRADE"));
    player.setLevel(2);
    world.forget();
    floor->upgradeGenerator();
    ASSERT_EQ(world.updates.size(), 1U);
    EXPECT_TRUE(world.updates[0]->generatorLevelChanged);
    EXPECT_THAT(places(*floor, 5),
        ElementsAre("READY", "FIRST_NEEDS_UNLOCK", "NEEDS_UNLOCK", "NEEDS_UNLOCK", "NEEDS_GENERATOR_UPGRADE"));
}

TEST_F(GrowOpFloorInfoTest, aGeneratorWhoseLevelWasWithdrawnWorksLikeTheOneBelow)
{
    RestoreContext context;
    floor->deserialize(parseJson(R"({"generatorLevel": 9, "plotList": [{}, {}, {}, {}]})"), context);
    EXPECT_THAT(places(*floor, 6), ElementsAre("READY", "READY", "READY", "READY", "READY", "NEEDS_GENERATOR_UPGRADE"))
        << "All plots stay usable.";
    EXPECT_EQ(floor->generatorLevel(), 9);
}

TEST_F(GrowOpFloorInfoTest, theLastPlotOfAFloorOpensTheNextOne)
{
    world.define(R"({"tweakables": {"maxGrowOpFloors": 2}})");
    floor->addPlot(first);
    floor->addPlot(first);
    EXPECT_FALSE(player.getGrowOpFloor(second));
    EXPECT_EQ(floor->addPlot(first)->plotIndex(), 3);
    Ref<GrowOpFloorInfo> upstairs = player.getGrowOpFloor(second);
    ASSERT_TRUE(upstairs);
    EXPECT_THAT(places(*upstairs, 3), ElementsAre("FIRST_NEEDS_UNLOCK", "NEEDS_UNLOCK", "NEEDS_GENERATOR_UPGRADE"));

    upstairs->addPlot(second);
    upstairs->addPlot(second);
    EXPECT_EQ(player.growOpFloors().size(), 2U);
}

TEST_F(GrowOpFloorInfoTest, aLevelBeyondThePlayersReachIsReportedAndStays)
{
    floor->upgradeGenerator();
    EXPECT_EQ(floor->generatorLevel(), 2);
    ASSERT_EQ(world.sent("error").size(), 1U);
    EXPECT_EQ(world.sent("error")[0]["reason"],
        Value("Warning: Generator level [2] is beyond max [1] for current player level [1]."));
}

TEST_F(GrowOpFloorInfoTest, aSavedFloorComesBackWithItsPlots)
{
    floor->addPlot(first)->setPlant("mint");
    const Value saved = floor->serialize();
    RestoreContext context;
    auto loaded = make<GrowOpFloorInfo>(player, FloorIndex(0));
    loaded->deserialize(saved, context);
    EXPECT_EQ(toJson(loaded->serialize()), toJson(saved));
    EXPECT_EQ(loaded->plotList().at(1)->plotIndex(), 1);
    loaded->dispose();
}
