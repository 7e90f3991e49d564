#include "base/Json.h"
#include "corvex/ui/widget/ToggleButton.h"
#include "tests/support/KarmaWorld.h"
#include "tests/zezuvuro/ui/hud/HudWorld.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/Countdown.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/GizmoData.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/CardStep.h"
#include "zezuvuro/ui/hud/element/CrossPromoButton.h"
#include "zezuvuro/ui/hud/element/KarmaWidget.h"
#include "zezuvuro/ui/hud/element/QuestButtonPuppet.h"
#include "zezuvuro/ui/hud/element/SliderButton.h"
#include "zezuvuro/ui/hud/element/VisitingPanel.h"
#include "zezuvuro/ui/widget/PuppetView.h"

#include <gmock/gmock.h>

using namespace zezuvuro;

namespace {

SliderNotice questNotice(int priority, const char* text)
{
    return {priority, SliderButton::QUEST_BUTTON, "questProgressSlider", 1.25, text};
}

/// The texts of the notices that show in this time, each with a semicolon.
std::string watchNotices(HudWorld& world, double seconds)
{
    std::string seen, last;
    for (double passed = 0; passed < seconds; passed += 0.1) {
        world.pass(0.1);
        const std::string text = world.isShown("primaryText") ? world.text("primaryText") : "";
        if (std::exchange(last, text) != text && !text.empty())
            seen += text + ";";
    }
    return seen;
}

/// Starts the game with these tunables.
ScreenWorld::Options withTunables(const char* farm, const char* json)
{
    const auto setTunables = [json](Value& reply) {
        const Value tunables = parseJson(json);
        for (const auto& [name, value] : tunables.entries())
            reply["staticData"]["tweakables"].set(name, value);
    };
    return {.farm = farm,
        .beforeStart = [=](ScreenWorld& world) { world.backend->amend("service/getGameSettings", setTunables); }};
}

} // namespace

// Notices

TEST(HudNoticesTest, TheyComeByPriorityAndAMergedOneKeepsItsPlace)
{
    HudWorld world;
    const Ref<SliderButton> slider = world.hud()->sliderButton();
    slider->enqueueState(questNotice(1, "progress"));
    globalEvents()->dispatch(Events::ACHIEVEMENT_TIER_COMPLETE);
    slider->enqueueState(questNotice(3, "complete"));
    slider->enqueueState(questNotice(1, "more progress"));
    world.pass(1.4);
    world.picture("hud_notice");
    EXPECT_EQ(slider->currentButtonId(), SliderButton::ACHIEVEMENT_BUTTON);
    EXPECT_EQ(watchNotices(world, 7), "Claim your reward!;complete;");
    EXPECT_EQ(slider->currentButtonId(), SliderButton::QUEST_BUTTON);
}

TEST(HudNoticesTest, AnImportantOneIsNotLostBehindALesserOneThatIsSlidingOut)
{
    HudWorld world;
    for (const double seconds : {0.5, 0.9, 1.4}) {
        world.hud()->sliderButton()->enqueueState(questNotice(1, "progress"));
        std::string seen = watchNotices(world, seconds);
        world.hud()->sliderButton()->enqueueState(questNotice(3, "complete"));
        seen += watchNotices(world, 7);
        EXPECT_THAT(seen, testing::EndsWith("complete;")) << seconds;
    }
}

TEST(HudNoticesTest, TheyWaitWhileTheHudIsHiddenAndEndOnTheNewDefaultFace)
{
    HudWorld world;
    globalEvents()->dispatch(Events::POTBUCK_PIPE_ACCUMULATION);
    world.pass(1.4);
    world.picture("hud_notice_pipe");
    Ref<Hold> hold = Hud::holdState(HudState::hidden);
    world.hud()->sliderButton()->enqueueState(questNotice(1, "progress"));
    world.pass(6);
    hold = Hud::holdState(HudState::slidersOnly);
    EXPECT_EQ(watchNotices(world, 7), world.player()->getPotbuckPipeBalanceText() + ";progress;");
    EXPECT_EQ(world.hud()->sliderButton()->currentButtonId(), SliderButton::NO_BUTTON);
}

TEST(HudNoticesTest, ACompletedQuestIsAnnouncedAlsoWhenAnotherGetsReady)
{
    HudWorld world;
    world.hud()->sliderButton()->enqueueState(questNotice(3, "complete"));
    globalEvents()->dispatch(Events::QUEST_STEP_COMPLETE, Value::record());
    EXPECT_EQ(watchNotices(world, 5), "complete;");
}

