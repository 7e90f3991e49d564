// What the Farmer does with workers, slackers, Dezo and the raccoon's door.

#include "tests/support/farmer/Choices.h"
#include "tests/support/farmer/Farmer.h"
#include "zezuvuro/core/quests/JobChainManager.h"
#include "zezuvuro/data/serialization/isometric/CharacterTileInfo.h"
#include "zezuvuro/data/serialization/isometric/GizmoTileInfo.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/rewards/hasRoomFor.h"
#include "zezuvuro/data/serialization/worker/DezoInfo.h"
#include "zezuvuro/rules/Producer.h"
#include "zezuvuro/rules/WorkerPlacement.h"
#include "zezuvuro/ui/screen/workers/DezoInfoScreen.h"
#include "zezuvuro/ui/screen/workers/JobQuestInfoScreen.h"
#include "zezuvuro/ui/screen/workers/RaccoonJobQuestInfoScreen.h"
#include "zezuvuro/ui/screen/workers/SlackerContraptionInfoScreen.h"
#include "zezuvuro/ui/screen/workers/SlackerQuestInfoScreen.h"
#include "zezuvuro/ui/screen/workers/WorkerPlacementScreen.h"

namespace zezuvuro {

namespace {

constexpr std::string_view raccoonId = "31";

/// Whether the goods for the chain's step are there.
bool canHandOver(std::string_view chainKey)
{
    const Ref<QuestInfo> chain = JobChainManager::instance()->getActiveJobChain(chainKey);
    return chain && !chain->isFinished() && chain->currentStepInfo()->isComplete();
}

} // namespace

bool Farmer::feedRaccoonBehindDoor()
{
    if (!canHandOver(raccoonId))
        return false;
    enterRoom();
    reach<RaccoonJobQuestInfoScreen>([this] {
        goToPanel(0);
        _world.tap("raccoonQuestCharacter/button");
    });
    _world.tap("completeButton");
    return true;
}

bool Farmer::serveVisitor()
{
    for (const auto& [worker, tile] : visitors()) {
        if (worker->state() != WorkerInfo::WS_IN_PROGRESS || !canHandOver(worker->data()->key()))
            continue;
        goToMap();
        reach<JobQuestInfoScreen>([&] { tapBuilding(tile); });
        _world.tap("completeButton");
        return true;
    }
    return false;
}

/// One who asks for what cannot be made yet, or for whom there is no place. The next one comes all the sooner.
bool Farmer::dismissVisitor()
{
    const Ref<WorkerInfo> visitor = player()->getWorkerInfo(player()->busStopWorkerId());
    if (!visitor || visitor->state() != WorkerInfo::WS_IN_PROGRESS)
        return false;
    const Ref<ContraptionInfo> building = targetContraption(*visitor);
    const bool hasPlace = building ? building->hasEmptyProductSlot() : !player()->slackerCapacityReached();
    if (hasPlace && canMakeAllFor(*visitor))
        return false;
    goToMap();
    reach<JobQuestInfoScreen>([this] { tapBuilding("busStop"); });
    _world.tap("trashButton");
    _world.tap("btnYes");
    return true;
}

/// Into their building if it has a free place, else onto the map, into the storage, or away.
bool Farmer::placeVisitor()
{
    for (const auto& [worker, tile] : visitors()) {
        const Ref<ContraptionInfo> building = targetContraption(*worker);
        const bool hasWork = building && building->hasEmptyProductSlot();
        if (worker->state() != WorkerInfo::WS_PENDING_ASSIGNMENT
            || (hasWork && checkAssignment(*worker) != Assignment::possible)) // Later, when the building rests.
            continue;
        goToMap();
        reach<WorkerPlacementScreen>([&] { tapBuilding(tile); });
        if (hasWork) {
            _world.tap("contraptionButton");
        } else if (!player()->slackerCapacityReached()) {
            _world.tap("slackerButton");
            confirmPlace();
        } else if (canBeStored(*worker) && player()->hasRoomInWorkerStorage()) {
            _world.tap("storageButton");
            _world.tap("btnYes");
        } else {
            _world.tap("bootButton");
            _world.tap("confirmButton");
        }
        return true;
    }
    return false;
}

/// Somebody who learned the trade of a building that had no place at the time.
bool Farmer::employSlacker()
{
    for (const Ref<IsometricTileInfo>& tile : player()->homeIsometricGridInfo()->tileList()) {
        const auto place = as<SlackerTileInfo>(tile);
        const Ref<WorkerInfo> slacker = place ? player()->getWorkerInfo(place->workerId()) : nullptr;
        const Ref<ContraptionInfo> building = slacker ? targetContraption(*slacker) : nullptr;
        if (!building || !building->hasEmptyProductSlot() || checkAssignment(*slacker) != Assignment::possible)
            continue;
        goToMap();
        reach<WorkerPlacementScreen>([&] { _world.tapTile(_world.tile(tile->row(), tile->column())); });
        _world.tap("contraptionButton");
        return true;
    }
    return false;
}

bool Farmer::serveDezo()
{
    const Ref<DezoInfo> dezo = player()->dezoInfo();
    if (player()->level() < dezo->unlockLevel() || dezo->state() != WorkerInfo::WS_IN_PROGRESS)
        return false;
    const bool isGreeted = JobChainManager::instance()->getActiveJobChain(WorkerData::dezoId) != nullptr;
    if (isGreeted && !canHandOver(WorkerData::dezoId))
        return false;
    goToMap();
    reach<DezoInfoScreen>([this] { tapBuilding("sleepingBag"); });
    if (isGreeted)
        _world.tap("completeButton");
    else
        _world.pressBack(); // Now they know what he wants.
    return true;
}

/// Collects from slackers and gizmos, and feeds them.
bool Farmer::attendProducers()
{
    for (const Ref<IsometricTileInfo>& tile : player()->homeIsometricGridInfo()->tileList()) {
        Ref<WorkerInfo> slacker;
        std::optional<Producer> producer;
        if (const auto place = as<SlackerTileInfo>(tile);
            place && (slacker = player()->getWorkerInfo(place->workerId())))
            producer = Producer::of(slacker);
        else if (const auto spot = as<GizmoTileInfo>(tile))
            producer = Producer::of(player()->gizmos()->getByInstanceId(spot->instanceId()));
        if (!producer)
            continue;
        using enum Producer::State;
        const bool hasErrand = slacker && canHandOver(slacker->slackerQuestKey());
        const bool canFeed = (producer->state == waitsForInputs || producer->state == needsResupply)
            && player()->hasInputResources(producer->needs);
        const bool canCollect =
            producer->state == ready && hasRoomFor(producer->output->type(), producer->output->quantity());
        if (!canCollect && !canFeed && !hasErrand)
            continue;
        goToMap();
        _world.tapTile(_world.tile(tile->row(), tile->column()));
        for (const char* button : {"completeButton", "runButton", "maintenanceButton"})
            if (producer->state != ready && _world.isShown(button)) {
                _world.tap(button);
                break;
            }
        return true;
    }
    return false;
}

} // namespace zezuvuro
