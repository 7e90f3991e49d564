#pragma once

#include "zezuvuro/data/serialization/contraption/ContraptionWorkerSource.h"

// How workers come into a production building, change places in it, and leave it. Each function is one step for the
// saved game, which therefore has every worker in exactly one place.

namespace zezuvuro {

/// The experience that all workers of the building add to each product.
int calculateBonusValue(const ContraptionInfo& contraption);

/// Puts the worker of `from` into an unlocked slot. A worker who stood there takes their former place.
void moveWorker(IWorkerSource& from, ContraptionWorkerSource& to);

/// Takes the worker out of their place, to wait for the slot that the building's upgrade adds.
void reserveForUpgrade(IWorkerSource& from, const ContraptionInfo& contraption);

/// Lets the player find the slot's worker a place on the map. The worker keeps the slot until then. If it is cancelled,
/// `returnScreen` is back on its layer when `onCancelled` runs.
void sendToSlack(const Ref<ContraptionWorkerSource>& slot, const Ref<Object>& returnScreen, WeakCallback<> onCancelled);

/// Takes a worker of the player's list off the farm for good: out of the list, the storage and the map. `source` is for
/// analytics. `sayGoodbye` is a part of the step: the letter that it opens promises a reward. Screens call
/// sendWorkerAway().
void dismissWorker(const Ref<WorkerInfo>& worker, std::string_view source, const Callback<>& sayGoodbye = {});
/// The same for a worker in a slot.
void dismissFromSlot(ContraptionWorkerSource& slot, const Callback<>& sayGoodbye = {});

} // namespace zezuvuro
