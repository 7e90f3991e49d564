#include "backend/FarmClock.h"
#include "backend/social/Profiles.h"

#include <gtest/gtest.h>

using namespace backend;

namespace {

constexpr double hour = 3'600'000, year = 365 * 24 * hour;

/// A farm that is played by a clock which the test sets. All times are from the day of its first game.
struct FarmClockTest : testing::Test {
    /// The farm's time in a game that starts by this clock, and ends with a save.
    double playAt(double systemMillis)
    {
        system = today + systemMillis;
        FarmClock clock(players.database(), [this] { return system; });
        clock();
        system += hour;
        const double now = clock();
        Profiles(players.database()).noteRecord(player.uid, base::Value::record(), now);
        return now - today;
    }

    const double today = 57 * year;
    double system = 0;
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
    EXPECT_EQ(playAt(hour), 2 * hour);
    system = 0; // 1970: an empty battery.
    FarmClock clock(players.database(), [this] { return system; });
    EXPECT_EQ(clock() - today, 2 * hour);
    system += hour;
    EXPECT_EQ(clock() - today, 3 * hour);
    system = today + 2.5 * hour; // The network has set it.
    EXPECT_EQ(clock() - today, 3 * hour);
    system += hour;
    EXPECT_EQ(clock() - today, 3.5 * hour);
}
