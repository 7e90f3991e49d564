#include "zezuvuro/ui/dialog/contraption/WorkerSlot.h"

#include "corvex/ui/widget/ButtonBase.h"
#include "stage/DragDrop.h"
#include "stage/Stage.h"
#include "zezuvuro/data/serialization/worker/WorkerInfo.h"
#include "zezuvuro/ui/dialog/contraption/BonusExperienceLabel.h"
#include "zezuvuro/ui/screen/homeScreen/FarmLife.h"
#include "zezuvuro/ui/widget/figures/WorkerSprite.h"

namespace zezuvuro {

namespace {

constexpr double sparkleDelaySeconds = 1;

} // namespace

void WorkerSlot::init()
{
    SpriteBase::init();
    _workerSprite = requireLayoutItem<WorkerSprite>("sprite.workerSprite");
    _bonusExperienceLabel = requireLayoutItem<BonusExperienceLabel>("bonusExperienceLabel");
    requireLayoutItem<ButtonBase>("button")->listen(
        ButtonBase::triggered, method<&WorkerSlot::onButtonTriggered>(this));
    listen(TouchEvent::touched, method<&WorkerSlot::onTouch>(this));
    listen(DragEvent::dragEnter, method<&WorkerSlot::onDragEnter>(this));
    listen(DragEvent::dragDrop, method<&WorkerSlot::onDragDrop>(this));
    listen(DragEvent::dragComplete, method<&WorkerSlot::resetWorkerSprite>(this));
    refresh();
}

void WorkerSlot::setup(Ref<IWorkerSource> workerSource, Listeners listeners)
{
    _workerSource = std::move(workerSource);
    _listeners = std::move(listeners);
    refresh();
}

WorkerSlot::State WorkerSlot::state() const
{
    if (!_workerSource || _workerSource->locked())
        return STATE_LOCKED;
    if (_workerSource->upgradeable())
        return STATE_UPGRADEABLE;
    return _workerSource->worker() ? STATE_FILLED : STATE_OPEN;
}

void WorkerSlot::refresh()
{
    const State now = state();
    const bool isFilled = now == STATE_FILLED;
    getLayoutItem("sprite.lockedState")->setVisible(now == STATE_LOCKED);
    getLayoutItem("sprite.upgradeableState")->setVisible(now == STATE_UPGRADEABLE);
    getLayoutItem("sprite.openState")->setVisible(now == STATE_OPEN);
    getLayoutItem("sprite.selectedState")->setVisible(isFilled && _isSelected);
    _workerSprite->setVisible(isFilled);
    _bonusExperienceLabel->setVisible(isFilled && _isBonusVisible);
    if (!isFilled || _workerSource->worker() == _shownWorker)
        return;
    _shownWorker = _workerSource->worker();
    _workerSprite->setupWithWorker(_shownWorker->data(), {.pooled = true});
    _bonusExperienceLabel->setBonus(_shownWorker->bonusValue());
}

Point WorkerSlot::hintAnchor() const
{
    return getLayoutItem("speechBubbleOffset")->localToGlobal({});
}

void WorkerSlot::setSelected(bool isSelected)
{
    _isSelected = isSelected;
    _bonusExperienceLabel->setPulsing(isSelected);
    refresh();
}

void WorkerSlot::setBonusVisible(bool isVisible)
{
    _isBonusVisible = isVisible;
    refresh();
}

void WorkerSlot::playSparkle()
{
    const auto play = [this] {
        zezuvuro::playSparkle(
            *requireLayoutItem<SpriteBase>("sparkleContainer"), {.animation = "CollectSparkle", .place = {}});
    };
    delayCall(sparkleDelaySeconds, {this, play});
}

void WorkerSlot::onButtonTriggered()
{
    _listeners.onTap();
}

// Dragging

void WorkerSlot::onTouch(Event& event)
{
    const Ref<Touch> touch = static_cast<TouchEvent&>(event).touch(*this, TouchPhase::began);
    if (touch && _isSelected && state() == STATE_FILLED)
        stage()->dragDrop()->start(this, touch, Value::record({{WORKER_DRAG, _workerSource}}), _workerSprite,
            Point{} - _workerSprite->dragLocation());
}

void WorkerSlot::onDragEnter(Event& event)
{
    if (_listeners.onDrop.lock() && event.data()[WORKER_DRAG].as<IWorkerSource>())
        static_cast<DragEvent&>(event).accept();
}

void WorkerSlot::onDragDrop(Event& event)
{
    _listeners.onDrop(event.data()[WORKER_DRAG].as<IWorkerSource>());
}

void WorkerSlot::resetWorkerSprite()
{
    _workerSprite->setPosition({});
}

} // namespace zezuvuro
