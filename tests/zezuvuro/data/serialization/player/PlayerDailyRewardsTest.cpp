#include "base/Json.h"
#include "tests/support/LogRecorder.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/data/static/TweakableData.h"

#include <gmock/gmock.h>

using namespace zezuvuro;
using testing::ElementsAre;

namespace {

// The clock starts at noon, and reward days begin at ten.
constexpr double hours = 3600, days = 24 * hours;

struct PlayerDailyRewardsTest : testing::Test {
    void claim()
    {
        player.updateLastDailyRewardReceivedTime();
        player.incrementDailyRewardPosition();
    }
    /// Why chains were drawn anew.
    std::vector<std::string> reasons()
    {
        std::vector<std::string> all;
        for (const Value& action : world.sent("action"))
            all.push_back(toText(action["source"]));
        world.forget();
        return all;
    }

    SmallWorld world;
    PlayerInfo& player = *world.player;
};

struct SavedDailyRewards : PlayerDailyRewards {
    explicit SavedDailyRewards(PlayerInfo& player) : PlayerDailyRewards(player) { setUp(); }
    using PlayerDailyRewards::restore;
    using PlayerDailyRewards::save;
};

} // namespace

TEST_F(PlayerDailyRewardsTest, eachDayInARowBringsTheNextReward)
{
    for (int day = 1; day <= 7; ++day) {
        EXPECT_TRUE(player.checkDailyRewards());
        EXPECT_EQ(player.dailyRewardPosition(), day);
        claim();
        EXPECT_FALSE(player.checkDailyRewards());
        world.pass(1 * days);
    }
    EXPECT_THAT(reasons(), ElementsAre("reset-missed-day"));
    EXPECT_EQ(player.dailyRewardChain().size(), 7U);
    EXPECT_EQ(player.dailyRewardChain()[6]->item, "zizazuvi");
    ASSERT_EQ(world.messages->queued.size(), 7U);
    EXPECT_EQ(world.messages->queued[0]["type"], Value("dailyReward"));

    EXPECT_TRUE(player.checkDailyRewards());
    EXPECT_EQ(player.dailyRewardPosition(), 1);
    EXPECT_THAT(reasons(), ElementsAre("reset-next-week"));
}

TEST_F(PlayerDailyRewardsTest, aDayBeginsAtItsTimeOnTheClockOfTheDevice)
{
    player.checkDailyRewards();
    claim(); // At noon.
    world.pass(21.5 * hours);
    EXPECT_FALSE(player.checkDailyRewards()) << "It is half past nine.";
    claim();
    world.pass(1 * hours);
    EXPECT_TRUE(player.checkDailyRewards());
    EXPECT_EQ(player.dailyRewardPosition(), 3) << "Both claims were in the day before.";

    auto clock = as<device::ManualClock>(Runtime::current().device().clock);
    clock->offsetMinutes = -60;
    EXPECT_FALSE(player.checkDailyRewards()) << "Further west it is still half past nine.";
    clock->offsetMinutes = 0;
    world.pass(1 * days);
    player.checkDailyRewards();
    EXPECT_EQ(player.dailyRewardPosition(), 1) << "A day without a claim.";
}

TEST_F(PlayerDailyRewardsTest, theChangeOfTheClocksCostsNeitherADayNorTheWeek)
{
    const auto clock = as<device::ManualClock>(Runtime::current().device().clock);
    const double start = device::ManualClock::start.millis;
    const struct {
        double summerBegins, summerEnds; // In hours from now.
        int dayBegins;                   // In seconds.
        double hoursToFirst, hoursToNext;
        int hoursFromUtc = 0;
    } cases[] = {
        {13, 9999, 1, 11.5, 10},        // Claimed at 23:30, and again after the shorter night.
        {-9999, 13, 36000, -2.5, 24.5}, // At 10:30, and a day of 25 hours later again at 10:00.
        {16, 9999, 0, 15.5, 12, -4},    // At 23:30, and again after a night without a midnight.
    };
    for (const auto& each : cases) {
        clock->summerTime = {start + each.summerBegins * hours * 1000, start + each.summerEnds * hours * 1000};
        clock->offsetMinutes = each.hoursFromUtc * 60;
        clock->setWallTime(device::ManualClock::start);
        CoreEngine::setCurrentTime({start + each.hoursToFirst * hours * 1000});
        StaticDataManager::instance()->addParsedStaticData(
            make<TweakableData>("dailyRewardResetSeconds", each.dayBegins));
        SavedDailyRewards rewards(player);
        rewards.checkDailyRewards();
        rewards.updateLastDailyRewardReceivedTime();
        rewards.incrementDailyRewardPosition();
        CoreEngine::setCurrentTime(CoreEngine::currentTime() + each.hoursToNext * hours * 1000);
        EXPECT_TRUE(rewards.checkDailyRewards()) << each.dayBegins;
        EXPECT_EQ(rewards.dailyRewardPosition(), 2) << each.dayBegins;
    }
}

