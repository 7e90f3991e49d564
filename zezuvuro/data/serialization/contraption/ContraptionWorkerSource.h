#pragma once

#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"
#include "zezuvuro/data/serialization/contraption/IWorkerSource.h"

namespace zezuvuro {

/// A product slot of a building as a place for workers. The building may not have the slot yet.
class ContraptionWorkerSource : public IWorkerSource {
public:
    ContraptionWorkerSource(Ref<ContraptionInfo> contraption, SlotId slot);

    const Ref<ContraptionInfo>& contraption() const { return _contraption; }
    SlotId slotIndex() const { return _slot; }

    Ref<WorkerInfo> worker() const override;
    bool locked() const override;
    bool upgradeable() const override;

    void removeWorker();
    /// Puts the worker into this slot, or if it is locked into the first empty one. Returns false if there is none.
    bool placeWorker(const Ref<WorkerInfo>& worker);

    // The slot's product
    const std::vector<Ref<ContraptionItemInfo>>& inputs() const;
    int slotOutputNumber() const;
    int xpReward() const;
    bool canUse() const;
    std::string slotIcon() const;
    std::string description() const;
    std::string name() const;
    /// Seconds.
    int time() const;

private:
    void onWorkersChanged();

    Ref<ContraptionInfo> _contraption;
    SlotId _slot;
};

} // namespace zezuvuro
