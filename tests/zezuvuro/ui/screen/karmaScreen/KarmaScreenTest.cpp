#include "zezuvuro/ui/screen/karmaScreen/KarmaScreen.h"
#include "zezuvuro/core/save/SaveManager.h"

#include "base/Json.h"
#include "tests/support/KarmaWorld.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/data/serialization/secondsLeft.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestBaseInfoDialog.h"
#include "zezuvuro/ui/flow/Visits.h"
#include "zezuvuro/ui/screen/karmaScreen/KarmaLeaderboardTab.h"
#include "zezuvuro/ui/screen/karmaScreen/LeaderboardPanel.h"
#include "zezuvuro/ui/screen/redOrovScreen/RemoteUserProfileScreen.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

void openByHud(KarmaWorld& world)
{
    KarmaManager::instance()->isFTUE = false;
    world.tap("karmaButton");
    world.waitFor<KarmaScreen>();
}

TEST(KarmaScreen, theLeaderboardShowsTheTopAndThePlayersNeighbours)
{
    constexpr int gap = KarmaLeaderboardTab::GAP;
    const struct {
        int entryCount, playerRank;
        std::vector<int> ranks;
    } cases[] = {
        {2, 1, {0, 1}},
        {40, 9, {0, 1, 2, 3, 4, 5, 6, 7, 8, 9}},
        {40, 10, {0, 1, 2, gap, 9, 10, 11}},
        {40, 39, {0, 1, 2, gap, 37, 38, 39}},
    };
    for (const auto& [entryCount, playerRank, ranks] : cases)
        EXPECT_EQ(KarmaLeaderboardTab::shownRanks(entryCount, playerRank, {}), ranks) << playerRank;
}

TEST(KarmaScreen, aNewContestShowsItsRewardsFirstAndThenItsDeeds)
{
    KarmaWorld world;
    world.water(7);
    openByHud(world);
    EXPECT_EQ(world.text("tierText"), "Emerald");
    EXPECT_EQ(world.text("minKarma"), "Takes at least 2,000 karma");
    world.picture("karma_rewards");
    world.tap("leftArrow");
    for (const char* tier : {"Gold", "Silver", "Bronze", "Bronze"}) {
        world.tap("rightArrow");
        EXPECT_EQ(world.text("tierText"), tier);
    }
    world.pressBack();

    openByHud(world);
    EXPECT_EQ(world.text("karmaScore"), "3");
    world.picture("karma_actions");
    world.tap(world.withText("Water plants (2/5)"));
    EXPECT_TRUE(world.showsText("3 to go")) << world.describe();
}

TEST(KarmaScreen, aContestGoesOnWhenItsCalendarIsBack)
{
    KarmaWorld world;
    world.water(5);
    for (const bool hasCalendar : {false, true}) {
        world.backend->amend("", [=](Value& reply) {
            if (!hasCalendar && reply.isRecord() && reply.has("contestData"))
                reply.set("contestData", Value::record());
        });
        world.restart();
        openByHud(world);
        EXPECT_EQ(world.showsText("Water plants"), hasCalendar) << world.describe();
        EXPECT_EQ(world.isShown("footer/countdown"), hasCalendar) << "Nobody knows when the next one begins.";
        EXPECT_EQ(world.text("karmaScore"), "3");
        world.picture(concat({"karma_calendar_", hasCalendar}));
        world.pressBack();
    }
}

TEST(KarmaScreen, theFirstCardOrSlackerOfATierIsFeatured)
{
    KarmaWorld world;
    KarmaManager::instance()->updateContest(parseJson(R"({"rewards": {
        "gold": [{"item": "coins", "quantity": 5}, {"type": "card", "item": "brochizmo", "quantity": 7},
            {"type": "slacker", "item": "20", "quantity": 1}],
        "bronze": [{"type": "slacker", "item": "14", "quantity": 1}]}})"));
    openByHud(world);
    EXPECT_EQ(world.text("cardAwardAmount"), "*7");
    world.picture("karma_featured_card");
    world.tap("rightArrow");
    EXPECT_EQ(world.text("tierText"), "Bronze");
    EXPECT_EQ(world.text("featureItemType"), "Tinkerer");
    EXPECT_EQ(world.text("itemTimer"), "30m");
    world.picture("karma_featured_slacker");
}

