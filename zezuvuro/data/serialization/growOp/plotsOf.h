#pragma once

#include "zezuvuro/data/serialization/PlayerInfo.h"

namespace zezuvuro {

/// Those of all floors.
inline std::vector<Ref<PlotInfo>> plotsOf(const PlayerInfo& farm)
{
    std::vector<Ref<PlotInfo>> plots;
    for (const Ref<GrowOpFloorInfo>& floor : farm.growOpFloors())
        plots.insert(plots.end(), floor->plotList().begin(), floor->plotList().end());
    return plots;
}

} // namespace zezuvuro
