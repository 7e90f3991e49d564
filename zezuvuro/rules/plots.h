#pragma once

#include "base/Events.h"

// The rules of the grow room's plots and their plants.

namespace zezuvuro {

using namespace base;

struct PlantData;
class PlotInfo;

bool isGrowing(const PlotInfo& plot);
/// A mystery seed stays one to look at until the player taps the ripe plant.
bool isUnrevealedMysterySeed(const PlotInfo& plot);

/// What the player's next level of mastery of a plant takes. The player may have risen since a plant was sown, and its
/// harvest counts for the level that they have by then.
struct MasteryGoal {
    static MasteryGoal of(const PlantData& plant);

    bool canRise() const { return targetYield > 0 && needed > 0; }
    /// Of a progress bar, full at the highest level.
    double progress(int harvests) const { return canRise() ? double(harvests) / needed : 1; }

    int level = 0;       ///< The one that the player has.
    int targetYield = 0; ///< Of a harvest that counts; 0 at the highest level.
    int needed = 0;      ///< So many of them bring the next level.
    int reached = 0;
};

} // namespace zezuvuro
