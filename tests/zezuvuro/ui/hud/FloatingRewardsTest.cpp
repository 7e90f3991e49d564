#include "zezuvuro/ui/hud/FloatingRewards.h"
#include "zezuvuro/core/CoreEngine.h"

#include "corvex/core/ScreenManager.h"
#include "tests/support/Ear.h"
#include "tests/zezuvuro/ui/hud/HudWorld.h"
#include "zezuvuro/core/dialogs/HudLink.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/rules/giveRewards.h"
#include "zezuvuro/ui/flow/openScreen.h"
#include "zezuvuro/ui/hud/element/LevelPotLeaf.h"
#include "zezuvuro/ui/hud/FloatingReward.h"
#include "zezuvuro/ui/hud/FloatingRewardManager.h"
#include "zezuvuro/ui/screen/achievementScreen/AchievementScreen.h"
#include "zezuvuro/ui/screen/cardCollectionScreen/CardCollectionScreen.h"
#include "zezuvuro/ui/screen/store/CornerStore.h"

using namespace zezuvuro;

namespace {

struct FloatingRewardsTest : testing::Test {
    Callback<> countLanding()
    {
        return unowned([this] { ++landings; });
    }
    void give(const char* type, const char* item, int quantity)
    {
        giveReward(make<AwardData>(type, item, quantity), RewardRoad::singleAward, {.source = "test"}, countLanding());
    }
    void addCoins(int amount) { world.player()->addCurrency("coins", amount, {.source = "test"}); }
    /// How far the counter is behind the record.
    double coinsNotShown() const
    {
        return world.player()->coins() - toNumber(Value(world.text("coins/currencyCount")));
    }

    int landings = 0;
    HudWorld world{"level 10"};
};

} // namespace

TEST_F(FloatingRewardsTest, EachKindLandsOnItsElementWhichComesInForItAndLeavesAgain)
{
    const struct {
        RewardType type;
        const char* item;
        const char* element;
    } kinds[] = {
        {"currency", "coins", "coins/currencyIcon"},
        {"currency", "zizazuvi", "zizazuvi/currencyIcon"},
        {"experience", "xp", "levelPotLeaf/back"},
        {"storage", "plank", "storageIcon"},
        {"currency", "guano", "guanoIcon"},
        {"guano", "", "guanoIcon"},
        {"vehicle", "3", "vehicleIcon"},
        {"card", "brochizmo", "collectionButton/tile"},
        {"decoration", "gnome", "giftBoxButton/tile"},
    };
    const Ref<Hold> hold = Hud::holdState(HudState::rewards);
    for (const auto& [type, item, element] : kinds) {
        SCOPED_TRACE(concat({type.word(), " ", item}));
        landings = 0;
        flyReward({.from = stageCenter(),
            .type = type,
            .item = item,
            .amount = 3,
            .onLanded = countLanding(),
            .sendToGiftBox = std::string_view(element).starts_with("gift")});
        world.pass(0.7);
        world.picture(concat({"hud_flying_", type.word(), "_", item}));
        EXPECT_EQ(landings, 0);
        world.pass(0.27);
        ASSERT_TRUE(world.sees(element));
        EXPECT_NEAR(world.shown<FloatingReward>()->x(), world.pointOf(element).x, 2);
        world.pass(1.7);
        EXPECT_EQ(landings, 1);
        EXPECT_FALSE(world.sees(element));
        EXPECT_FALSE(world.shown<FloatingReward>());
    }
}

TEST_F(FloatingRewardsTest, WhatComesInForARewardLeavesTitlesAndCountsFree)
{
    struct Case {
        void (*open)(HudWorld&);
        HudState state;
        const char* item;
        const char* element;
        std::vector<const char*> counts;
    };
    const auto openStore = [](HudWorld& world) { world.open<CornerStore>(); };
    const auto openCards = [](HudWorld& world) { world.open<CardCollectionScreen>(); };
    const auto openAchievements = [](HudWorld& world) { world.open<AchievementScreen>(); };
    const std::vector<const char*> onTop = {"title", "hud/coins/background", "hud/zizazuvi/background"};
    const Case cases[] = {
        {openStore, HudState::shopping, "guano", "guanoIcon", onTop},
        {openCards, HudState::shopping, "guano", "guanoIcon", onTop},
        {openAchievements, HudState::rewards, "zizazuvi", "zizazuvi/background", {"title", "subTitle"}},
        {openAchievements, HudState::rewards, "coins", "coins/background", {"title", "subTitle"}},
    };
    for (const Case& test : cases) {
        test.open(world);
        const std::string screen = topScreen()->name();
        SCOPED_TRACE(concat({test.item, " on ", screen}));
        const Ref<Hold> hold = Hud::holdState(test.state);
        flyReward({.from = stageCenter(), .type = "currency", .item = test.item, .amount = 3});
        world.pass(1.2);
        world.picture(concat({"hud_", screen, "_", test.item}));
        const Rectangle guest = world.find(test.element)->getBounds(world.stage());
        for (const char* count : test.counts)
            EXPECT_FALSE(guest.intersects(world.find(count)->getBounds(world.stage()))) << count;
        world.pass(3);
        world.pressBack();
    }
}

