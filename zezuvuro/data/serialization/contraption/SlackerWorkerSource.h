#pragma once

#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"
#include "zezuvuro/data/serialization/contraption/IWorkerSource.h"

namespace zezuvuro {

/// An idle worker who is offered to a building: a slacker from the map, or one from worker storage.
class SlackerWorkerSource : public IWorkerSource {
public:
    SlackerWorkerSource(Ref<ContraptionInfo> contraption, Ref<WorkerInfo> worker);

    /// Null once the worker has been taken into a slot.
    Ref<WorkerInfo> worker() const override { return _worker; }
    bool locked() const override { return false; }
    bool upgradeable() const override { return false; }

    /// Call when the worker is put into an empty slot.
    void removeSlacker();
    /// Call when the worker replaces `newWorker` in a slot. The new worker takes the other's place on the map or in
    /// storage.
    void replaceSlacker(const Ref<WorkerInfo>& newWorker);

private:
    void onWorkersChanged();

    Ref<ContraptionInfo> _contraption;
    Ref<WorkerInfo> _worker;
};

} // namespace zezuvuro
