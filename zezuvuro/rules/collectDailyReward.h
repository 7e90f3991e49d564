#pragma once

#include "zezuvuro/rules/PendingReward.h"

namespace zezuvuro {

/// Counts today's reward as collected. It is promised to the player until its show is over.
Ref<PendingReward> collectDailyReward(const Ref<AwardData>& award);

} // namespace zezuvuro
