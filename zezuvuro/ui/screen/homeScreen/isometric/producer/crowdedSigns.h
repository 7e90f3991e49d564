#pragma once

#include "base/Object.h"

#include <vector>

namespace zezuvuro {

using namespace base;

class ZeIsometricTile;

/// People and gizmos may stand so close that their signs lie on each other. Then a bubble hides the timers around it,
/// and a timer those that take longer.
void thinOutSigns(const std::vector<Ref<ZeIsometricTile>>& tiles);

} // namespace zezuvuro
