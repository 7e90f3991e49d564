#include "zezuvuro/data/static/TweakableData.h"
#include "corvex/Corvex.h"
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
    EXPECT_FALSE(TweakableData::getTweakableAsBoolean("tutorialActive"));
    EXPECT_EQ(TweakableData::getTweakableAsString("ratingsUrl"), "");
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

TEST_F(TweakableDataTest, otherGamesAreAdvertisedWhereTheSettingsAreComplete)
{
    Corvex::platformProperties().platformName = "android";
    for (auto [name, value] :
        std::map<std::string, Value>{{"Enabled", true}, {"NewPlayerMaxLevel", 3}, {"NewPlayerPreserveCooldown", false},
            {"NewPlayerButtonIcon", "new.png"}, {"DialogNewPlayerImageFolder", "n/"},
            {"NewPlayerButtonTextColour", "FF0000"}, {"NewPlayerCooldownTime", 60}, {"PreserveCooldown", true},
            {"ButtonIcon", "old.png"}, {"DialogImageFolder", "o/"}, {"ButtonTextColour", "00FF00"},
            {"CooldownTime", 90}, {"DownloadURL", "https://example.org"}}) {
        EXPECT_FALSE(TweakableData::getCrossPromoButtonSettings().active) << "before " << name;
        StaticDataManager::instance()->addParsedStaticData(make<TweakableData>("crossPromotionAndroid" + name, value));
    }
    CrossPromoButtonData forNewPlayers = TweakableData::getCrossPromoButtonSettings();
    EXPECT_TRUE(forNewPlayers.active);
    EXPECT_EQ(forNewPlayers.buttonImage, "n/new.png");
    EXPECT_EQ(forNewPlayers.buttonTextColor, 0xFF0000u);
    EXPECT_EQ(forNewPlayers.calloutCooldownDL, 60);

    player->playerLevel = 4;
    EXPECT_EQ(TweakableData::getCrossPromoButtonSettings().buttonImage, "o/old.png");
    EXPECT_EQ(TweakableData::getCrossPromoDialogSettings().titleText, "CROSS_PROMOTION_ANDROID_DIALOG_TITLE");
}
