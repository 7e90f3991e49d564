#pragma once

#include "base/Object.h"

namespace zezuvuro {

class WorkerInfo;

/// Takes a worker of the player's list off the farm for good: out of the list, the storage and the map. On the home map
/// the bus leaves and a letter with a reward follows. `source` is for analytics.
void sendWorkerAway(const base::Ref<WorkerInfo>& worker, std::string_view source);

} // namespace zezuvuro
