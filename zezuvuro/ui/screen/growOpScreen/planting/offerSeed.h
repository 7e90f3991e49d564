#pragma once

#include "base/Object.h"

// The way from a seed that the player has dropped to the planted one, with the dialogs in between.

namespace zezuvuro {

using namespace base;

struct PlantData;
class PlotInfo;

/// A player who lacks the coins is offered to buy them.
void sowOrOffer(const Ref<PlantData>& seed, const Ref<PlotInfo>& plot);
/// Asks first if the seed costs zizazuvi.
void offerMysterySeed(const Ref<PlotInfo>& plot);

} // namespace zezuvuro
