#pragma once

#include "base/Object.h"

#include <vector>

namespace zezuvuro {

using namespace base;

class ZeIsometricTile;

/// People, gizmos and buildings may stand so close that their signs lie on each other. Then a bubble hides the timers
/// around it. Among people and gizmos, a timer also hides those that take longer.
void thinOutSigns(const std::vector<Ref<ZeIsometricTile>>& tiles);

} // namespace zezuvuro
