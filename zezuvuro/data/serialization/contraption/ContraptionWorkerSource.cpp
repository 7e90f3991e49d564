#include "zezuvuro/data/serialization/contraption/ContraptionWorkerSource.h"

#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/data/serialization/worker/WorkerInfo.h"

namespace zezuvuro {

ContraptionWorkerSource::ContraptionWorkerSource(Ref<ContraptionInfo> contraption, SlotId slot)
    : _contraption(std::move(contraption)), _slot(slot)
{
}

Ref<WorkerInfo> ContraptionWorkerSource::worker() const
{
    notBuilt();
}

bool ContraptionWorkerSource::locked() const
{
    notBuilt();
}

bool ContraptionWorkerSource::upgradeable() const
{
    notBuilt();
}

void ContraptionWorkerSource::removeWorker()
{
    notBuilt();
}

bool ContraptionWorkerSource::placeWorker(const Ref<WorkerInfo>&)
{
    notBuilt();
}

const std::vector<Ref<ContraptionItemInfo>>& ContraptionWorkerSource::inputs() const
{
    notBuilt();
}

int ContraptionWorkerSource::slotOutputNumber() const
{
    notBuilt();
}

int ContraptionWorkerSource::xpReward() const
{
    notBuilt();
}

bool ContraptionWorkerSource::canUse() const
{
    notBuilt();
}

std::string ContraptionWorkerSource::slotIcon() const
{
    notBuilt();
}

std::string ContraptionWorkerSource::description() const
{
    notBuilt();
}

std::string ContraptionWorkerSource::name() const
{
    notBuilt();
}

int ContraptionWorkerSource::time() const
{
    notBuilt();
}

} // namespace zezuvuro
