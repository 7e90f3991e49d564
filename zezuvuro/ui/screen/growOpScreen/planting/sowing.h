#pragma once

#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/rules/sowing.h"

// The former names of some rules, until their last callers have moved on.

namespace zezuvuro {

inline bool isEquipmentUpgrading(const PlotInfo& plot)
{
    return plot.isEquipmentUpgrading();
}

inline void sow(const Ref<PlantData>& seed, const Ref<PlotInfo>& plot, const WeakCallback<>& /*onPlanted*/)
{
    sow(*seed, plot);
}

inline void sowMysterySeed(const Ref<PlotInfo>& plot)
{
    sowMysterySeed(plot, mysterySeedPrice());
}

} // namespace zezuvuro
