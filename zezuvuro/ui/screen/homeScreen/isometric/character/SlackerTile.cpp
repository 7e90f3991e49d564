#include "zezuvuro/ui/screen/homeScreen/isometric/character/SlackerTile.h"

#include "zezuvuro/core/quests/JobChainManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/worker/WorkerInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/mapStorage.h"
#include "zezuvuro/rules/WorkerPlacement.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedUpOffer.h"
#include "zezuvuro/ui/dialog/supplyDialogs/SupplyDialogs.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/producer/ProducerDisplay.h"
#include "zezuvuro/ui/screen/workers/SlackerContraptionInfoScreen.h"
#include "zezuvuro/ui/screen/workers/SlackerQuestInfoScreen.h"
#include "zezuvuro/ui/screen/workers/WorkerPlacementScreen.h"
#include "zezuvuro/ui/widget/figures/WorkerSprite.h"

namespace zezuvuro {

void SlackerTile::init()
{
    _display = requireLayoutItem<ProducerDisplay>("button.display");
    CharacterTile::init();
    raiseAboveMap(_display);
}

void SlackerTile::reloadExtraInfo()
{
    _looksBusy = false;
    if (!hasValidWorkerData())
        return;
    for (const std::string_view event : {WorkerInfo::EVENT_SLACKER_COLLECTION_READY,
             WorkerInfo::EVENT_SLACKER_CONTRAPTION_STARTED, WorkerInfo::EVENT_MAINTENANCE_COMPLETE})
        _workerInfo->listen(event, method<&SlackerTile::refreshIfShown>(this));
}

void SlackerTile::refresh(bool needsDataReset)
{
    CharacterTile::refresh(needsDataReset);
    if (!hasValidWorkerData())
        return;
    _display->show(Producer::of(_workerInfo));
    const bool isBusy = _display->producer().state == Producer::State::producing && !isVisiting();
    if (std::exchange(_looksBusy, isBusy) != isBusy)
        as<WorkerSprite>(_character)->play(isBusy ? WorkerSprite::ANIM_ACTIVE : WorkerSprite::ANIM_IDLE);
}

void SlackerTile::onFigureReady(Point head)
{
    CharacterTile::onFigureReady(head);
    _display->setPosition(head);
}

void SlackerTile::onPlayerInfoUpdated(const PlayerInfoUpdateEventData& change)
{
    if (_display->dependsOn(change))
        refresh(false);
}

// Taps

void SlackerTile::onButtonTouch()
{
    if (_display->isOpeningCrate())
        return;
    using enum Producer::State;
    refresh(false);
    switch (_display->producer().state) {
    case ready: _display->collect(); return refresh(false);
    case producing: return SpeedUpOffer::open(SpeedUp::ofSlacker(*_workerInfo));
    case needsResupply:
    case resupplying: return WorkerSupplyDialog::open(_workerInfo);
    case waitsForInputs:
    case resting: return openCard();
    }
}

void SlackerTile::openCard()
{
    const std::string& type = _workerInfo->data()->slackerData.slackerType;
    if (type == "contraption")
        SlackerContraptionInfoScreen::open({.worker = _workerInfo, .opener = this});
    else if (type == "quest" && JobChainManager::instance()->getUnfinishedJobChain(_workerInfo->slackerQuestKey()))
        SlackerQuestInfoScreen::open({.worker = _workerInfo, .opener = this});
    else
        WorkerPlacementScreen::open({.worker = _workerInfo, .opener = this});
}

// Moving

void SlackerTile::onMoveConfirm()
{
    if (isMoving() && _workerInfo->state() != WorkerInfo::WS_SLACKING_OFF)
        becomeSlacker(_workerInfo);
    CharacterTile::onMoveConfirm();
}

void SlackerTile::onMoveCancel()
{
    if (isMoving())
        globalEvents()->dispatch(Events::PLACING_SLACKER_CANCELLED, Value::record({{"workerId", _workerInfo->id()}}));
    CharacterTile::onMoveCancel();
}

// Storage

std::string_view SlackerTile::storageRefusal() const
{
    const std::string& type = _workerInfo->data()->slackerData.slackerType;
    if (type == "quest")
        return "DREAMER_STORAGE_UNAVAILABLE"; // The next job would come up in storage.
    const bool isProductDue = _workerInfo->isSlackerCollectReady() && (type == "repeater" || type == "contraption");
    return isProductDue ? "WORKER_STORAGE_UNAVAILABLE" : "";
}

bool SlackerTile::acceptStorage()
{
    const SlackerData& slacker = _workerInfo->data()->slackerData;
    const bool needsResupply = slacker.hasUseLimit() && _workerInfo->isMaintenanceRequired();
    if (slacker.slackerType != "contraption" || needsResupply || _workerInfo->slackerTime()->finished())
        return true;
    SpeedUpOffer::open(SpeedUp::ofSlacker(*_workerInfo));
    return false;
}

void SlackerTile::store(const Callback<>& endMove)
{
    storeSlacker(tileInfo(), _workerInfo, endMove);
}

} // namespace zezuvuro
