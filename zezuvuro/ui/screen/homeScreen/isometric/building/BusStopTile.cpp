#include "zezuvuro/ui/screen/homeScreen/isometric/building/BusStopTile.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedUpOffer.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/character/JobChainCharacterTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/HomeScreenIsometricGrid.h"
#include "zezuvuro/ui/widget/PuppetView.h"

#include <cmath>

namespace zezuvuro {

namespace {

constexpr SoundClass busSound{"embedded/sounds/sfx_bus_leaving.mp3"};

/// From the two tunables whose names end in X and Y.
Point tunedOffset(std::string_view name)
{
    return {TweakableData::getTweakableAsNumber(concat({name, "X"})),
        TweakableData::getTweakableAsNumber(concat({name, "Y"}))};
}

} // namespace

BusStopTile::BusStopTile() : WorkerLandingTile(Events::WORKER_STATUS_UPDATED) {}

void BusStopTile::setupFromLayout(const Value& itemDescriptor)
{
    _noWorkerBubbleSettings = LayoutUtil::getValue(itemDescriptor, "noWorkerBubbleSettings");
    WorkerLandingTile::setupFromLayout(itemDescriptor);
}

void BusStopTile::init()
{
    WorkerLandingTile::init();
    addEffect();
}

void BusStopTile::addEffect()
{
    const std::string animation = TweakableData::getTweakableAsString("busStopEffect");
    if (animation.empty())
        return;
    _busStopEffect = make<PuppetView>("sharedEffects", animation, PuppetView::Parts::asNeeded);
    _busStopEffect->setPosition(tunedOffset("offsetForBusStopEffect"));
    _busStopEffect->setTouchable(false);
    if (!TweakableData::getBusStopEffectAnimationEnabled())
        _busStopEffect->whenReady({this, [this] { _busStopEffect->setPaused(true); }});
    addChild(_busStopEffect);
    _worker->setPosition(_worker->position() + tunedOffset("workerOffsetForEffect"));
}

void BusStopTile::onDispose()
{
    endBusAnimation();
    WorkerLandingTile::onDispose();
}

// The worker

Ref<WorkerInfo> BusStopTile::visitor() const
{
    return player()->getWorkerInfo(player()->busStopWorkerId());
}

Ref<Countdown> BusStopTile::countdown() const
{
    return player()->busStopWorkerCountdown();
}

void BusStopTile::updateWorker(bool needsDataReset)
{
    const std::string state = player()->busStopWorkerState();
    if (!isVisiting() && (state == WorkerInfo::WS_SLACKING_OFF || state == WorkerInfo::WS_IN_STORAGE))
        player()->clearCurrentBusStopWorker(PlayerInfo::Visitor::staysOnFarm);
    WorkerLandingTile::updateWorker(needsDataReset);
    if (_busStopEffect)
        _busStopEffect->setVisible(level() > 0);
}

void BusStopTile::onPlayerInfoUpdated(const PlayerInfoUpdateEventData& change)
{
    WorkerLandingTile::onPlayerInfoUpdated(change);
    if (change.busStopLevelChanged)
        refresh(false);
}

// The tap

void BusStopTile::onButtonTouch()
{
    if (explainLock())
        return CoreEngine::logFirstActionAfterTutorial("BusStopLevelLocked", false);
    if (level() == 0)
        return build();
    CoreEngine::logFirstActionAfterTutorial("BusStop");
    if (showsWorker())
        _worker->triggerButtonTouch();
    else if (player()->busStopAvailableForUser() && !visitor())
        SpeedUpOffer::open(SpeedUp::ofBusStop());
    else
        showSpeechBubble(_noWorkerBubbleSettings);
}

void BusStopTile::build()
{
    CoreEngine::logFirstActionAfterTutorial("BusStopLevelBuild", false);
    UpgradeDialog::showDialog("busStop");
}

void BusStopTile::showWorkerUnavailableBubble()
{
    if (player()->busStopAvailableForUser())
        WorkerLandingTile::showWorkerUnavailableBubble();
    else
        showSpeechBubble(_noWorkerBubbleSettings);
}

// The bus

Ref<Hold> BusStopTile::playBusAnimation()
{
    endBusAnimation();
    _departure = buildLayout<SpriteBase>("busDeparture");
    _departure->setPosition(position());
    _departure->getLayoutItem("stop")->setVisible(visible() && shownLevel() > 0);
    grid()->effectLayer()->addChild(_departure);

    const auto bus = _departure->requireLayoutItem<PuppetView>("bus");
    bus->playOnce("Leaving", method<&BusStopTile::endBusAnimation>(this));
    bus->whenReady({bus, [] { playEffect(busSound); }});
    return make<Hold>(
        WeakCallback<>(_departure, [scene = _departure.get()] { scene->removeFromParent(Then::dispose); }));
}

void BusStopTile::endBusAnimation()
{
    if (_departure)
        std::exchange(_departure, nullptr)->removeFromParent(Then::dispose);
}

} // namespace zezuvuro
