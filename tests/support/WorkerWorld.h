#pragma once

#include "tests/support/MapWorld.h"

namespace zezuvuro {

/// A MapWorld with what tests of workers need.
class WorkerWorld : public MapWorld {
public:
    using MapWorld::MapWorld;

    /// Lets the worker with this key come by bus, in place of whoever waits there.
    Ref<WorkerInfo> arrive(std::string_view workerKey);
    /// The same with the job done, so that the worker waits to be placed.
    Ref<WorkerInfo> arriveReady(std::string_view workerKey);
    /// Puts a new slacker on the map.
    Ref<WorkerInfo> addSlacker(std::string_view workerKey, int row, int column);
    /// Gives the player the goods that the job under this key asks for.
    void giveGoodsFor(std::string_view chainKey);

    /// As in placesOfWorkers(). "gone" for none, and "lost" for one who is in the player's list but nowhere to be
    /// found.
    std::string placeOf(int workerId) const;
};

/// By the worker's id, every place where the worker is: a building's key, "map", "storage" or "busStop", joined with
/// "+". "list" follows a building whose worker is still in the player's list.
std::map<int, std::string> placesOfWorkers(const PlayerInfo& player);

} // namespace zezuvuro
