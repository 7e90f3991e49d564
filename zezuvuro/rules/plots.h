#pragma once

#include "base/Events.h"
#include "zezuvuro/data/serialization/Places.h"

// The rules of the grow room's plots and their plants.

namespace zezuvuro {

using namespace base;

struct PlantData;
class PlotInfo;
struct UpgradeData;

/// The stairs and the generator come before the first plot.
constexpr int PLOT_PANEL_START_INDEX = 2;

/// {panelIndex, plotIndex, type}: the data of the global events about a plant.
Value describePlant(const PlotInfo& plot);
/// The same with the plot itself as "plotInfo".
Value describeTending(const Ref<PlotInfo>& plot);

bool isGrowing(const PlotInfo& plot);
/// A mystery seed stays one to look at until the player taps the ripe plant.
bool isUnrevealedMysterySeed(const PlotInfo& plot);
/// True while the own player upgrades this plot's pump or light. Nothing can be planted meanwhile.
bool isEquipmentUpgrading(const PlotInfo& plot);

/// What buying the plot at this position takes. Null if no level of the generator sells it.
Ref<UpgradeData> plotPurchase(FloorNumber floor, int position);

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

/// The levels that count for the plant in the pot.
int lightLevelOfPlant(const PlotInfo& plot);
int pumpLevelOfPlant(const PlotInfo& plot);

} // namespace zezuvuro
