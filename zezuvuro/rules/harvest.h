#pragma once

#include "base/Object.h"

namespace zezuvuro {

using namespace base;

class PlotInfo;

// The harvest, one unit of the plant's yield after the other: PlayerInfo::harvestBud() credits each.

/// False for a plant whose buds go into a stash that is full.
bool canPickBud(const PlotInfo& plot);
/// Call after the last one: it counts for the player's mastery, and empties the plot.
void endHarvest(const Ref<PlotInfo>& plot);

} // namespace zezuvuro