TEST(KarmaScreen, theLeaderboardNamesTheNextGoalAndWhatEachBagHolds)
{
    KarmaWorld world;
    for (int rival = 0; rival < 12; ++rival)
        world.addRival(concat({"rival", rival}), rival < 6 ? 2400 - 300 * rival : 990 - 60 * rival);
    world.water(660);
    world.restart();
    openByHud(world);

    world.backend->setTrouble("service/retrieveLeaderboard", InProcessBackend::Trouble::silence);
    world.tap("leaderboardTabButton");
    EXPECT_TRUE(world.isShown("leaderboardTabContent/waiting"));
    world.tap("trophyTabButton");
    world.backend->setTrouble("service/retrieveLeaderboard", InProcessBackend::Trouble::none);
    world.pass(0.5);
    EXPECT_FALSE(world.shown<LeaderboardPanel>()) << "A late reply does not change the tab.";
    world.picture("karma_trophies_empty");

    world.tap("leaderboardTabButton");
    EXPECT_EQ(world.allShown<LeaderboardPanel>().size(), 6U);
    EXPECT_EQ(world.text("bronzePlayerLeaderboardPanel/rank"), "11");
    EXPECT_EQ(world.text("goalText"), "234 to Silver");
    world.picture("karma_leaderboard");

    world.tap("bronzePlayerLeaderboardPanel/rewardButton");
    EXPECT_EQ(world.text("rewardSpeechBubble"), "*400 *2");
    world.tap("emeraldLeaderboardPanel/rewardButton");
    EXPECT_EQ(world.text("rewardSpeechBubble"), "*1 *12 *3,000 *5");
    world.picture("karma_bubble");
}

TEST(KarmaScreen, aLongLeaderboardScrollsToThePlayer)
{
    KarmaWorld world;
    for (int rival = 0; rival < 9; ++rival)
        world.addRival(concat({"rival", rival}), 100 + rival);
    openByHud(world);
    world.tap("leaderboardTabButton");
    EXPECT_EQ(world.allShown<LeaderboardPanel>().size(), 10U);
    EXPECT_LT(world.pointOf("goalText").y, world.pointOf("footer/countdown").y - 100);
    world.picture("karma_leaderboard_scrolled");
}

TEST(KarmaScreen, aRivalsPortraitAndAChestInTheirBagOpenOverIt)
{
    KarmaWorld world;
    world.addRival("olga", 2400);
    openByHud(world);
    world.tap("leaderboardTabButton");
    KarmaManager::instance()->updateContest(
        parseJson(R"({"rewards": {"emerald": [{"type": "gachaChest", "item": "shoebox", "quantity": 1}]}})"));
    world.tap("emeraldLeaderboardPanel/rewardButton");
    world.tap("rewardSpeechBubble/award");
    world.waitFor<GachaChestBaseInfoDialog>();
    world.pressBack();

    world.backend->setTrouble("service/getUserSummaries", InProcessBackend::Trouble::silence);
    world.tap("emeraldLeaderboardPanel/portrait");
    world.waitFor<RemoteUserProfileScreen>();
    EXPECT_EQ(world.text("usernameText"), "Olga");
    EXPECT_EQ(world.text("followers/count"), "...");
    world.picture("karma_profile_loading");
    world.backend->setTrouble("service/getUserSummaries", InProcessBackend::Trouble::none);
    world.pass(0.1);
    EXPECT_EQ(world.text("followers/count"), "0");
    world.pressBack();
    EXPECT_TRUE(world.waitFor<KarmaScreen>()->isOnTop());
    EXPECT_EQ(world.text("goalText"), "2,400 to Emerald");
    world.tap("emeraldLeaderboardPanel/name");
    world.waitFor<RemoteUserProfileScreen>();
}

TEST(KarmaScreen, aLeaderboardThatCannotBeFetchedSaysSo)
{
    KarmaWorld world;
    openByHud(world);
    world.backend->setTrouble("service/retrieveLeaderboard", InProcessBackend::Trouble::noConnection);
    world.tap("leaderboardTabButton");
    world.waitUntil([&] { return world.isShown("leaderboardEmptyOverlay"); });
    EXPECT_FALSE(world.isShown("leaderboardTabContent"));
}

