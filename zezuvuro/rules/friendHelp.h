#pragma once

#include "base/Events.h"

namespace zezuvuro {

using namespace base;

class PlotInfo;

/// True if the day's limits allow the player to water one more plant on the visited farm.
bool mayHelpVisitedFarm();

/// Waters a plant of the visited farm. Contests, quests and achievements count it, and the player gets a reward, when
/// the backend has accepted the help, wherever the player is by then. Returns false if the plant cannot be helped now.
bool helpWithPlant(const Ref<PlotInfo>& plot);

} // namespace zezuvuro
