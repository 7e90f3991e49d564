#include "zezuvuro/data/serialization/contraption/SlackerWorkerSource.h"

#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/data/serialization/worker/WorkerInfo.h"

namespace zezuvuro {

SlackerWorkerSource::SlackerWorkerSource(Ref<ContraptionInfo> contraption, Ref<WorkerInfo> worker)
    : _contraption(std::move(contraption)), _worker(std::move(worker))
{
}

void SlackerWorkerSource::removeSlacker()
{
    notBuilt();
}

void SlackerWorkerSource::replaceSlacker(const Ref<WorkerInfo>&)
{
    notBuilt();
}

} // namespace zezuvuro
