#include "zezuvuro/data/serialization/player/PlayerWorkers.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

void PlayerWorkers::release()
{
    for (const Ref<WorkerInfo>& worker : std::exchange(_workers, {}))
        worker->dispose();
    _workerStorage.clear();
}

void PlayerWorkers::addWorkerInfo(const Ref<WorkerInfo>&)
{
    notBuilt();
}

Ref<WorkerInfo> PlayerWorkers::addWorkerInfoByKey(std::string_view)
{
    notBuilt();
}

Ref<WorkerInfo> PlayerWorkers::getWorkerInfo(int) const
{
    notBuilt();
}

Ref<WorkerInfo> PlayerWorkers::removeWorkerInfo(int, std::string_view)
{
    notBuilt();
}

int PlayerWorkers::getNumWorkersByKey(std::string_view) const
{
    notBuilt();
}

Ref<WorkerInfo> PlayerWorkers::getLimboWorker() const
{
    notBuilt();
}

Ref<WorkerInfo> PlayerWorkers::getWorkerAwaitingUpgrade(std::string_view) const
{
    notBuilt();
}

std::vector<Ref<WorkerInfo>> PlayerWorkers::getSlackers() const
{
    notBuilt();
}

int PlayerWorkers::getNumSlackers() const
{
    notBuilt();
}

std::vector<Ref<WorkerInfo>> PlayerWorkers::getAvailableSlackersForContraption(std::string_view) const
{
    notBuilt();
}

bool PlayerWorkers::slackerCapacityReached() const
{
    notBuilt();
}

void PlayerWorkers::setWorkerStorageLevel(int)
{
    notBuilt();
}

void PlayerWorkers::addWorkerToStorage(std::string_view, int, std::string_view, std::string_view)
{
    notBuilt();
}

double PlayerWorkers::removeWorkerFromStorage(std::string_view, int, std::string_view, std::string_view)
{
    notBuilt();
}

int PlayerWorkers::getWorkerStorageCapacity() const
{
    notBuilt();
}

bool PlayerWorkers::hasRoomInWorkerStorage(int) const
{
    notBuilt();
}

void PlayerWorkers::save(Value&) const
{
    notBuilt();
}

void PlayerWorkers::restore(const Value&, RestoreContext&)
{
    notBuilt();
}

} // namespace zezuvuro