TEST(HudNoticesTest, NobodyIsCalledToAListThatTheyHaveSeen)
{
    HudWorld world;
    for (const double secondsBefore : {0.0, 1.5, 3.8, 4.1, 5.5}) { // Waiting, out, and while the face changes.
        world.hud()->sliderButton()->enqueueState(questNotice(3, "complete"));
        globalEvents()->dispatch(Events::ACHIEVEMENT_TIER_COMPLETE);
        world.pass(secondsBefore);
        Ref<Hold> hold = Hud::holdState(HudState::hidden);
        world.pass(1);
        globalEvents()->dispatch(Events::QUEST_LIST_VIEWED);
        globalEvents()->dispatch(Events::ACHIEVEMENT_REWARD_CLAIMED);
        hold = nullptr;
        EXPECT_EQ(watchNotices(world, 8), "") << secondsBefore;
    }
}

// Buttons

TEST(HudButtonsTest, TheCollectionTellsItsLevelUntilItIsReached)
{
    HudWorld world;
    const int unlockLevel = GizmoData::getLowestGizmoUnlockLevel();
    world.tap("collectionButton");
    EXPECT_TRUE(world.showsText(concat({"level ", unlockLevel})));
    world.picture("hud_new_player");
    EXPECT_FALSE(world.find<ButtonBase>("collectionButton")->enabled());

    world.player()->setLevel(unlockLevel);
    EXPECT_TRUE(world.find<ButtonBase>("collectionButton")->enabled());
}

TEST(HudButtonsTest, TheCollectionCallsNoMoreAfterAnUpgradeOnTheMap)
{
    HudWorld world("level 8\ngive currency coins 900\ngizmo brochizmo 1\ngive card brochizmo 4");
    world.player()->cardCollection()->markCardViewedById("brochizmo");
    world.player()->addCurrency("coins", 1, {.source = "test"});
    EXPECT_TRUE(world.sees("collectionButton/upgradeNotification"));
    CardStep(GizmoData::getGizmoById("brochizmo")).take();
    EXPECT_FALSE(world.sees("collectionButton/upgradeNotification"));
}

TEST(HudButtonsTest, TheStashShowsItsUpgradeAndSparklesOnceAtItsEnd)
{
    HudWorld world("level 20");
    const Ref<UpgradeInfo> upgrades = world.player()->upgradeInfo();
    const auto stash = make<UpgradeBuildingIdentifier>("stash");
    EXPECT_FALSE(world.sees("stashButton/upgradeIcon"));
    world.player()->addCurrency("coins", stash->nextLevelData()->getUpgradeCost(), {.source = "test"});
    EXPECT_TRUE(world.sees("stashButton/upgradeIcon"));

    upgrades->upgrade(*stash->nextLevelData(), stash);
    world.pass(0.5);
    EXPECT_TRUE(world.sees("stashButton/upgradeTimer"));
    world.picture("hud_stash_upgrade");

    Ref<Hold> hold = Hud::holdState(HudState::rewards);
    TutorialManager::instance()->setTutorialFlag("UPGRADE_IMMEDIATELY", true); // No dialog about it.
    upgrades->completeUpgrade();
    world.pass(0.2);
    EXPECT_TRUE(upgrades->hasRecentUpgrade(*stash));
    hold = nullptr;
    world.pass(0.2);
    EXPECT_TRUE(world.isShown("upgradeSparkle"));
    EXPECT_FALSE(world.sees("stashButton/upgradeTimer"));
    EXPECT_FALSE(upgrades->hasRecentUpgrade(*stash));
}

TEST(HudButtonsTest, TheEmeraldPotShowsOverClayPotsAndAtHomeForItsLastMinutes)
{
    HudWorld world(withTunables("level 10", R"({"emeraldPotsEnabled": true})"));
    world.player()->increaseEmeraldPotCountdown();
    world.skip(290);
    EXPECT_FALSE(world.sees("emeraldPotButton"));
    world.skip(20);
    EXPECT_TRUE(world.text("emeraldPotButton").starts_with("4m "));

    Hud::setState(HudState::growOp);
    EXPECT_FALSE(world.sees("emeraldPotButton"));
    Hud::setClayPotInView(true);
    world.pass(0.1);
    EXPECT_TRUE(world.sees("emeraldPotButton"));
    world.picture("hud_emerald_pot");
    world.skip(300); // No video is to be had.
    EXPECT_FALSE(world.sees("emeraldPotButton"));
}