TEST_F(PlayerDailyRewardsTest, whoFliesAcrossTheDateLineKeepsTheWeek)
{
    const auto clock = as<device::ManualClock>(Runtime::current().device().clock);
    const struct {
        int from, to; // In hours from UTC.
        double hoursToNext;
    } flights[] = {{12, -12, 40}, {-10, 13, 22}};
    for (const auto& [from, to, hoursToNext] : flights) {
        CoreEngine::setCurrentTime({device::ManualClock::start.millis});
        clock->offsetMinutes = from * 60;
        player.resetDailyRewards();
        player.checkDailyRewards();
        claim();
        clock->offsetMinutes = to * 60;
        EXPECT_FALSE(player.checkDailyRewards()) << from;
        world.pass(hoursToNext * hours);
        EXPECT_TRUE(player.checkDailyRewards()) << from;
        EXPECT_EQ(player.dailyRewardPosition(), 2) << from;
    }
}

TEST_F(PlayerDailyRewardsTest, otherTimeZonesBringNoMoreDays)
{
    const auto clock = as<device::ManualClock>(Runtime::current().device().clock);
    constexpr int daysPlayed = 5;
    int rewards = 0;
    for (int hour = 0; hour < daysPlayed * 24; ++hour, world.pass(1 * hours))
        for (int zone = -12; zone <= 14; ++zone) {
            clock->offsetMinutes = zone * 60;
            if (player.checkDailyRewards()) {
                claim();
                ++rewards;
            }
        }
    EXPECT_LE(rewards, daysPlayed + 1);
}

TEST_F(PlayerDailyRewardsTest, aChainThatWaitsIsNotDrawnAnewUntilTheNextDay)
{
    player.checkDailyRewards();
    const std::vector<Ref<AwardData>> chain = player.dailyRewardChain();
    world.pass(1 * hours);
    EXPECT_TRUE(player.checkDailyRewards());
    EXPECT_EQ(player.dailyRewardChain(), chain);
    world.pass(1 * days);
    EXPECT_TRUE(player.checkDailyRewards());
    EXPECT_NE(player.dailyRewardChain(), chain);
}

TEST_F(PlayerDailyRewardsTest, aRewardCountsForTheDayOnWhichItWasOffered)
{
    world.pass(21.5 * hours);
    EXPECT_TRUE(player.checkDailyRewards()) << "It is half past nine.";
    world.pass(1 * hours);
    claim();
    EXPECT_TRUE(player.checkDailyRewards());
    EXPECT_EQ(player.dailyRewardPosition(), 2);
}

TEST_F(PlayerDailyRewardsTest, theTutorialAlwaysShowsANewChain)
{
    player.checkDailyRewards();
    claim();
    EXPECT_FALSE(player.checkDailyRewards({.isTutorialTriggered = true, .showImmediately = true}));
    EXPECT_EQ(player.dailyRewardPosition(), 1);
    EXPECT_EQ(world.messages->queued.size(), 2U);

    world.define(R"({"tweakables": {"showDailyRewards": false}})");
    EXPECT_FALSE(player.checkDailyRewards({.isTutorialTriggered = true, .showImmediately = true}));
    EXPECT_EQ(world.messages->queued.size(), 2U);
}

TEST_F(PlayerDailyRewardsTest, isSavedAndMendsWhatIsMissing)
{
    SavedDailyRewards rewards(player);
    rewards.restore(parseJson(R"({"dailyRewardPosition": 0, "dailyRewardChain": []})"), {});
    EXPECT_EQ(rewards.dailyRewardChain().size(), 7U);
    EXPECT_EQ(rewards.dailyRewardPosition(), 1);

    rewards.updateLastDailyRewardReceivedTime();
    rewards.incrementDailyRewardPosition();
    Value saved = Value::record(), again = Value::record();
    rewards.save(saved);
    SavedDailyRewards loaded(player);
    loaded.restore(saved, {});
    loaded.save(again);
    EXPECT_EQ(toJson(again), toJson(saved));

    saved["dailyRewardChain"].removeAt(0);
    loaded.restore(saved, {});
    world.pass(1 * days);
    EXPECT_TRUE(loaded.checkDailyRewards());
    EXPECT_EQ(loaded.dailyRewardChain().size(), 7U);
    EXPECT_EQ(world.sent("error").at(0)["reason"], Value("badDailyRewardData"));
}

TEST_F(PlayerDailyRewardsTest, aChainThatCannotBeDrawnCostsOneDialogAndNotTheGame)
{
    const LogRecorder log; // A reported failure, which in play is the fatal dialog, still fails the test.
    world.define(R"({"MysteryBoxPool": {"dailyReward_7": {"title": "", "style": "", "entries": []}}})");
    EXPECT_FALSE(player.checkDailyRewards());
    EXPECT_TRUE(world.messages->queued.empty());
    EXPECT_TRUE(log.has("No MysteryBoxPool entries available"));
}
