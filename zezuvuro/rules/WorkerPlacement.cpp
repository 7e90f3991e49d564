#include "zezuvuro/rules/WorkerPlacement.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

namespace {

Ref<PlayerInfo> player()
{
    return CoreEngine::playerInfo();
}

bool isUpgrading(const ContraptionInfo& building)
{
    return player()->upgradeInfo()->isCurrentlyUpgrading(UpgradeBuildingIdentifier(building.data()->key()));
}

/// Whether somebody else waits for the place that the building's upgrade adds.
bool isNextPlacePromised(const ContraptionInfo& building)
{
    return !!player()->getWorkerAwaitingUpgrade(building.data()->key());
}

void takeOffMap(const WorkerInfo& worker)
{
    player()->homeIsometricGridInfo()->removeSlackerWorkerMapItem(worker);
    player()->homeIsometricGridInfo()->removeJobChainWorkerMapItem(worker);
}

} // namespace

Ref<ContraptionInfo> targetContraption(const WorkerInfo& worker)
{
    return player()->findContraptionForWorker(*worker.data());
}

int weakestBonus(const ContraptionInfo& contraption)
{
    int weakest = 0;
    for (int slot = 0; slot < contraption.slotCount(); ++slot) {
        const Ref<WorkerInfo> worker = contraption.getWorkerInProductSlot(SlotId(slot));
        if (!worker)
            return 0;
        if (weakest == 0 || worker->bonusValue() < weakest)
            weakest = worker->bonusValue();
    }
    return weakest;
}

Assignment checkAssignment(const WorkerInfo& worker)
{
    const Ref<ContraptionInfo> target = targetContraption(worker);
    if (!target)
        return Assignment::noTrade;
    const bool isUpgraded = isUpgrading(*target);
    if (!isUpgraded && target->level() == 0)
        return Assignment::unbuilt;
    if (!isUpgraded && !target->hasEmptyProductSlot() && worker.state() == WorkerInfo::WS_PENDING_ASSIGNMENT)
        return Assignment::noRoom;
    if (isUpgraded && !target->hasEmptyProductSlot() && isNextPlacePromised(*target))
        return Assignment::promised;
    if (target->isRunning() || target->isCompleted())
        return Assignment::producing;
    if (target->hasPendingMaintenance())
        return Assignment::needsMaintenance;
    if (target->isInMaintenance())
        return Assignment::inMaintenance;
    return isUpgraded ? Assignment::upgrading : Assignment::possible;
}

bool hasPlaceFor(const WorkerInfo& newcomer)
{
    const Ref<ContraptionInfo> target = targetContraption(newcomer);
    const bool hasWork =
        target && (target->hasEmptyProductSlot() || (isUpgrading(*target) && !isNextPlacePromised(*target)));
    return hasWork || !player()->slackerCapacityReached() || player()->hasRoomInWorkerStorage();
}

SlotPosition assignToContraption(const Ref<WorkerInfo>& worker)
{
    const Ref<ContraptionInfo> target = targetContraption(*worker);
    const std::string& key = target->data()->key();
    const SlotPosition slot = target->getFirstEmptyProductSlot();
    const bool isNewHere = worker->source() != key;

    SaveManager::Operation operation;
    takeOffMap(*worker);
    player()->removeWorkerInfo(worker->id(), key);
    target->setWorkerForProductSlot(slot.id(), worker);
    globalEvents()->dispatch(Events::EVENT_WORKERS_CHANGED);
    if (isNewHere)
        globalEvents()->dispatch(
            Events::WORKER_ASSIGNED, Value::record({{"worker", worker->data()->key()}, {"assignment", key}}));
    return slot;
}

void leaveWaitingPlace(const WorkerInfo& worker)
{
    if (player()->busStopWorkerId() == worker.id())
        player()->clearCurrentBusStopWorker(PlayerInfo::Visitor::staysOnFarm);
    else
        player()->homeIsometricGridInfo()->removeJobChainWorkerMapItem(worker);
}

void becomeSlacker(const Ref<WorkerInfo>& worker)
{
    const SaveManager::Operation operation;
    worker->setAsSlacker(player()->removeWorkerFromStorage(numberToText(worker->id()), 1, "mapMove"));
    globalEvents()->dispatch(Events::WORKER_ASSIGNED,
        Value::record({{"worker", worker->data()->key()}, {"assignment", "slacker"},
            {"busStop", player()->busStopWorkerId() == worker->id()}}));
    leaveWaitingPlace(*worker);
}

bool canBeStored(const WorkerInfo& worker)
{
    const SlackerData& slacker = worker.data()->slackerData;
    if (worker.state() == WorkerInfo::WS_PENDING_ASSIGNMENT)
        return true;
    if (worker.state() == WorkerInfo::WS_IN_STORAGE || worker.isSlackerCollectReady())
        return false;
    if (slacker.slackerType == "contraption")
        return (slacker.hasUseLimit() && worker.isMaintenanceRequired()) || worker.slackerTime()->finished();
    const bool slacksWithoutProduct = slacker.slackerType == "none" && worker.state() == WorkerInfo::WS_SLACKING_OFF;
    return slacker.slackerType == "repeater" || slacksWithoutProduct;
}

void storeWorker(const Ref<WorkerInfo>& worker)
{
    const bool isAtBusStop = player()->busStopWorkerId() == worker->id();
    SaveManager::Operation operation;
    takeOffMap(*worker);
    player()->addWorkerToStorage(
        numberToText(worker->id()), 1, isAtBusStop ? "workerPlacementScreen_busStop" : "workerPlacementScreen");
    globalEvents()->dispatch(Events::WORKER_ASSIGNED,
        Value::record({{"worker", worker->data()->key()}, {"assignment", "storage"}, {"busStop", isAtBusStop}}));
    if (isAtBusStop)
        player()->clearCurrentBusStopWorker(PlayerInfo::Visitor::staysOnFarm);
}

} // namespace zezuvuro
