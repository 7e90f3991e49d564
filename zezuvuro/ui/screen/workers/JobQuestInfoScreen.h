#pragma once

#include "zezuvuro/ui/screen/workers/WorkerCard.h"

namespace zezuvuro {

/// The card of a stranger who would like to stay. The last step of the job makes them one of the population, and leads
/// on to the placement screen. One who came by bus waits only for a while, and can be turned down.
///
/// Layout "jobQuestInfoScreen", with "stepCount" for jobs of several steps.
class JobQuestInfoScreen : public WorkerCard {
public:
    /// Opens nothing if the worker has no job.
    static void open(const Request& request);

private:
    void setup() override;
    void onContinue() override;
    void freeWorker();
    void onTrashConfirmed();
};

} // namespace zezuvuro
