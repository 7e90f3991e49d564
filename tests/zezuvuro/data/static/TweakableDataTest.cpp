#include "zezuvuro/data/static/TweakableData.h"
#include "tests/zezuvuro/data/static/DefinitionsFixture.h"

using namespace zezuvuro;

using TweakableDataTest = DefinitionsTest;

TEST_F(TweakableDataTest, haveDefaultsThatSomeLoseOnceSettingsAreLoaded)
{
    EXPECT_EQ(TweakableData::getCoinsPerPotbuck(), 100);
    EXPECT_EQ(TweakableData::getMaxGrowOpFloors(), 2);

    add<TweakableData>("secondsPerSaveCheck", "9.7");
    EXPECT_EQ(TweakableData::getSecondsPerSaveCheck(), 9);
    EXPECT_EQ(TweakableData::getCoinsPerPotbuck(), 100);
    EXPECT_EQ(TweakableData::getMaxGrowOpFloors(), 0);
    EXPECT_EQ(TweakableData::getTweakableAsInt("startingCoins"), 0);
    EXPECT_THROW(TweakableData::getTweakableAsBoolean("tutorialActive"), Error);
}

TEST_F(TweakableDataTest, overridesHoldOverTheSettingsAndCanSwitchOff)
{
    add<TweakableData>("hotJobsActive", R"("false")");
    EXPECT_TRUE(TweakableData::getHotJobsActive()) << "Any text of the settings but an empty one is true.";

    TweakableDataOverrides::instance()->setOverrides(parseJson(R"({"hotJobsActive": "false", "hotJobsMax": "7"})"));
    EXPECT_FALSE(TweakableData::getHotJobsActive());
    EXPECT_EQ(TweakableData::getHotJobsMaxItems(), 7);
}

TEST_F(TweakableDataTest, readListsFromTexts)
{
    EXPECT_EQ(TweakableData::getDeruvaDazeRefreshCost(), std::vector<int>{0});
    EXPECT_FALSE(TweakableData::getRedorovReservedNames());
    add<TweakableData>("deruvaDazeRefreshCost", R"("0,5,10")");
    add<TweakableData>("redorovReservedNames", R"("a, b")");
    EXPECT_EQ(TweakableData::getDeruvaDazeRefreshCost(), (std::vector<int>{0, 5, 10}));
    EXPECT_EQ(TweakableData::getRedorovReservedNames(), (std::vector<std::string>{"a", " b"}));
}
