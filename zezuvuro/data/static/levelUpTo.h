#pragma once

#include "zezuvuro/data/static/UpgradeData.h"

namespace zezuvuro {

/// What a building of this level can do. If the level was withdrawn, that is what the highest one below it can. Null if
/// there is none.
Ref<UpgradeData> levelUpTo(std::string_view type, int level);

} // namespace zezuvuro
