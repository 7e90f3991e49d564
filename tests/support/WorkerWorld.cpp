#include "tests/support/WorkerWorld.h"

#include "zezuvuro/core/quests/JobChainManager.h"
#include "zezuvuro/data/serialization/quests/QuestInfo.h"
#include "zezuvuro/rules/CardTask.h"

namespace zezuvuro {

Ref<WorkerInfo> WorkerWorld::arrive(std::string_view workerKey)
{
    player()->setBusStopWorker(WorkerData::getWorkerById(workerKey));
    pass(settleSeconds);
    return player()->getWorkerInfo(player()->busStopWorkerId());
}

Ref<WorkerInfo> WorkerWorld::arriveReady(std::string_view workerKey)
{
    const Ref<WorkerInfo> worker = arrive(workerKey);
    worker->setState(WorkerInfo::WS_PENDING_ASSIGNMENT);
    JobChainManager::instance()->removeActiveQuestByCharacter(workerKey);
    return worker;
}

Ref<WorkerInfo> WorkerWorld::addSlacker(std::string_view workerKey, int row, int column)
{
    const Ref<WorkerInfo> worker = player()->addWorkerInfoByKey(workerKey);
    worker->setAsSlacker();
    map()->placeSlacker(worker, "test", nullptr, HomeScreenIsometricGridInfo::Cell{row, column});
    pass(settleSeconds);
    return worker;
}

void WorkerWorld::giveGoodsFor(std::string_view chainKey)
{
    const Ref<QuestInfo> job = JobChainManager::instance()->getActiveJobChain(chainKey);
    const CardTask task{.conditions = job->currentStepInfo()->completeConditions()};
    for (const InputResourceData& cost : task.costs())
        player()->giveMissingInputResource(cost, "test");
}

std::string WorkerWorld::placeOf(int workerId) const
{
    const std::map<int, std::string> places = placesOfWorkers(*player());
    if (const auto found = places.find(workerId); found != places.end())
        return found->second;
    return player()->getWorkerInfo(workerId) ? "lost" : "gone";
}

std::map<int, std::string> placesOfWorkers(const PlayerInfo& player)
{
    std::map<int, std::string> places;
    const auto add = [&](int workerId, std::string_view place) {
        std::string& known = places[workerId];
        known += concat({known.empty() ? "" : "+", place});
    };
    for (const Ref<ContraptionData>& kind : ContraptionData::getBuildings()) {
        const std::string& key = kind->key();
        const Ref<ContraptionInfo> building = player.getContraption(key);
        for (int slot = 0; slot < building->slotCount(); ++slot)
            if (const Ref<WorkerInfo> worker = building->getWorkerInProductSlot(SlotId(slot))) {
                add(worker->id(), key);
                if (player.getWorkerInfo(worker->id()))
                    add(worker->id(), "list");
            }
    }
    for (const Ref<IsometricTileInfo>& tile : player.homeIsometricGridInfo()->tileList())
        if (const auto character = as<CharacterTileInfo>(tile))
            add(character->workerId(), "map");
    for (const std::string& id : player.workerStorage().ids())
        if (player.workerStorage().count(id) > 0) // The entry of a worker who has left stays.
            add(toInt32(textToNumber(id)), "storage");
    if (player.getWorkerInfo(player.busStopWorkerId()))
        add(player.busStopWorkerId(), "busStop");
    return places;
}

} // namespace zezuvuro
