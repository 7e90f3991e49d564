#include "zezuvuro/data/serialization/contraption/SlackerWorkerSource.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

SlackerWorkerSource::SlackerWorkerSource(Ref<ContraptionInfo> contraption, Ref<WorkerInfo> worker)
    : _contraption(std::move(contraption)), _worker(std::move(worker))
{
    globalEvents()->listen(Events::EVENT_WORKERS_CHANGED, method<&SlackerWorkerSource::onWorkersChanged>(this));
}

void SlackerWorkerSource::onWorkersChanged()
{
    dispatch(ContraptionInfo::EVENT_WORKERS_CHANGED);
}

void SlackerWorkerSource::removeSlacker()
{
    const SaveManager::Operation operation;
    Ref<PlayerInfo> player = CoreEngine::playerInfo();
    Ref<WorkerInfo> worker = std::exchange(_worker, nullptr);
    player->homeIsometricGridInfo()->removeSlackerWorkerMapItem(*worker);
    player->removeWorkerInfo(worker->id(), _contraption->data()->key());
    globalEvents()->dispatch(Events::EVENT_WORKERS_CHANGED);
}

void SlackerWorkerSource::replaceSlacker(const Ref<WorkerInfo>& newWorker)
{
    const SaveManager::Operation operation;
    Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const std::string& building = _contraption->data()->key();
    Ref<WorkerInfo> oldWorker = std::exchange(_worker, newWorker);
    const bool wasInStorage = oldWorker->state() == WorkerInfo::WS_IN_STORAGE;
    player->removeWorkerInfo(oldWorker->id(), building);
    player->addWorkerInfo(newWorker);
    newWorker->setAsSlacker();
    if (wasInStorage)
        player->addWorkerToStorage(numberToText(newWorker->id()), 1, building);
    else
        player->homeIsometricGridInfo()->replaceSlackerWorkerMapItem(*oldWorker, newWorker);
}

} // namespace zezuvuro