TEST(HudButtonsTest, TheCrossPromotionStaysAwayForItsCooldown)
{
    HudWorld world(withTunables("level 10", R"({
        "crossPromotionAndroidEnabled": true, "crossPromotionAndroidNewPlayerMaxLevel": 20,
        "crossPromotionAndroidNewPlayerPreserveCooldown": true, "crossPromotionAndroidPreserveCooldown": true,
        "crossPromotionAndroidNewPlayerButtonIcon": "icon.png", "crossPromotionAndroidButtonIcon": "",
        "crossPromotionAndroidDialogNewPlayerImageFolder": "", "crossPromotionAndroidNewPlayerCooldownTime": 60,
        "crossPromotionAndroidNewPlayerButtonTextColour": "FFFFFF",
        "crossPromotionAndroidDownloadURL": "https://example.org"})"));
    world.hud()->crossPromoButton()->onCrossPromoDialogOpened();
    world.skip(50);
    EXPECT_FALSE(world.sees("crossPromoButton"));
    world.skip(20);
    EXPECT_TRUE(world.sees("crossPromoButton"));
    world.picture("hud_cross_promotion");
}

TEST(HudButtonsTest, ThePhoneMenuClosesWithAnyTouchAndIsShortInTutorials)
{
    HudWorld world;
    world.tap("smartPhoneIcon");
    world.picture("hud_phone");
    const double lowestPlace = world.pointOf("redOrovButton").y;
    world.tap("smartPhoneIcon");
    EXPECT_FALSE(world.sees("newsButton"));

    TutorialManager::instance()->setTutorialFlag("MINIMAL_SMARTPHONE", true);
    world.tap("smartPhoneIcon");
    EXPECT_FALSE(world.sees("redOrovButton"));
    EXPECT_NEAR(world.pointOf("newsButton").y, lowestPlace, 10);
}

TEST(HudQuestGiverTest, HeShowsWhatIsMostUrgent)
{
    const struct {
        QuestGiverView view;
        const char* expected;
    } cases[] = {
        {{}, "away"},
        {{.hasUpcomingQuests = true}, "ZodavInactive"},
        {{.hasUnviewedQuests = true, .hasActiveQuests = true}, "ZodavActive"},
        {{.hasQuestToClaim = true, .hasUnviewedQuests = true}, "ZodavInactive tick"},
    };
    HudWorld world;
    const auto giver = world.find<SpriteBase>("questButton")->requireLayoutItem<QuestButtonPuppet>("questGiver");
    for (const auto& [view, expected] : cases) {
        giver->show(view);
        const std::string tick = world.sees("questCompleteSpeechBubble") ? " tick" : "";
        EXPECT_EQ(
            giver->visible() ? world.find<PuppetView>("questGiver/puppet")->animation() + tick : "away", expected);
    }

    giver->show({.hasUnviewedQuests = true, .chainEnd = make<Countdown>()->setCountdownInSeconds(3661.9)});
    world.pass(0.65);
    EXPECT_EQ(world.text("questGiver"), "1h 1m");
    EXPECT_EQ(world.find("questGiver/timerText")->alpha(), 1);
    world.picture("hud_quest_giver");
    world.skip(100);
    world.waitUntil([&] { return world.find("questGiver/timerText")->alpha() < 1; }, 1);
}

TEST(HudKarmaWidgetTest, ItShowsTheContestAndPopsInForEarnedKarma)
{
    HudWorld world("level 20");
    const Ref<Countdown> timer = make<Countdown>()->setCountdownInSeconds(3630);
    const KarmaView running{.isContestRunning = true, .leaderboardValid = true, .contestTimer = timer};
    const struct {
        KarmaView view;
        const char* expected;
    } cases[] = {
        {{}, "hidden"},
        {{.isContestRunning = true}, "hidden"},
        {{.signupAvailable = true}, "Join!"},
        {{.playAttract = true, .hasResultToClaim = true, .isContestRunning = true, .contestTimer = timer}, "Results"},
        {{.hasResultToClaim = true}, "Results"},
        {{.playAttract = true, .isContestRunning = true, .contestTimer = timer}, "1h New!"},
        {{.isContestRunning = true, .leaderboardValid = true}, "0"},
        {running, "1h 0"},
    };
    for (const auto& [view, expected] : cases) {
        world.hud()->karmaWidget()->show(view);
        world.pass(0.5);
        EXPECT_EQ(world.sees("karmaButton") ? world.text("karmaWidget") : "hidden", expected);
        world.picture(concat({"hud_karma_", std::string_view(expected).substr(0, 4)}));
    }
    world.hud()->karmaWidget()->showBusySpeechBubble();
    world.pass(0.5);
    world.picture("hud_karma_busy");
    world.pass(1);
    EXPECT_FALSE(world.sees("karmaWidget/speechBubble"));

    const Ref<Hold> hold = Hud::holdState(HudState::slidersOnly);
    world.player()->addCurrency("karma", 1200, {.source = "test"});
    world.pass(0.6);
    EXPECT_TRUE(world.sees("karmaButton"));
    EXPECT_EQ(world.text("karmaCount"), "1,200");
    world.pass(1);
    EXPECT_FALSE(world.sees("karmaButton"));
}

