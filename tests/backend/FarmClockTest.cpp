#include "backend/FarmClock.h"
#include "backend/social/Profiles.h"

#include <gtest/gtest.h>

using namespace backend;

namespace {

constexpr double hour = 3'600'000, year = 365 * 24 * hour;

/// A farm that is played by a clock which the test sets. All times are from the day of its first game.
struct FarmClockTest : testing::Test {
    FarmClock start()
    {
        return FarmClock(players.database(), [this] { return system; }, [this] { return uptime; });
    }
    void pass(double millis)
    {
        system += millis;
        uptime += millis;
    }
    /// The farm's time in a game that starts by this clock, and ends an hour later with a save.
    double playAt(double systemMillis)
    {
        system = today + systemMillis;
        FarmClock clock = start();
        clock();
        pass(hour);
        const double now = clock();
        Profiles(players.database()).noteRecord(player.uid, base::Value::record(), now);
        return now - today;
    }

    const double today = 57 * year;
    double system = 0;
    double uptime = 0;
    PlayerStore players{":memory:"};
    const backend::Player player = players.findOrAdd("desktop", "me", "{}");
};

} // namespace

TEST_F(FarmClockTest, timeGoesOnAfterAnEveningInTheNextYear)
{
    EXPECT_EQ(playAt(0), hour);
    EXPECT_EQ(playAt(year), year + hour);
    EXPECT_EQ(playAt(2 * hour), year + 2 * hour) << "The clock is right again.";
    EXPECT_EQ(playAt(10 * hour), year + 10 * hour) << "Plants grow while the game is closed.";
    EXPECT_EQ(playAt(year + 11 * hour), year + 12 * hour) << "Here the clock has caught up.";
}

TEST_F(FarmClockTest, aClockThatStartsInThePastTakesNothing)
{
    EXPECT_EQ(playAt(0), hour);
    EXPECT_EQ(playAt(-30 * year), 2 * hour);
    EXPECT_EQ(playAt(24 * hour), 25 * hour) << "The network has set it.";
}

TEST_F(FarmClockTest, aMachineWhoseClockIsSetOnlyAfterTheStartMovesNothing)
{
    EXPECT_EQ(playAt(year), year + hour);
    EXPECT_EQ(playAt(2 * hour), year + 2 * hour);
    EXPECT_EQ(playAt(-30 * year), year + 3 * hour);
    system = 0; // 1970: an empty battery.
    FarmClock clock = start();
    EXPECT_EQ(clock() - today, year + 3 * hour);
    pass(hour);
    EXPECT_EQ(clock() - today, year + 4 * hour);
    system = today + 10 * hour; // The network has set it.
    EXPECT_EQ(clock() - today, year + 9 * hour) << "Plants have grown while the machine was off.";
    pass(hour);
    EXPECT_EQ(clock() - today, year + 10 * hour);
}

TEST_F(FarmClockTest, aClockThatIsSetDuringTheGameMovesNothing)
{
    system = today;
    FarmClock clock = start();
    for (const double setTo : {-hour, -1000.0, -2 * hour, -hour}) {
        clock();
        system = today + setTo;
        EXPECT_EQ(clock(), today) << setTo;
    }
    system = today - 1000;
    pass(hour);
    EXPECT_EQ(clock(), today + hour);
}
