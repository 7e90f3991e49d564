#include "tests/support/WorkerWorld.h"

#include "zezuvuro/core/quests/JobChainManager.h"
#include "zezuvuro/data/serialization/quests/QuestInfo.h"
#include "zezuvuro/ui/screen/workers/CardTask.h"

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
    std::string places;
    const auto add = [&](std::string_view place) { places += concat({places.empty() ? "" : "+", place}); };
    for (const char* key : {"mill", "bakery", "dairy", "pasture"}) {
        const Ref<ContraptionInfo> building = player()->getContraption(key);
        for (int slot = 0; slot < building->slotCount(); ++slot)
            if (const Ref<WorkerInfo> worker = building->getWorkerInProductSlot(SlotId(slot));
                worker && worker->id() == workerId)
                add(key);
    }
    const bool isInBuilding = !places.empty();
    for (const Ref<IsometricTileInfo>& tile : map()->tileList())
        if (const auto character = as<CharacterTileInfo>(tile); character && character->workerId() == workerId)
            add("map");
    if (player()->workerStorage().has(numberToText(workerId)))
        add("storage");
    if (player()->busStopWorkerId() == workerId)
        add("busStop");

    const bool isListed = player()->getWorkerInfo(workerId) != nullptr;
    if (isInBuilding && isListed)
        add("list");
    if (places.empty())
        return isListed ? "lost" : "gone";
    return places;
}

} // namespace zezuvuro
