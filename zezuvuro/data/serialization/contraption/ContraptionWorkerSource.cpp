#include "zezuvuro/data/serialization/contraption/ContraptionWorkerSource.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"

namespace zezuvuro {

ContraptionWorkerSource::ContraptionWorkerSource(Ref<ContraptionInfo> contraption, SlotId slot)
    : _contraption(std::move(contraption)), _slot(slot)
{
    _contraption->listen(
        ContraptionInfo::EVENT_WORKERS_CHANGED, method<&ContraptionWorkerSource::onWorkersChanged>(this));
}

void ContraptionWorkerSource::onWorkersChanged()
{
    dispatch(ContraptionInfo::EVENT_WORKERS_CHANGED);
}

Ref<WorkerInfo> ContraptionWorkerSource::worker() const
{
    return _contraption->getWorkerInProductSlot(_slot);
}

bool ContraptionWorkerSource::locked() const
{
    if (_contraption->isProductSlotUnlocked(_slot))
        return false;
    const Ref<UpgradeData> level = _contraption->data()->getProductSlot(_slot.value);
    return !level || level->unlockLevel > CoreEngine::playerInfo()->level();
}

bool ContraptionWorkerSource::upgradeable() const
{
    return _contraption->canUpgrade() && _slot.value == _contraption->slotCount();
}

void ContraptionWorkerSource::removeWorker()
{
    _contraption->removeWorkerFromProductSlot(_slot);
}

bool ContraptionWorkerSource::placeWorker(const Ref<WorkerInfo>& worker)
{
    SlotPosition place(_slot);
    if (locked() || !_contraption->isProductSlotUnlocked(_slot)) {
        if (!_contraption->hasEmptyProductSlot())
            return false;
        place = _contraption->getFirstEmptyProductSlot();
    }
    _contraption->setWorkerForProductSlot(place.id(), worker);
    return true;
}

// The slot's product

const std::vector<Ref<ContraptionItemInfo>>& ContraptionWorkerSource::inputs() const
{
    return _contraption->getSlotInputs(_slot);
}

int ContraptionWorkerSource::slotOutputNumber() const
{
    return _contraption->data()->getCountForProductSlot(_slot.value);
}

int ContraptionWorkerSource::xpReward() const
{
    return _contraption->data()->getXpBonusForProductSlot(_slot.value);
}

bool ContraptionWorkerSource::canUse() const
{
    return _contraption->isProductSlotEnabled(_slot);
}

std::string ContraptionWorkerSource::slotIcon() const
{
    return _contraption->data()->getProductIconIdForProductSlot(_slot.value);
}

std::string ContraptionWorkerSource::description() const
{
    return _contraption->data()->getProductTextIdForProductSlot(_slot.value);
}

std::string ContraptionWorkerSource::name() const
{
    return _contraption->data()->getProductNameIdForProductSlot(_slot.value);
}

int ContraptionWorkerSource::time() const
{
    return _contraption->getSlotRuntime(_slot);
}

} // namespace zezuvuro
