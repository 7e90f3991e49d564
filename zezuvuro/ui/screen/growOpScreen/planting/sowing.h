#pragma once

// Paying for a seed and planting it. Each function holds the plot's record and no view, and looks at the plot again
// after any dialog: if it is gone or planted by then, nothing is taken.

#include "base/Events.h"

namespace zezuvuro {

using namespace base;

struct PlantData;
class PlotInfo;

/// Calls `onPlanted` before the global "SEED_PLANTED". A player who lacks the price is offered to buy it.
void sow(const Ref<PlantData>& seed, const Ref<PlotInfo>& plot, WeakCallback<> onPlanted = {});

/// Zizazuvi for the next one. A seed from the player's stock takes the place of the price.
int mysterySeedPrice();
/// Asks first if it costs zizazuvi.
void sowMysterySeed(const Ref<PlotInfo>& plot);

} // namespace zezuvuro
