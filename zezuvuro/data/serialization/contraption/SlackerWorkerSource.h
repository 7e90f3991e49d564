#pragma once

#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"
#include "zezuvuro/data/serialization/contraption/IWorkerSource.h"

namespace zezuvuro {

/// An idle worker who is offered to a building: a slacker from the map, or one from worker storage.
class SlackerWorkerSource : public IWorkerSource {
public:
    SlackerWorkerSource(Ref<ContraptionInfo> contraption, Ref<WorkerInfo> worker);

    /// Empty once the worker has found a place.
    Ref<WorkerInfo> worker() const override { return _worker; }
    bool locked() const override { return false; }
    bool upgradeable() const override { return false; }

    /// The worker has gone into an empty slot.
    void removeSlacker();
    /// The worker has taken the place of this one, who takes theirs.
    void replaceSlacker(const Ref<WorkerInfo>& newWorker);

private:
    void onWorkersChanged();

    Ref<ContraptionInfo> _contraption;
    Ref<WorkerInfo> _worker;
};

} // namespace zezuvuro
