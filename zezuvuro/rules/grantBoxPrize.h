#pragma once

#include "base/Callback.h"

namespace zezuvuro {

using namespace base;

struct AwardData;

/// Grants what was drawn from a mystery box, and calls `takeBox` in the same step. Returns false, and leaves the box,
/// if the prize cannot be granted.
bool grantBoxPrize(const Ref<AwardData>& prize, std::string_view boxId, bool sendToGiftBox, Callback<> takeBox);

} // namespace zezuvuro
