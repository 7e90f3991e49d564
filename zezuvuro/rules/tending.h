#pragma once

#include "base/Events.h"

// The rules of tending: which tool a plot needs, and what the tools do to it. Helping on another farm is in
// friendHelp.h, sowing in sowing.h, and the harvest in harvest.h.

namespace zezuvuro {

using namespace base;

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

/// For a plot of the farm on screen. The harvest tool comes only after the player has seen the harvest's summary.
ToolId chooseTool(const PlotInfo& plot, bool isSummarySeen);

// These return false, and do nothing, if the plot does not need it any more.
bool waterPlant(const Ref<PlotInfo>& plot);
bool acceptFriendsHelp(const Ref<PlotInfo>& plot);
/// The mite's reward, if there is any, waits on the plot until takeMiteReward().
bool squashSpiderMite(const Ref<PlotInfo>& plot);
/// Tends the plant to the end. A player who lacks the guano sees the "not enough" dialog.
void finishWithGuano(const Ref<PlotInfo>& plot);

/// False if the reward that waits on the plot needs more room than there is.
bool hasRoomForMiteReward(const PlotInfo& plot);
void takeMiteReward(const Ref<PlotInfo>& plot);

/// Of the wait that runs now, or begins after a watering; without the pot's bonus.
int secondsBetweenWaterings(const PlotInfo& plot);

} // namespace zezuvuro
