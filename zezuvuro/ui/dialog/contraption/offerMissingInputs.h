#pragma once

#include "base/Callback.h"
#include "zezuvuro/data/serialization/Places.h"

namespace zezuvuro {

using namespace base;

class ContraptionInfo;

/// Offers to buy what the player lacks for one run of a building's product, and then calls `start`.
void offerMissingInputs(ContraptionInfo& contraption, SlotId slot, Callback<> start);

} // namespace zezuvuro
