#pragma once

#include "base/Object.h"

#include <algorithm>
#include <vector>

namespace zezuvuro {

using namespace base;

class PlotInfo;
struct AwardData;

/// How a saved player is restored, and what has to wait until all records are. PlayerInfo passes it on to every record
/// that it contains.
struct RestoreContext {
    /// False for a visited farm, whose signatures cannot be checked.
    bool isOwn = true;
    /// True if workers and gizmos without a signature are signed. Otherwise they count as forged.
    bool areUnsignedAllowed = false;
    /// True if PlayerInfo ends the harvests listed below. A plot that is restored alone ends its harvest at once.
    bool isWholePlayer = false;

    /// Plots that were saved after their last bud was taken, but before the harvest had ended.
    std::vector<Ref<PlotInfo>> harvestedPlots = {};
    /// What was put into buildings whose product does not exist any more, and harvests that had to make way for others.
    /// The own player gets it back.
    std::vector<Ref<AwardData>> returnedGoods = {};
};

/// A saved record may have any number as a level. This one can still grow.
constexpr int savedLevel(int level, int lowest = 1)
{
    return std::clamp(level, lowest, 1'000'000);
}

} // namespace zezuvuro
