#pragma once

#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/rules/tending.h"

// The former name of some rules, until their last callers have moved on.

namespace zezuvuro {

inline void applyTool(ToolId tool, const Ref<PlotInfo>& plot, EventDispatcher& /*tool*/)
{
    if (tool == TOOL_WATER)
        waterPlant(plot);
    else if (tool == TOOL_SPIDER_MITE && squashSpiderMite(plot) && plot->potentialSpiderMiteReward())
        takeMiteReward(plot);
}

} // namespace zezuvuro
