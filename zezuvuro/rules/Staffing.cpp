#include "zezuvuro/rules/Staffing.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/contraption/SlackerWorkerSource.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

namespace {

void announceAssignment(const WorkerInfo& worker, const ContraptionInfo& contraption)
{
    globalEvents()->dispatch(Events::WORKER_ASSIGNED,
        Value::record({{"worker", worker.data()->key()}, {"assignment", contraption.data()->key()}}));
}

/// A worker in a slot still has the state from before they came in, so it is set anew.
void moveToWorkerList(const Ref<WorkerInfo>& worker, std::string_view state)
{
    worker->setState(state);
    CoreEngine::playerInfo()->addWorkerInfo(worker);
    flagForSave();
}

} // namespace

int calculateBonusValue(const ContraptionInfo& contraption)
{
    int sum = 0;
    for (int slot = 0; slot < contraption.slotCount(); ++slot)
        if (const Ref<WorkerInfo> worker = contraption.getWorkerInProductSlot(SlotId{slot}))
            sum += worker->bonusValue();
    return sum;
}

void moveWorker(IWorkerSource& from, ContraptionWorkerSource& to)
{
    const SaveManager::Operation operation;
    if (auto* slot = dynamic_cast<ContraptionWorkerSource*>(&from))
        return to.contraption()->receiveFromContraptionSource(slot, to.slotIndex());

    auto& slacker = dynamic_cast<SlackerWorkerSource&>(from);
    const Ref<WorkerInfo> arriving = slacker.worker();
    if (const Ref<WorkerInfo> leaving = to.worker()) {
        to.removeWorker();
        slacker.replaceSlacker(leaving);
    } else {
        slacker.removeSlacker();
    }
    to.placeWorker(arriving);
    announceAssignment(*arriving, *to.contraption());
}

void reserveForUpgrade(IWorkerSource& from, const ContraptionInfo& contraption)
{
    const SaveManager::Operation operation;
    const Ref<WorkerInfo> worker = from.worker();
    if (auto* slacker = dynamic_cast<SlackerWorkerSource*>(&from)) {
        slacker->removeSlacker();
        announceAssignment(*worker, contraption);
    } else {
        dynamic_cast<ContraptionWorkerSource&>(from).removeWorker();
    }
    moveToWorkerList(worker, WorkerInfo::WS_PENDING_UPGRADE);
}

void sendToSlack(const Ref<ContraptionWorkerSource>& slot, const Ref<Object>& returnScreen, WeakCallback<> onCancelled)
{
    const Ref<WorkerInfo> worker = slot->worker();
    const auto onTurn = [worker] {
        worker->isOnTrial = true;
        moveToWorkerList(worker, WorkerInfo::WS_IN_PROGRESS);
    };
    const auto onAnswer = [slot, worker, onCancelled](bool isPlaced) {
        const bool wasOnTrial = std::exchange(worker->isOnTrial, false);
        if (isPlaced)
            return slot->removeWorker();
        if (wasOnTrial && worker->state() == WorkerInfo::WS_IN_PROGRESS) // Else they have a place in the list now.
            CoreEngine::playerInfo()->removeWorkerInfo(worker->id(), slot->contraption()->data()->key() + "_place");
        onCancelled();
    };
    CoreEngine::playerInfo()->homeIsometricGridInfo()->placeSlackerFromSlot(
        slot, returnScreen, unowned(onTurn), unowned(onAnswer));
}

void dismissWorker(const Ref<WorkerInfo>& worker, std::string_view source, const Callback<>& sayGoodbye)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const WorkerData& data = *worker->data();
    const SaveManager::Operation operation;
    globalEvents()->dispatch(Events::WORKER_ASSIGNED,
        Value::record(
            {{"worker", data.key()}, {"assignment", "boot"}, {"busStop", worker->id() == player->busStopWorkerId()}}));
    player->removeWorkerInfo(worker->id(), source);
    if (worker->source() != "boot") {
        sendAnalytic(make<WorkerEvent>(
            data.key(), numberToText(worker->bonusValue()), "boot", "", worker->source(), data.rarity + 1));
        worker->setSource("boot");
    }
    if (worker->state() == WorkerInfo::WS_SLACKING_OFF)
        player->homeIsometricGridInfo()->removeSlackerWorkerMapItem(*worker);
    else
        player->homeIsometricGridInfo()->removeJobChainWorkerMapItem(*worker);
    flagForSave();
    if (sayGoodbye)
        sayGoodbye();
}

void dismissFromSlot(ContraptionWorkerSource& slot, const Callback<>& sayGoodbye)
{
    const SaveManager::Operation operation;
    const Ref<WorkerInfo> worker = slot.worker();
    slot.removeWorker();
    moveToWorkerList(worker, WorkerInfo::WS_IN_PROGRESS);
    dismissWorker(worker, slot.contraption()->data()->key() + "_boot", sayGoodbye);
}

} // namespace zezuvuro
