#pragma once

#include "zezuvuro/data/static/UpgradeData.h"

namespace zezuvuro {

/// What something of this level can do. If the level was withdrawn, the one below serves in its place, or the next one
/// where there is none. A type that has no levels at all does nothing.
Ref<UpgradeData> servingLevel(std::string_view type, int level, int floor = -1);

} // namespace zezuvuro
