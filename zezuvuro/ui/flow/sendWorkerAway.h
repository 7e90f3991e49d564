#pragma once

#include "base/Object.h"

namespace zezuvuro {

class ContraptionWorkerSource;
class WorkerInfo;

/// Dismisses a worker of the player's list: see dismissWorker(). On the home map the bus leaves, and a letter with a
/// reward follows. `source` is for analytics.
void sendWorkerAway(const base::Ref<WorkerInfo>& worker, std::string_view source);
/// The same for a worker in a building's slot.
void bootFromSlot(ContraptionWorkerSource& slot);

} // namespace zezuvuro
