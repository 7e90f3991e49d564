#pragma once

#include "zezuvuro/data/serialization/Places.h"
#include "zezuvuro/data/serialization/worker/WorkerInfo.h"

// The rules of where a worker from the player's list may go, and the moves into a building and into storage. Each move
// takes the worker from wherever they were: bus stop, map or storage.

namespace zezuvuro {

class ContraptionInfo;

/// The building that the worker would join. Null for one who has no trade.
Ref<ContraptionInfo> targetContraption(const WorkerInfo& worker);
/// The lowest bonus among the building's workers; 0 while a slot is empty.
int weakestBonus(const ContraptionInfo& contraption);

enum class Assignment {
    possible, ///< If the building is full, in exchange for another worker.
    noTrade,
    unbuilt,
    noRoom,
    promised, ///< The place that the running upgrade adds.
    // These pass with time.
    upgrading,
    producing,
    needsMaintenance,
    inMaintenance,
};
Assignment checkAssignment(const WorkerInfo& worker);
/// Whether somebody who joins the farm now can work, slack off or be stored. Otherwise they can only be sent away.
bool hasPlaceFor(const WorkerInfo& newcomer);
/// Moves the worker into the first empty slot of targetContraption(), which must have one.
SlotPosition assignToContraption(const Ref<WorkerInfo>& worker);

/// For a worker whose place on the map the player has confirmed.
void becomeSlacker(const Ref<WorkerInfo>& worker);
/// Empties the bus stop, or the place where the worker stood with a job of several steps.
void leaveWaitingPlace(const WorkerInfo& worker);

/// Newcomers always can. Does not check whether the storage has room.
bool canBeStored(const WorkerInfo& worker);
void storeWorker(const Ref<WorkerInfo>& worker);

} // namespace zezuvuro
