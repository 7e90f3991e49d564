#pragma once

#include "zezuvuro/data/serialization/ItemCounts.h"
#include "zezuvuro/data/serialization/player/PlayerPart.h"
#include "zezuvuro/data/serialization/UnreadEntries.h"
#include "zezuvuro/data/serialization/worker/WorkerInfo.h"

#include <algorithm>
#include <vector>

namespace zezuvuro {

/// The workers who are not inside a building: at the bus stop, waiting for a place, idling on the map, in worker
/// storage. One who goes into a building leaves this list.
class PlayerWorkers : protected PlayerPart {
public:
    // The list. Lookups return null if there is no such worker.
    void addWorkerInfo(const Ref<WorkerInfo>& worker);
    Ref<WorkerInfo> addWorkerInfoByKey(std::string_view workerKey);
    /// Reserves an id for a worker who is not added to the list.
    int nextWorkerId() { return ++_lastWorkerId; }
    /// Marks the id of a worker in a saved building as used.
    void keepWorkerId(int workerId) { _lastWorkerId = std::max(_lastWorkerId, workerId); }
    Ref<WorkerInfo> getWorkerInfo(int workerId) const;
    /// Returns the removed worker, or null. `source` is for analytics.
    Ref<WorkerInfo> removeWorkerInfo(int workerId, std::string_view source = "");
    int getNumWorkersByKey(std::string_view workerKey) const;
    /// A worker who waits to be placed but is neither on the map nor at the bus stop.
    Ref<WorkerInfo> getLimboWorker() const;
    Ref<WorkerInfo> getWorkerAwaitingUpgrade(std::string_view contraptionKey) const;

    // Slackers
    std::vector<Ref<WorkerInfo>> getSlackers() const;
    int getNumSlackers() const;
    /// Sorted by bonus, lowest first.
    std::vector<Ref<WorkerInfo>> getAvailableSlackersForContraption(std::string_view contraptionKey) const;
    bool slackerCapacityReached() const;
    /// Gives new jobs to slackers whose job was dropped. Call once the player and all jobs are loaded.
    void renewLostSlackerQuests() const;

    // Worker storage, by the worker's id as a text. Stored workers stay in the list.
    const ItemCounts& workerStorage() const { return _workerStorage; }
    int workerStorageLevel() const { return _workerStorageLevel; }
    void setWorkerStorageLevel(int level);
    void addWorkerToStorage(std::string_view workerId, int amount, std::string_view source);
    /// Returns the milliseconds that the worker had left when stored, or -1.
    double removeWorkerFromStorage(std::string_view workerId, int amount, std::string_view source);
    /// Keeps the saved record of a worker without a definition, who is in storage when it is back.
    void storeMissingWorker(const Value& saved);
    int getNumWorkersInStorage() const { return _workerStorage.total(); }
    int getWorkerStorageCapacity() const;
    bool hasRoomInWorkerStorage(int amount = 1) const;

protected:
    using PlayerPart::PlayerPart;
    void release();
    void save(Value& record) const;
    void restore(const Value& saved, RestoreContext& context);
    /// Puts workers into storage who wait for an upgrade that does not run: its level may have been withdrawn.
    void storeWorkersWithoutUpgrade();

private:
    void restoreWorkers(const Value& saved, RestoreContext& context);

    std::vector<Ref<WorkerInfo>> _workers;
    UnreadRecords _unread; // Whose definitions are missing.
    int _lastWorkerId = -1;
    ItemCounts _workerStorage;
    int _workerStorageLevel = 1;
};

} // namespace zezuvuro
