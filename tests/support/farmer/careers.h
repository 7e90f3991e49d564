#pragma once

#include "tests/support/farmer/QuickFarmer.h"

namespace zezuvuro {

// What the content's numbers do to a player: from the first level to the last, and in the karma contests.

struct LevelPlayed {
    QuickFarmer::Account account;
    double coinsLeft = 0;
    double bonusOfAWorker = 0; ///< The average in the buildings, at the end of the level.
};
/// One entry a level, from the first on. There are fewer if one is out of reach. `seed` decides the luck.
std::vector<LevelPlayed> playAllLevels(QuickFarmer::Care care, std::uint32_t seed = 1);
/// Of each level, on average over games with different luck.
std::vector<double> averageMinutes(QuickFarmer::Care care, std::uint32_t games = 5);

/// Keys of the definitions that the level unlocks.
std::vector<std::string> newsOf(int level);

/// How often a day somebody looks in, and for how long.
struct Routine {
    std::string_view tier; ///< Of a contest that such players should reach.
    std::vector<int> hours;
    int minutes = 0;
};
extern const std::vector<Routine> routines;

/// What a contest pays to somebody with that routine: one number for each of its actions.
using Karma = std::vector<int>;
/// For a keen player who is at one of these levels when a contest begins.
struct Contestant {
    int level = 0;
    Value farm;
};
/// From the level that opens the contests on.
std::vector<Contestant> trainContestants();
Karma playContest(const Contestant& contestant, const Value& contest, double hours, const Routine& routine);
/// What the tier of the routine should ask for at least: less than a program earns at the level where it earns least,
/// since nobody plays as steadily.
int fairKarma(const std::vector<Karma>& atEachLevel);

} // namespace zezuvuro
