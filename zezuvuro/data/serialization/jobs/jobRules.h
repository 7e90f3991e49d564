#pragma once

#include "zezuvuro/data/serialization/jobs/JobInfo.h"

#include <optional>

namespace zezuvuro {

// How the own player's jobs are drawn, and what they can pay at most. All draws come from Rndm, whose state is saved:
// their order must not change, so each stands in a statement of its own.

/// A job of the kind that the board lacks: hot, mystery-seed or regular. The job that it replaces does not count for
/// those quotas, and the event job is replaced by an event job. While the definitions lack what a job needs, it is one
/// that is still to come, like one in place of a trashed job.
Ref<JobInfo> generateNewJob(const Ref<JobInfo>& jobToReplace = nullptr);
/// Built around one of the items that running features want in the event slot.
Ref<JobInfo> generateEventJob();

/// False if one of its items was withdrawn.
bool areGoodsKnown(const JobInfo& job);

struct JobRewards {
    int coins = 0;
    int experience = 0;
};

/// The most that a job with these items can have been drawn with, at the player's level or an earlier one. None if the
/// definitions have no tuning for its kind, or lack one of the items or how many are asked for.
std::optional<JobRewards> largestRewards(const JobInfo& job);

} // namespace zezuvuro
