#include "zezuvuro/ui/screen/homeScreen/isometric/building/WorkerLandingTile.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/TimeUtils.h"
#include "stage/Tween.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/secondsLeft.h"
#include "zezuvuro/data/serialization/worker/WorkerInfo.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/character/JobChainCharacterTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/HomeScreenIsometricGrid.h"
#include "zezuvuro/ui/widget/SpeechBubble.h"

namespace zezuvuro {

namespace {

constexpr double fadeInSeconds = 0.5;
constexpr double moveModeAlpha = 0.5;

} // namespace

void WorkerLandingTile::setupFromLayout(const Value& itemDescriptor)
{
    _timerBubbleSettings = LayoutUtil::getValue(itemDescriptor, "timerBubbleSettings");
    BuildingTile::setupFromLayout(itemDescriptor);
}

void WorkerLandingTile::init()
{
    _worker = own(requireLayoutItem<JobChainCharacterTile>("worker"));
    _worker->removeFromParent();
    _worker->onLevelLocked = {this, [this](int level) { showLevelBubble(level); }};
    hideWhileTutorialFlag(TUTORIAL_FLAG_HIDE_BUS_STOP);
    globalEvents()->listen(_workerUpdateEvent, method<&WorkerLandingTile::onWorkerStatusUpdated>(this));
    BuildingTile::init();
}

void WorkerLandingTile::refresh(bool needsDataReset)
{
    BuildingTile::refresh(needsDataReset);
    updateWorker(needsDataReset);
}

// The worker

bool WorkerLandingTile::showsWorker() const
{
    return _worker->parent() != nullptr;
}

void WorkerLandingTile::onWorkerStatusUpdated()
{
    if (!showsCurrentFarm() || isVisiting())
        return;
    removeSpeechBubble();
    updateWorker(true);
}

void WorkerLandingTile::updateWorker(bool needsDataReset)
{
    const Ref<WorkerInfo> worker = JobChainCharacterTile::isAvailable() ? visitor() : nullptr;
    if (worker == _worker->workerInfo() && !needsDataReset)
        return;
    _worker->setCharacter(worker);
    if (!worker)
        return _worker->removeFromParent();
    addChild(_worker);
    _worker->button()->setAlpha(0);
    const auto fade = make<Tween>(_worker->button(), fadeInSeconds, "easeOut");
    fade->fadeTo(1);
    addAnimatable(fade);
}

void WorkerLandingTile::onStartMoveMode()
{
    _worker->setAlpha(moveModeAlpha);
    _worker->setTouchable(false);
    BuildingTile::onStartMoveMode();
}

void WorkerLandingTile::onStopMoveMode()
{
    _worker->setAlpha(1);
    _worker->setTouchable(true);
    BuildingTile::onStopMoveMode();
}

// The timer bubble

void WorkerLandingTile::showWorkerUnavailableBubble()
{
    showSpeechBubble(_timerBubbleSettings, timerInserts());
}

Value WorkerLandingTile::timerInserts()
{
    _shownSeconds = secondsLeft(countdown());
    return Value::record({{"time", TimeUtils::countdownText(*_shownSeconds)}});
}

void WorkerLandingTile::onUpdateBeforeChildren(double millis)
{
    if (_shownSeconds && showsCurrentFarm() && _shownSeconds != secondsLeft(countdown()))
        grid()->speechBubble()->textBox()->setTextId(toText(_timerBubbleSettings["locId"]), timerInserts());
    BuildingTile::onUpdateBeforeChildren(millis);
}

} // namespace zezuvuro
