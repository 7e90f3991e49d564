#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"

#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/data/serialization/worker/WorkerInfo.h"

namespace zezuvuro {

ContraptionInfo::ContraptionInfo(std::string_view key, int id)
    : _data(ContraptionData::getContraptionDataById(key))
    , _id(id)
    , _stateTime(own(make<Countdown>(method<&ContraptionInfo::onStateTimeFinished>(this))))
{
}

void ContraptionInfo::initialize()
{
    notBuilt();
}

std::string ContraptionInfo::typedId() const
{
    notBuilt();
}

std::string ContraptionInfo::subSourceId() const
{
    notBuilt();
}

std::string ContraptionInfo::icon() const
{
    notBuilt();
}

int ContraptionInfo::artState() const
{
    notBuilt();
}

int ContraptionInfo::getTimeLeftInSeconds() const
{
    notBuilt();
}

int ContraptionInfo::getTotalTimeInSeconds() const
{
    notBuilt();
}

void ContraptionInfo::startProduction(SlotId)
{
    notBuilt();
}

bool ContraptionInfo::hasResourcesToRunProductSlot(SlotId)
{
    notBuilt();
}

Ref<AwardData> ContraptionInfo::collect(std::uint32_t)
{
    notBuilt();
}

SlotId ContraptionInfo::activeSlotId() const
{
    notBuilt();
}

Ref<ItemObject> ContraptionInfo::getSlotOutput(SlotId, std::uint32_t)
{
    notBuilt();
}

const std::vector<Ref<ContraptionItemInfo>>& ContraptionInfo::getSlotInputs(SlotId)
{
    notBuilt();
}

int ContraptionInfo::getSlotRuntime(SlotId) const
{
    notBuilt();
}

void ContraptionInfo::startMaintenance()
{
    notBuilt();
}

int ContraptionInfo::getMaintenanceTime() const
{
    notBuilt();
}

std::vector<InputResourceData> ContraptionInfo::getMaintenanceInputResources() const
{
    notBuilt();
}

int ContraptionInfo::maintenanceIntervalTotal() const
{
    notBuilt();
}

void ContraptionInfo::forceMaintenanceState()
{
    notBuilt();
}

void ContraptionInfo::upgrade()
{
    notBuilt();
}

bool ContraptionInfo::canUpgrade() const
{
    notBuilt();
}

Ref<ContraptionProductSlotInfo> ContraptionInfo::getProductSlotInfo(SlotPosition) const
{
    notBuilt();
}

void ContraptionInfo::setWorkerForProductSlot(SlotId, const Ref<WorkerInfo>&)
{
    notBuilt();
}

void ContraptionInfo::removeWorkerFromProductSlot(SlotId)
{
    notBuilt();
}

Ref<WorkerInfo> ContraptionInfo::getWorkerInProductSlot(SlotId) const
{
    notBuilt();
}

int ContraptionInfo::numWorkers() const
{
    notBuilt();
}

bool ContraptionInfo::hasEmptyProductSlot() const
{
    notBuilt();
}

SlotPosition ContraptionInfo::getFirstEmptyProductSlot() const
{
    notBuilt();
}

bool ContraptionInfo::isEmpty() const
{
    notBuilt();
}

bool ContraptionInfo::isProductSlotEnabledForLevel(SlotPosition) const
{
    notBuilt();
}

void ContraptionInfo::receiveFromContraptionSource(const Ref<ContraptionWorkerSource>&, SlotId)
{
    notBuilt();
}

void ContraptionInfo::receivePendingWorker(const Ref<SlackerWorkerSource>&, SlotId)
{
    notBuilt();
}

bool ContraptionInfo::hasInitialWorker() const
{
    notBuilt();
}

Value ContraptionInfo::serialize() const
{
    notBuilt();
}

void ContraptionInfo::deserialize(const Value&, RestoreContext&)
{
    notBuilt();
}

void ContraptionInfo::onStateTimeFinished()
{
    notBuilt();
}

void ContraptionInfo::addInitialWorker()
{
    notBuilt();
}

} // namespace zezuvuro