TEST(HudKarmaWidgetTest, ItStandsOnlyWhileTheLeaderboardIsValid)
{
    KarmaWorld world;
    const Ref<KarmaManager> karma = KarmaManager::instance();
    karma->playAttract = false;
    for (const bool isValid : {false, true}) {
        world.backend->amend(
            "service/retrieveLeaderboard", [=](Value& reply) { reply.set("leaderboardValid", isValid); });
        karma->retrieveLeaderboard();
        world.waitUntil([&] { return karma->leaderboardValid() == isValid; });
        EXPECT_EQ(world.isShown("karmaButton"), isValid);
        world.skip(TweakableData::getLeaderboardUpdateFrequency() + 1); // Until then the list counts as recent.
    }
}

// The visiting panel

namespace {

struct AnsweringSocialManager : SocialManager {
    void followUser(int, Callback<void(bool)> callback) override { answer = callback; }
    void unfollowUser(int, Callback<void(bool)> callback) override { answer = callback; }
    Callback<void(bool)> answer;
};

struct HudVisitingPanelTest : testing::Test {
    HudVisitingPanelTest()
    {
        Runtime::current().provide<SocialManager>(social);
        Hud::setState(HudState::visiting);
        world.pass(0.1);
    }
    void visit(int uid, const char* name)
    {
        const auto visited = make<PlayerInfo>();
        visited->loadIdentityInfo(Value::record({{"uid", uid}}));
        visited->profileName = name;
        visited->userSummary = make<FriendObject>();
        world.find<VisitingPanel>("visitingPanel")->setup(*visited);
        visited->dispose();
    }
    bool isToggleOn() const { return world.find<ToggleButton>("followToggle")->isOn(); }

    HudWorld world{withTunables("", R"({"redorovFollowingLimit": 1})")};
    const Ref<AnsweringSocialManager> social = make<AnsweringSocialManager>();
};

} // namespace

TEST_F(HudVisitingPanelTest, TheToggleFollowsThePlayersListAndNotTheAnswer)
{
    visit(7, "Olga");
    world.tap("followToggle");
    social->answer(true); // Refused: the list has not changed.
    EXPECT_FALSE(isToggleOn());
    EXPECT_FALSE(world.isShown("followBubble"));

    world.tap("followToggle");
    world.player()->following = {7};
    social->answer(true);
    world.pass(0.5);
    EXPECT_EQ(world.text("followBubble"), "You now follow Olga. 1/1");
    world.picture("hud_visiting");

    world.tap("followToggle");
    visit(8, "");
    social->answer(false); // For the farm before.
    EXPECT_FALSE(isToggleOn());
    EXPECT_EQ(world.text("friendNameText"), "A Neighbour");
    world.tap("followToggle");
    EXPECT_EQ(world.text("followBubble"), "You cannot follow any more farmers. 1/1");
}

TEST_F(HudVisitingPanelTest, DisabledButtonsTellWhyAndZodavHasNone)
{
    world.player()->setMessagingPermission(PlayerInfo::MESSAGING_PERMISSION_ALL);
    visit(7, "Olga");
    world.tap("messageButton");
    EXPECT_EQ(world.text("messageBubble"), "This farmer takes no letters.");
    world.tap("flagButton");
    EXPECT_EQ(world.text("flagBubble"), "This farmer does not follow you yet.");
    EXPECT_FALSE(world.isShown("messageBubble"));

    visit(0, "Zodav");
    EXPECT_FALSE(world.isShown("followToggle") || world.isShown("flagButton") || world.isShown("messageButton"));
}