TEST_F(FloatingRewardsTest, AVisitorsRewardsLandBelowTheNameOfTheHost)
{
    const Ref<Hold> hold = Hud::holdState(HudState::visiting);
    world.pass(0.1);
    const Rectangle plate = world.find("visitingPanel/background")->getBounds(world.stage());
    for (const auto& [item, element] :
        {std::pair{"coins", "coins/currencyIcon"}, {"zizazuvi", "zizazuvi/currencyIcon"}, {"guano", "guanoIcon"}}) {
        SCOPED_TRACE(item);
        EXPECT_FALSE(world.sees(element));
        flyReward({.from = stageCenter(), .type = "currency", .item = item, .amount = 3});
        world.pass(0.97);
        world.picture(concat({"hud_visitor_", item}));
        ASSERT_TRUE(world.sees(element));
        EXPECT_GT(world.find(element)->getBounds(world.stage()).y, plate.bottom());
        EXPECT_NEAR(world.shown<FloatingReward>()->x(), world.pointOf(element).x, 2);
        world.pass(2);
    }
}

TEST_F(FloatingRewardsTest, ACounterFadesAsItLeavesSinceItMayStandInTheMiddleOfAScreen)
{
    const Ref<Hold> hold = Hud::holdState(HudState::rewards);
    flyReward({.from = stageCenter(), .type = "currency", .item = "coins"});
    world.pass(1.2);
    const Ref<DisplayObject> counter = world.find("coins/container");
    EXPECT_EQ(counter->alpha(), 1);
    double lastAlpha = 1;
    for (; counter->visible(); world.pass(0.02))
        lastAlpha = counter->alpha();
    EXPECT_LT(lastAlpha, 0.05);
}

TEST_F(FloatingRewardsTest, CoinsThatLandOneAfterTheOtherRingHigherUntilAPause)
{
    Ear ear({"coin1", "coin2", "coin3", "coin4", "coin5", "coin6"});
    for (const double delay : {0.0, 0.2, 0.4, 0.6, 0.8, 1.0, 1.2, 2.0})
        flyReward({.from = stageCenter(), .type = "currency", .item = "coins", .delaySeconds = delay});
    flyReward({.from = stageCenter(), .type = "guano"});
    world.pass(4);
    EXPECT_EQ(ear.heard(), "coin1 coin2 coin3 coin4 coin5 coin6 coin6 coin1 ");
}

TEST_F(FloatingRewardsTest, CountersWaitForTheLandingAndThenCountUp)
{
    give("currency", "coins", 40);
    give("experience", "xp", 20);
    world.pass(0.8);
    HudLink::instance()->validateCounters();
    EXPECT_EQ(coinsNotShown(), 40);
    EXPECT_EQ(world.hud()->levelPotLeaf()->fillRatio(), 0);
    world.pass(0.4);
    EXPECT_GT(coinsNotShown(), 0);
    EXPECT_LT(coinsNotShown(), 40);
    world.pass(0.5);
    EXPECT_EQ(coinsNotShown(), 0);
    EXPECT_GT(world.hud()->levelPotLeaf()->fillRatio(), 0);
}

TEST_F(FloatingRewardsTest, ACounterCatchesUpWhenTheRewardThatItWaitsForNeverFlies)
{
    Ref<Hold> hold = Hud::holdCounter("coins");
    addCoins(7);
    world.pass(1);
    EXPECT_EQ(coinsNotShown(), 7);
    hold = nullptr;
    world.pass(1);
    EXPECT_EQ(coinsNotShown(), 0);

    HudLink::instance()->expectReward("coins");
    addCoins(9);
    world.pass(2.5);
    EXPECT_EQ(coinsNotShown(), 9);
    world.pass(1.5);
    EXPECT_EQ(coinsNotShown(), 0);
}

