#pragma once

#include "base/Object.h"

#include <string>
#include <vector>

namespace zezuvuro {

using namespace base;

class PlotInfo;

/// How a saved player is being read, and what has to wait until all of it is there. The player's record hands it down
/// to every record inside.
struct RestoreContext {
    /// The one who plays; otherwise a farm that is being visited, whose signatures we cannot check.
    bool isOwn = true;
    /// A worker or gizmo without a signature gets one. Otherwise it counts as forged.
    bool areUnsignedAllowed = false;
    /// Part of a whole player, who finishes what is listed below. A record that is read on its own does it at once.
    bool isWholePlayer = false;

    /// Plots whose last bud was taken before the save.
    std::vector<Ref<PlotInfo>> harvestedPlots = {};
    /// What could not be read, by name. Its saved record is kept in its place and saved back, until something else
    /// takes the place.
    std::vector<std::string> parked = {};
};

} // namespace zezuvuro
