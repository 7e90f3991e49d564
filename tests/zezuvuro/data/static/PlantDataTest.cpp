#include "zezuvuro/data/static/PlantData.h"
#include "tests/zezuvuro/data/static/DefinitionsFixture.h"

using namespace zezuvuro;

TEST_F(DefinitionsTest, plantsImproveWithMasteryUpToTheLastLevel)
{
    Ref<PlantData> plant = add<PlantData>("mint", R"({"mastery": [
        {"growTime": 60, "tendingTarget": 3, "minBaseYield": 2, "maxBaseYield": 4},
        {"growTime": 50, "tendingTarget": 4, "minBaseYield": 3, "maxBaseYield": 5, "targetYield": 4, "targetThreshold": 10},
        {"growTime": 40, "tendingTarget": 5, "minBaseYield": 4, "maxBaseYield": 6, "targetYield": 5, "targetThreshold": 20}]})");

    EXPECT_EQ(plant->getMaxMasteryLevel(), 2);
    EXPECT_EQ(plant->getGrowSeconds(0), 60);
    EXPECT_EQ(plant->getTendingTarget(7), 5);
    EXPECT_EQ(plant->getMasteryTargetThresholdForLevelup(1), 20);
    EXPECT_EQ(plant->getMasteryTargetYieldForLevelup(2), 0);
}
