#pragma once

#include "tests/support/SmallWorld.h"
#include "zezuvuro/core/quests/JobChainManager.h"

namespace zezuvuro {

/// Lets workers ask for two to four mints. Without it, nobody in a SmallWorld can think of a job.
inline Ref<JobChainManager> allowWorkerJobs(SmallWorld& world)
{
    world.define(R"({"JobItemSettings": {"mint": {"0": {"min": 2, "max": 4}}}})");
    return JobChainManager::instance();
}

} // namespace zezuvuro