TEST(KarmaScreen, aResultMustBeClaimedAndPaysOnce)
{
    KarmaWorld world;
    world.water(420);
    world.restart();
    openByHud(world);
    world.skip(secondsLeft(KarmaManager::instance()->contestTimer()) + 1);
    world.waitUntil([&] { return !world.shown<KarmaScreen>() && KarmaManager::instance()->hasContestResults(); });
    world.restart();

    const double coins = world.player()->coins();
    openByHud(world);
    SaveManager::instance()->save(true);
    world.kill();
    EXPECT_EQ(world.text("karmaCount"), "Results") << "A look at the result pays nothing.";
    openByHud(world);
    world.pressBack();
    EXPECT_EQ(world.text("positionText"), "You Came 1st!");
    world.pass(3);
    EXPECT_EQ(world.text("finalKarmaTally"), "= 252");
    world.picture("karma_result_deeds");
    world.hand().tap(world.pointOf("FFButton")); // Ends with the first frame of what comes next.
    EXPECT_EQ(world.find<SpriteBase>("bgRays/confetti")->getChildAt(0)->x(), 0) << "It bursts from there.";
    world.pass(ScreenWorld::settleSeconds);
    world.picture("karma_result_bag");
    world.tap("FFButton");
    EXPECT_EQ(world.text("resultsOverlay/rewards"), "*400 *2");
    world.picture("karma_result_rewards");
    world.tap("FFButton");
    world.pass(1);
    world.picture("karma_result_trophy");
    EXPECT_EQ(world.player()->coins(), coins);

    const Point claim = world.pointOf("claimButton");
    world.hand().tap(claim);
    world.hand().tap(claim);
    world.pass(1.2);
    EXPECT_EQ(world.text("bronzeTrophy/count"), "1");
    world.picture("karma_trophy_reveal");
    world.tap("karmaTabButton");
    EXPECT_TRUE(world.isShown("noContestOverlay"));
    EXPECT_EQ(world.text("previousPlacement/karma"), "252");
    world.picture("karma_no_contest");

    world.restart();
    EXPECT_FALSE(KarmaManager::instance()->hasContestResults());
    EXPECT_EQ(world.player()->coins(), coins + 400);
}

TEST(KarmaScreen, resultsThatArriveWhileItIsOpenAreClaimedInTurnAndOverflowIntoTheGiftBox)
{
    KarmaWorld world;
    openByHud(world);
    for (const char* result : {R"({"contestId": 7, "tier": "none", "rank": 21, "karma": 3})",
             R"({"contestId": 8, "tier": "gold", "rank": 1, "karma": 1200, "rewards": [
                 {"type": "slacker", "item": "20", "quantity": 1},
                 {"type": "storage", "item": "brick", "quantity": 5000}]})"})
        KarmaManager::instance()->updateContest(
            Value::record({{"lastContestEntry", parseJson(result)}, {"result", parseJson(result)}}));
    const std::size_t giftCount = world.player()->giftItems().size();

    EXPECT_EQ(world.text("positionText"), "You Came 22nd!");
    world.tap("FFButton");
    world.picture("karma_result_without_prize");
    world.tap("FFButton");
    EXPECT_EQ(world.text("positionText"), "You Came 2nd!") << "Without a prize there is nothing to collect.";
    for (int tap = 0; tap < 4 && world.isShown("FFButton"); ++tap)
        world.tap("FFButton");
    world.pass(1);
    world.tap("claimButton");
    EXPECT_EQ(world.player()->giftItems().size(), giftCount + 2);
    world.pressBack();
    world.waitUntil([&] { return world.showsText("The Barn Is Full"); });
    world.restart();
    EXPECT_EQ(world.player()->karmaTrophies, (std::map<std::string, int>{{"gold", 1}})) << "Saving goes on.";
}

TEST(KarmaScreen, aVisitorSeesOnlyTheFriendsTrophies)
{
    KarmaWorld world;
    const OtherPlayer olga(world.backend, "olga", R"({"level": 12, "karmaTrophies": {"emerald": 2, "silver": 11}})");
    loadAndVisitFriend({.platformId = numberToText(olga.uid), .platform = "player"});
    world.waitUntil([] { return CoreEngine::isVisiting(); });
    world.pass(3);
    KarmaManager::instance()->playAttract = true;
    world.open<KarmaScreen>(CoreEngine::currentFarmPlayerInfo());
    EXPECT_TRUE(KarmaManager::instance()->playAttract) << "Their own news are still to be seen.";
    EXPECT_EQ(world.text("visitingText"), "Olga's Trophies");
    EXPECT_EQ(world.text("silverTrophy/count"), "11");
    EXPECT_FALSE(world.isShown("karmaTabButton"));
    world.tap("emeraldTrophy/gleamButton");
    world.picture("karma_visit");
}

} // namespace
