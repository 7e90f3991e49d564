#include "zezuvuro/ui/screen/homeScreen/isometric/building/contraption/ContraptionTile.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/ItemObject.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/rules/giveRewards.h"
#include "zezuvuro/rules/ProductCollection.h"
#include "zezuvuro/ui/dialog/contraption/ContraptionDialog.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedUpOffer.h"
#include "zezuvuro/ui/dialog/supplyDialogs/SupplyDialogs.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/hud/FloatingRewards.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/ProductReward.h"
#include "zezuvuro/ui/widget/timers/ProgressTimer.h"

namespace zezuvuro {

namespace {

constexpr std::array stateEvents{ContraptionInfo::EVENT_PRODUCTION_STARTED, ContraptionInfo::EVENT_PRODUCTION_ENDED,
    ContraptionInfo::EVENT_MAINTENANCE_STARTED, ContraptionInfo::EVENT_MAINTENANCE_ENDED,
    ContraptionInfo::CONTRAPTION_EVENT_FORCED_MAINTENANCE, ContraptionInfo::EVENT_WORKERS_CHANGED};

// A working building stretches and settles.
constexpr double throbHeight = 0.018;
constexpr double throbRadiansPerSecond = 6;

} // namespace

void ContraptionTile::setupFromLayout(const Value& itemDescriptor)
{
    _timerDistance = LayoutUtil::getNumberValue(itemDescriptor, "timerDistance");
    BuildingTile::setupFromLayout(itemDescriptor);
}

void ContraptionTile::init()
{
    _picture = requireLayoutItem<SpriteBase>("building.picture");
    _productReward = requireLayoutItem<ProductReward>("building.productReward");
    _resupplyBubble = requireLayoutItem<SpriteBase>("building.resupplyBubble");
    _timers = requireLayoutItem<SpriteBase>("building.stateTimerContainer");
    _productTimer = _timers->requireLayoutItem<ProgressTimer>("productTimer");
    _maintenanceTimer = _timers->requireLayoutItem<ProgressTimer>("maintenanceTimer");
    liftAboveMap(_timers);
    _timersY = _timers->y();
    liftAboveMap(_productReward);
    hideWhileTutorialFlag(TUTORIAL_FLAG_HIDE_CONTRAPTIONS);
    BuildingTile::init();
}

void ContraptionTile::reloadExtraInfo()
{
    const Ref<ContraptionInfo> previous =
        std::exchange(_contraptionInfo, shownFarm()->getContraption(upgradeSubTypes().front()));
    for (const std::string_view event : stateEvents) {
        if (previous)
            previous->unlisten(event, method<&ContraptionTile::refreshIfShown>(this));
        _contraptionInfo->listen(event, method<&ContraptionTile::refreshIfShown>(this));
    }
    if (previous)
        previous->unlisten(ContraptionInfo::EVENT_PRODUCTION_ENDED, method<&ContraptionTile::onProductionEnded>(this));
    _contraptionInfo->listen(
        ContraptionInfo::EVENT_PRODUCTION_ENDED, method<&ContraptionTile::onProductionEnded>(this));
    _productReward->setVisible(false);
}

// Showing the state

void ContraptionTile::refresh(bool needsDataReset)
{
    BuildingTile::refresh(needsDataReset);
    setupHitbox(_contraptionInfo->level());
    _picture->requireLayoutItem<SpriteBase>("works")->setPaused(!isWorking());
    _picture->setScaleY(1);
    showStateTimer();
    showResupplyBubble();
    if (_collection && _collection->isUnderWay())
        return; // The bubble hides itself, and its landing refreshes the tile.
    if (!_contraptionInfo->isCompleted() || isVisiting())
        _productReward->setVisible(false);
    else if (!_productReward->visible() || _productReward->awardData()->quantity() == 0) // An empty one is leaving.
        displayProductReady();
}

void ContraptionTile::showStateTimer()
{
    _timers->setY(_timersY - (shouldCreateUpgradeTimer() ? _timerDistance : 0));
    _stateTimer = nullptr;
    if (isWorking() && !isVisiting())
        _stateTimer = _contraptionInfo->isRunning() ? _productTimer : _maintenanceTimer;
    for (const Ref<ProgressTimer>& timer : {_productTimer, _maintenanceTimer})
        timer->setVisible(timer == _stateTimer);
    if (_stateTimer == _productTimer)
        _productTimer->requireLayoutItem<AwardIcon>("productIcon")
            ->showImage(_contraptionInfo->getSlotOutput(_contraptionInfo->activeSlotId())->icon());
    showTimeLeft();
}

void ContraptionTile::showTimeLeft()
{
    if (const int seconds = _contraptionInfo->getTimeLeftInSeconds(); _stateTimer && seconds > 0)
        _stateTimer->setSecondsRemaining(seconds, _contraptionInfo->getTotalTimeInSeconds());
}

void ContraptionTile::showResupplyBubble()
{
    _resupplyBubble->setVisible(_contraptionInfo->hasPendingMaintenance() && !isVisiting());
    if (_resupplyBubble->visible())
        _resupplyBubble->setDesaturated(!player()->hasInputResources(_contraptionInfo->getMaintenanceInputResources()));
}

void ContraptionTile::displayProductReady()
{
    const Ref<ItemObject> output = _contraptionInfo->getSlotOutput(_contraptionInfo->activeSlotId());
    _collection = make<ProductCollection>(_contraptionInfo);
    _productReward->setupCollect(_collection, method<&ContraptionTile::onProductCollectComplete>(this));
    _productReward->setup(make<AwardData>(output->type(), output->id, output->quantity));
}

void ContraptionTile::onProductionEnded()
{
    if (stage() && !isVisiting())
        playEffect(
            ZeZuvuroSounds::goodsReady(_contraptionInfo->data()->key()), {.alreadyPlaying = AlreadyPlaying::ignore});
}

void ContraptionTile::onProductCollectComplete(Event& event)
{
    const auto collection = event.data()["collector"].as<ProductCollection>();
    const Point from = _productReward->localToGlobal({});
    if (const int bonus = collection->bonusExperience(); collection->experience() + bonus > 0) {
        flyReward({.from = from, .type = "experience", .amount = collection->experience()});
        flyReward({.from = from, .type = "experience", .amount = bonus, .delaySeconds = secondsBetweenRewards});
    }
    collection->payExperience();
    refreshIfShown();
}

void ContraptionTile::onUpdateAfterChildren(double millis)
{
    if (_contraptionInfo && isWorking()) {
        _workingSeconds += millis / 1000;
        _picture->setScaleY(1 + throbHeight * std::sin(throbRadiansPerSecond * _workingSeconds));
        showTimeLeft();
    }
    BuildingTile::onUpdateAfterChildren(millis);
}

void ContraptionTile::onPlayerInfoUpdated(const PlayerInfoUpdateEventData& change)
{
    BuildingTile::onPlayerInfoUpdated(change);
    if (change.stashChanged || change.storageChanged || change.coinsChanged || change.zizazuviChanged)
        showResupplyBubble();
}

bool ContraptionTile::shouldShowUpgradeIcon() const
{
    constexpr std::string_view hideLevel = "contraptionHideIconLevel";
    const bool isHidden =
        TweakableData::hasTweakable(hideLevel) && level() >= TweakableData::getTweakableAsInt(hideLevel);
    return !isHidden && BuildingTile::shouldShowUpgradeIcon();
}

bool ContraptionTile::hasUrgentSign() const
{
    const bool tells = isWorking() || _contraptionInfo->hasPendingMaintenance() || _contraptionInfo->isCompleted();
    return (tells && !isVisiting()) || BuildingTile::hasUrgentSign();
}

// Taps

void ContraptionTile::onButtonTouch()
{
    if (upgradeSequenceRunning())
        return;
    reportAction("Contraption_", false);
    if (shouldCreateUpgradeTimer()) {
        SpeedUp terms = SpeedUp::ofRunningUpgrade();
        terms.video.placement = "contraptionUpgradeSpeedUp";
        return SpeedUpOffer::open(std::move(terms));
    }
    if (_contraptionInfo->level() < 1)
        return offerToBuild();

    switch (_contraptionInfo->state()) {
    case ContraptionInfo::STATE_IDLE:
        reportAction("ContraptionEnter_");
        return ContraptionDialog::open({.contraption = _contraptionInfo});
    case ContraptionInfo::STATE_RUNNING: return SpeedUpOffer::open(SpeedUp::ofContraption(*_contraptionInfo));
    case ContraptionInfo::STATE_COMPLETED: reportAction("ContraptionCollect_"); return _productReward->collect();
    case ContraptionInfo::STATE_REQUIRES_MAINTENANCE:
        reportAction("ContraptionMaintenancePending_");
        return ContraptionSupplyDialog::open(_contraptionInfo);
    case ContraptionInfo::STATE_MAINTENANCE_IN_PROGRESS:
        reportAction("ContraptionInMaintenance_");
        return SpeedUpOffer::open(SpeedUp::ofContraption(*_contraptionInfo));
    }
}

void ContraptionTile::offerToBuild()
{
    const int unlockLevel = _contraptionInfo->data()->getServingLevel(1)->unlockLevel;
    if (player()->level() < unlockLevel) {
        reportAction("ContraptionLevelLocked_", false);
        return showLevelBubble(unlockLevel);
    }
    reportAction("ContraptionUpgradeDialog_", false);
    UpgradeDialog::showDialog(_contraptionInfo->data()->key());
}

void ContraptionTile::reportAction(std::string_view action, bool clearStatus) const
{
    CoreEngine::logFirstActionAfterTutorial(
        concat({action, ContraptionDialog::layoutOf(*_contraptionInfo)}), clearStatus);
}

} // namespace zezuvuro
