#pragma once

#include "base/Events.h"

namespace zezuvuro {

using namespace base;

class WorkerInfo;

/// A place in a building's dialog that a worker can be dragged to or from. It dispatches
/// ContraptionInfo::EVENT_WORKERS_CHANGED on itself.
class IWorkerSource : public EventDispatcher {
public:
    /// Empty for an empty place.
    virtual Ref<WorkerInfo> worker() const = 0;
    /// Takes nobody.
    virtual bool locked() const = 0;
    /// The place that the next upgrade of the building would add.
    virtual bool upgradeable() const = 0;
};

} // namespace zezuvuro
