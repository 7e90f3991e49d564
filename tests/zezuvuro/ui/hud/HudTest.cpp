#include "corvex/ui/widget/ButtonBase.h"
#include "tests/zezuvuro/ui/hud/HudWorld.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/Countdown.h"
#include "zezuvuro/data/static/PlayerLevelData.h"
#include "zezuvuro/ui/hud/element/KarmaWidget.h"
#include "zezuvuro/ui/hud/element/QuestButtonPuppet.h"
#include "zezuvuro/ui/hud/element/SmartPhoneButton.h"
#include "zezuvuro/ui/hud/element/VisitingPanel.h"

using namespace zezuvuro;

namespace {

/// A farm on which every element has something to show.
void fillHud(HudWorld& world)
{
    world.player()->addGiftItem("currency", "coins", 5, {.source = "credit"});
    world.player()->addExperience(0.6 * PlayerLevelData::getLevelDataForLevel(17)->xp, "test");
    const Ref<Countdown> contest = make<Countdown>()->setCountdownInSeconds(52 * 3600 + 60);
    world.hud()->karmaWidget()->show({.isContestRunning = true, .leaderboardValid = true, .contestTimer = contest});
    world.hud()
        ->requireLayoutItem<QuestButtonPuppet>("topHud.sliderButton.animationPanel.questButton.questGiver")
        ->show({.hasQuestToClaim = true});
    world.hud()->requireLayoutItem<VisitingPanel>("visitingPanel")->setup(*world.player());
}

struct StageSize {
    const char* name;
    int width, height;
};
struct HudStatesTest : testing::TestWithParam<StageSize> {};

} // namespace

INSTANTIATE_TEST_SUITE_P(Stages, HudStatesTest,
    testing::Values(StageSize{"normal", 800, 1280}, StageSize{"tallest", 800, 1800}, StageSize{"widest", 854, 1280}),
    [](const auto& stage) { return stage.param.name; });

TEST_P(HudStatesTest, EachStateShowsItsElements)
{
    using enum HudState;
    const std::pair<HudState, const char*> states[] = {
        {hidden, ""},
        {homeScreen, "level coins stash quests gifts karma cards store phone"},
        {visiting, "karma phone visit"},
        {minimal, "level coins"},
        {visitingDispensary, "level coins"}, // As the state before it.
        {dispensary, "coins"},
        {contraption, ""},
        {moveMode, "confirm"},
        {moveModePurchase, "purchase"},
        {experienceOnly, "level"},
        {slidersOnly, ""},
        {rewards, ""},
        {growOp, "level coins stash quests karma phone"},
        {shopping, "coins"},
    };
    HudWorld world(
        {.farm = "level 16\ngive currency coins 12000", .width = GetParam().width, .height = GetParam().height});
    fillHud(world);
    Ref<Hold> hold;
    for (const auto& [state, expected] : states) {
        hold = Hud::holdState(state);
        world.pass(0.5);
        EXPECT_EQ(world.elementsInView(), expected) << "state " << static_cast<int>(state);
        world.picture(concat({"hud_", GetParam().name, "_state", 100 + static_cast<int>(state)}));
    }
}

TEST(HudTest, TheNewestHoldWinsAndTheFarmsStateComesBackWhicheverEndsFirst)
{
    HudWorld world;
    const double coinsAtHome = world.pointOf("coins/currencyIcon").x;
    Ref<Hold> first = Hud::holdState(HudState::hidden);
    Ref<Hold> second = Hud::holdState(HudState::shopping);
    world.pass(0.1);
    EXPECT_EQ(world.pointOf("coins/currencyIcon").x, coinsAtHome + 120);

    first = nullptr;
    Hud::setState(HudState::growOp);
    EXPECT_EQ(Hud::state(), HudState::shopping);
    second = nullptr;
    EXPECT_EQ(Hud::state(), HudState::growOp);
    EXPECT_EQ(world.hud()->alpha(), 0) << "Each state fades in.";
    world.pass(0.1);
    EXPECT_EQ(world.pointOf("coins/currencyIcon").x, coinsAtHome);
}

TEST(HudTest, ButtonsDoNotReactUntilTheLastLockHasEnded)
{
    HudWorld world("level 5");
    Ref<Hold> first = Hud::lockButtons(), second = Hud::lockButtons();
    first = nullptr;
    world.tap("levelPotLeaf");
    EXPECT_FALSE(world.sees("levelSpeechBubble"));

    second = nullptr;
    world.tap("levelPotLeaf");
    EXPECT_TRUE(world.text("levelSpeechBubble").starts_with("0 / "));
    world.picture("hud_level_bubble");
    world.tap("levelPotLeaf"); // Closes it, and does not open it again.
    EXPECT_FALSE(world.sees("levelSpeechBubble"));
}

TEST(HudTest, WhatStandsBesideAButtonIsPartOfIt)
{
    HudWorld world("level 20");
    for (const auto& [touched, title] : {std::pair{"karmaCount", "Who Are You?"}, {"karmaWidget/heart", "Who Are You?"},
             {"coins/currencyCount", "Store"}, {"coins/currencyIcon", "Store"}, {"zizazuvi/currencyCount", "Store"},
             {"zizazuvi/currencyIcon", "Store"}}) {
        world.tap(touched);
        EXPECT_TRUE(world.showsText(title)) << touched;
        if (world.showsText(title))
            world.pressBack();
    }
}

TEST(HudTest, SlidesCallBackOncePerButtonUnlessTheyAreReplaced)
{
    HudWorld world;
    int ends = 0;
    const Hud::Slide counted{.onComplete = unowned([&] { ++ends; })};
    Hud::setButtonVisibility(true, {HudButton::home}, {.animate = false, .onComplete = counted.onComplete});
    EXPECT_TRUE(world.sees("homeButton/tile"));
    world.tap("smartPhoneIcon");

    Hud::setButtonVisibility(false, {HudButton::home, HudButton::smartPhone, HudButton::stash}, counted);
    world.pass(0.1);
    Hud::setButtonVisibility(true, {HudButton::stash}, {});
    world.pass(0.5);
    EXPECT_EQ(ends, 2);
    EXPECT_EQ(world.elementsInView(), "level coins stash quests cards store");
    EXPECT_FALSE(world.hud()->smartPhoneButton()->smartPhonePopOut()->isOpen());
}

TEST(HudTest, TutorialsFindItsButtonsAndTapThem)
{
    HudWorld world;
    EXPECT_EQ(TutorialManager::instance()->getObjectInTutorialScope("hud"), world.hud());
    world.hud()->simulateTap("noSuchButton");
    world.hud()->simulateTap("smartPhoneIcon");
    EXPECT_TRUE(world.hud()->smartPhoneButton()->smartPhonePopOut()->isOpen());
}