TEST_F(FloatingRewardsTest, TheStashPillCountsLandingByLanding)
{
    const std::string capacity = concat({"/", world.player()->getStashCapacity()});
    for (const double delay : {0.0, 0.4})
        flyReward({stageCenter(), "stash", "giggle_mint", 2, countLanding(), delay});
    world.player()->addBudToStash("giggle_mint", 4);
    world.pass(0.8);
    EXPECT_EQ(world.text("countPill"), "0" + capacity);
    world.pass(0.3);
    EXPECT_EQ(world.text("countPill"), "2" + capacity);
    world.picture("hud_stash_pill");
    world.pass(0.4);
    EXPECT_EQ(world.text("countPill"), "4" + capacity);
    EXPECT_EQ(landings, 1); // The second landing has ended the first one's pulse.
    world.pass(1.2);
    EXPECT_EQ(landings, 2);
    EXPECT_FALSE(world.sees("countPill"));

    give("stash", "giggle_mint", world.player()->getStashCapacity());
    world.pass(1);
    EXPECT_EQ(world.text("countPill"), "Full!");
}

TEST_F(FloatingRewardsTest, TheCallbackRunsOnceWhateverHappensToPictureProducerOrHud)
{
    const auto flight = [&](RewardType type, const char* item = "") {
        return RewardFlight{stageCenter(), type, item, 1, countLanding()};
    };
    flyReward(flight("mysteryBox", "removedBox"));
    EXPECT_EQ(landings, 1) << "A reward without an element calls back at once.";

    flyReward(flight("decoration", "removedDecoration"));
    flyReward(flight("storage", "noSuchItem"));
    (void)showReward(flight("currency", "coins")); // Dropped without a flight.
    const Ref<WaitingReward> adopted = showReward(flight("currency", "coins"));
    adopted->sprite()->removeFromParent(Then::dispose);
    adopted->fly();
    world.pass(2.5);
    EXPECT_EQ(landings, 5);
    EXPECT_EQ(world.hud()->floatingRewardManager()->numRewardsInUse(), 0);

    flyReward(flight("guano"));
    world.pass(1); // It has landed, and waits for the end of the pulse.
    flyReward(flight("currency", "coins"));
    const Ref<WaitingReward> waiting = showReward(flight("currency", "coins"));
    ScreenManager::instance()->popAllScreens(ScreenManager::SCREEN_LAYER_HUD);
    world.pass(0.1);
    EXPECT_EQ(landings, 7);
    waiting->fly();
    flyReward(flight("currency", "coins"));
    world.pass(2);
    EXPECT_EQ(landings, 9);
}

TEST_F(FloatingRewardsTest, ALandingThatPaysExperienceMayComeWithTheEndOfTheHud)
{
    const auto payExperience = [this] { world.player()->addExperience(1, "test"); };
    flyReward({.from = stageCenter(), .type = "stash", .item = "bread", .onLanded = unowned(payExperience)});
    world.pass(1);
    CoreEngine::requestRestart(CoreEngine::Restart::partial);
    world.waitUntil([] { return CoreEngine::isRestarting(); });
    world.waitUntil([] { return !CoreEngine::startupInProgress(); });
}

TEST_F(FloatingRewardsTest, ASpriteComesBackFromThePoolAsNew)
{
    std::vector<Ref<WaitingReward>> rewards;
    for (int round = 0; round < 2; ++round) {
        for (int i = 0; i < 25; ++i) { // More than the pool starts with.
            const Ref<SpriteBase> sprite =
                rewards.emplace_back(showReward({{100, 900}, "currency", "coins"}))->sprite();
            EXPECT_EQ(sprite->alpha() * sprite->scaleX(), 1);
            sprite->setAlpha(0.5);
            sprite->setScale(0.5);
        }
        for (const Ref<WaitingReward>& reward : std::exchange(rewards, {}))
            reward->fly();
        world.pass(1.2);
    }
}

TEST_F(FloatingRewardsTest, AListGrantsEverythingAndSendsWhatDoesNotFitToTheGiftBox)
{
    const double coins = world.player()->coins();
    awardAndCreateFloatingRewards({make<AwardData>(std::string("unheard"), "nothing", 1), make<AwardData>("coins", 5),
                                      make<AwardData>("giggle_mint", 9999)},
        {.source = "purchase"});
    world.pass(2);
    EXPECT_EQ(world.player()->coins(), coins + 5);
    EXPECT_EQ(world.player()->giftItems().size(), 2u) << "The mint, and what only newer games know.";
    EXPECT_TRUE(world.sees("giftBoxButton/notification"));
    EXPECT_TRUE(world.isShown("btnYes")) << "The overflow notice.";
}
