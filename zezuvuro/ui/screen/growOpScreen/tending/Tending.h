#pragma once

// The rules of tending: which tool a plot needs, and what each tool does to it.

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

struct PendingSpiderMiteRewardData;
class PlotInfo;

enum ToolId {
    TOOL_NONE = -1,
    TOOL_WATER,
    TOOL_GUANO,
    TOOL_HARVEST,
    TOOL_SPIDER_MITE,
    TOOL_HELP,
    TOOL_HELP_DISABLED,
    TOOL_ACCEPT_HELP,
    TOOL_MYSTERY_SEED,
};

/// On the tool, with {pendingSpiderMiteRewardData, plotInfo}.
constexpr std::string_view EVENT_SPIDER_MITE_COLLECTED = "EVENT_SPIDER_MITE_COLLECTED";

/// For a plot of the farm on screen. The harvest tool comes only after the player has seen the harvest's summary.
ToolId chooseTool(const PlotInfo& plot, bool isSummarySeen);

/// Does nothing if the tool no longer fits the plot. Watering, guano and help are dispatched twice: on `tool` before
/// the plot changes, so that the plant can still play the stage that it is in, and globally when they are done.
void applyTool(ToolId id, const Ref<PlotInfo>& plot, EventDispatcher& tool);

/// Of the wait that runs now, or begins after a watering; without the pot's bonus.
int secondsBetweenWaterings(const PlotInfo& plot);

/// Grants what a mite left behind and lets it bounce away from a point of the stage. If it has no room, it goes on
/// waiting on the plot, and the player is asked to make room or throw it away.
void collectSpiderMiteReward(const Ref<PlotInfo>& plot, Ref<PendingSpiderMiteRewardData> reward, Point from);

} // namespace zezuvuro
