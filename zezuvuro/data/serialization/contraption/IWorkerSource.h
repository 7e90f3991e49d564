#pragma once

#include "base/Events.h"

namespace zezuvuro {

using namespace base;

class WorkerInfo;

/// A place in a building's dialog that a worker can be dragged to or from. It dispatches
/// ContraptionInfo::EVENT_WORKERS_CHANGED on itself.
class IWorkerSource : public EventDispatcher {
public:
    /// Null if nobody is there.
    virtual Ref<WorkerInfo> worker() const = 0;
    /// True if no worker can be dropped here.
    virtual bool locked() const = 0;
    /// True for the place that the building's next upgrade would add.
    virtual bool upgradeable() const = 0;
};

} // namespace zezuvuro
