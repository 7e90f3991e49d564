#include "zezuvuro/data/serialization/player/PlayerWorkers.h"

#include "base/Doubtful.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/player/capacityAt.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/RecordSigning.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/SlackerCapacityData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

namespace zezuvuro {

namespace {

template <class Test> Ref<WorkerInfo> findWorker(const std::vector<Ref<WorkerInfo>>& workers, Test&& test)
{
    for (const Ref<WorkerInfo>& worker : workers)
        if (test(*worker))
            return worker;
    return nullptr;
}

/// A guest at the bus stop whose job is done stays with the player. While their definition is missing somebody else
/// comes to the bus stop, so they are in storage when it is back.
void storeMissingGuest(const Value& savedWorkers, const Value& guest)
{
    for (Value worker : savedWorkers.items())
        if (guest.isNumber() && worker.isRecord() && worker["id"] == guest
            && worker["state"] == Value(WorkerInfo::WS_PENDING_ASSIGNMENT)
            && !WorkerData::getWorkerById(toText(worker["dataId"])))
            worker.set("state", WorkerInfo::WS_IN_STORAGE);
}

void announceStorage(int change)
{
    auto update = make<PlayerInfoUpdateEventData>();
    update->workerStorageChanged = true;
    update->workerStorageChangedAmount = change;
    announce(update);
}

} // namespace

// The list

void PlayerWorkers::addWorkerInfo(const Ref<WorkerInfo>& worker)
{
    if (!std::ranges::count(_workers, worker))
        _workers.push_back(worker);
}

Ref<WorkerInfo> PlayerWorkers::addWorkerInfoByKey(std::string_view workerKey)
{
    auto worker = make<WorkerInfo>(workerKey, nextWorkerId());
    addWorkerInfo(worker);
    return worker;
}

Ref<WorkerInfo> PlayerWorkers::getWorkerInfo(int workerId) const
{
    return findWorker(_workers, [&](const WorkerInfo& worker) { return worker.id() == workerId; });
}

Ref<WorkerInfo> PlayerWorkers::removeWorkerInfo(int workerId, std::string_view source)
{
    Ref<WorkerInfo> worker = getWorkerInfo(workerId);
    if (!worker)
        return nullptr;
    if (workerId == player().busStopWorkerId())
        player().clearCurrentBusStopWorker();
    const bool isStored = worker->state() == WorkerInfo::WS_IN_STORAGE;
    if (isStored)
        removeWorkerFromStorage(numberToText(workerId), 1, source);
    std::erase(_workers, worker);
    if (isStored || worker->state() == WorkerInfo::WS_SLACKING_OFF)
        worker->stopSlacking();
    flagForSave();
    return worker;
}

int PlayerWorkers::getNumWorkersByKey(std::string_view workerKey) const
{
    return static_cast<int>(std::ranges::count_if(
        _workers, [&](const Ref<WorkerInfo>& worker) { return worker->data()->key() == workerKey; }));
}

Ref<WorkerInfo> PlayerWorkers::getLimboWorker() const
{
    return findWorker(_workers, [&](const WorkerInfo& worker) {
        return worker.state() == WorkerInfo::WS_PENDING_ASSIGNMENT && worker.id() != player().busStopWorkerId()
            && !player().homeIsometricGridInfo()->jobChainWorkerMapItemExists(worker);
    });
}

Ref<WorkerInfo> PlayerWorkers::getWorkerAwaitingUpgrade(std::string_view contraptionKey) const
{
    return findWorker(_workers, [&](const WorkerInfo& worker) {
        return worker.state() == WorkerInfo::WS_PENDING_UPGRADE && worker.data()->contraption == contraptionKey;
    });
}

// Slackers

std::vector<Ref<WorkerInfo>> PlayerWorkers::getSlackers() const
{
    std::vector<Ref<WorkerInfo>> slackers = _workers;
    std::erase_if(
        slackers, [](const Ref<WorkerInfo>& worker) { return worker->state() != WorkerInfo::WS_SLACKING_OFF; });
    return slackers;
}

int PlayerWorkers::getNumSlackers() const
{
    return static_cast<int>(getSlackers().size());
}

std::vector<Ref<WorkerInfo>> PlayerWorkers::getAvailableSlackersForContraption(std::string_view contraptionKey) const
{
    std::vector<Ref<WorkerInfo>> slackers = getSlackers();
    std::erase_if(
        slackers, [&](const Ref<WorkerInfo>& worker) { return worker->data()->contraption != contraptionKey; });
    std::ranges::stable_sort(slackers, {}, [](const Ref<WorkerInfo>& worker) { return worker->bonusValue(); });
    return slackers;
}

bool PlayerWorkers::slackerCapacityReached() const
{
    return getNumSlackers() >= SlackerCapacityData::getSlackerCapacityForPopulation(player().population());
}

void PlayerWorkers::renewLostSlackerQuests() const
{
    for (const Ref<WorkerInfo>& slacker : getSlackers())
        slacker->renewLostSlackerQuest();
}

// Worker storage

void PlayerWorkers::setWorkerStorageLevel(int level)
{
    _workerStorageLevel = level;
    flagForSave();
    auto update = make<PlayerInfoUpdateEventData>();
    update->workerStorageLevelChanged = true;
    announce(update);
}

void PlayerWorkers::addWorkerToStorage(std::string_view workerId, int amount, std::string_view source)
{
    Ref<WorkerInfo> worker = getWorkerInfo(toInt(workerId));
    if (!worker)
        throw Error("The player has no worker ", workerId, " to store.");
    _workerStorage.set(workerId, amount);
    worker->putInStorage();
    flagForSave();
    sendAnalytic(make<WorkerStorageEvent>(workerId, true, source));
    announceStorage(amount);
}

double PlayerWorkers::removeWorkerFromStorage(std::string_view workerId, int amount, std::string_view source)
{
    if (_workerStorage.count(workerId) <= 0) // The entry of a worker who has left stays.
        return -1;
    _workerStorage.remove(workerId, amount);
    Ref<WorkerInfo> worker = getWorkerInfo(toInt(workerId));
    sendAnalytic(make<WorkerStorageEvent>(workerId, false, source));
    announceStorage(-amount);
    return worker ? worker->storedTimeRemainingMillis() : -1;
}

void PlayerWorkers::storeMissingWorker(const Value& saved)
{
    Value worker = saved.copy();
    if (worker["id"].isNothing()) { // A building's founder, who has not come yet.
        const int id = nextWorkerId(), bonus = 1;
        worker.set("id", id);
        worker.set("bonusValue", bonus);
        worker.set("hash", sign({id, toText(worker["dataId"]), bonus}));
    }
    worker.set("state", WorkerInfo::WS_IN_STORAGE);
    _unread.keep(worker);
}

int PlayerWorkers::getWorkerStorageCapacity() const
{
    return capacityAt("workerStorage", _workerStorageLevel);
}

bool PlayerWorkers::hasRoomInWorkerStorage(int amount) const
{
    return getNumWorkersInStorage() + amount <= getWorkerStorageCapacity();
}

// The saved record

void PlayerWorkers::release()
{
    for (const Ref<WorkerInfo>& worker : std::exchange(_workers, {}))
        worker->dispose();
    _unread.clear();
    _workerStorage.clear();
}

void PlayerWorkers::save(Value& record) const
{
    std::vector<Ref<WorkerInfo>> settled = _workers;
    std::erase_if(settled, [](const Ref<WorkerInfo>& worker) { return worker->isOnTrial; });
    const Value workers = saveValue(settled);
    _unread.addTo(workers);
    record.set("workers", workers);
    record.set("lastWorkerId", _lastWorkerId);
    record.set("workerStorage", _workerStorage.serialize(ItemCounts::Empty::isLeftOut));
    record.set("workerStorageLevel", _workerStorageLevel);
}

void PlayerWorkers::restore(const Value& saved, RestoreContext& context)
{
    _lastWorkerId = intOr(saved, "lastWorkerId", -1);
    _workerStorageLevel = savedLevel(toInt(saved["workerStorageLevel"]));
    if (!saved["workers"].isNothing())
        restoreWorkers(saved, context);
    if (!context.isOwn)
        return;
    // The saved list only gives the order. A worker whom it lacks would be nowhere, and one too many would take up room
    // for ever.
    _workerStorage.deserialize(saved["workerStorage"]);
    for (const std::string& id : _workerStorage.ids())
        _workerStorage.set(id, 0);
    for (const Ref<WorkerInfo>& worker : _workers)
        if (worker->state() == WorkerInfo::WS_IN_STORAGE)
            _workerStorage.set(numberToText(worker->id()), 1);
}

void PlayerWorkers::storeWorkersWithoutUpgrade()
{
    for (const Ref<WorkerInfo>& worker : _workers) {
        if (worker->state() != WorkerInfo::WS_PENDING_UPGRADE
            || player().upgradeInfo()->isCurrentlyUpgrading(UpgradeBuildingIdentifier(worker->data()->contraption)))
            continue;
        worker->putInStorage();
        _workerStorage.set(numberToText(worker->id()), 1);
    }
}

void PlayerWorkers::restoreWorkers(const Value& saved, RestoreContext& context)
{
    _workers.clear();
    _unread.clear();
    const Value guest = member(saved["busStop"], "workerId");
    storeMissingGuest(saved["workers"], guest);
    _unread.restoreEach(saved["workers"], [&](const Value& record) {
        const int id = toInt(record["id"]);
        keepWorkerId(id);
        if (getWorkerInfo(id))
            return;
        const auto worker = make<WorkerInfo>();
        worker->deserialize(record, context);
        if (!worker->data()) {
            worker->dispose();
            if (guest.isNumber() && record["id"] == guest && record["state"] == Value(WorkerInfo::WS_IN_PROGRESS))
                return; // When their definition is back, somebody else has come.
            throw Error("There is no worker ", toText(record["dataId"]), ".");
        }
        _workers.push_back(worker);
    });
}

} // namespace zezuvuro
