#include "zezuvuro/ui/action/WaitActions.h"

#include "corvex/core/GameLoop.h"
#include "corvex/core/ObjectConstructor.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/events/Events.h"
#include "corvex/ui/widget/ButtonBase.h"
#include "stage/DragDrop.h"
#include "stage/Stage.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/core/dialogs/Turns.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/action/TutorialHint.h"
#include "zezuvuro/ui/dialog/settings/PrivacyDialog.h"
#include "zezuvuro/ui/flow/LevelUpQueue.h"
#include "zezuvuro/ui/hud/FloatingRewardManager.h"
#include "zezuvuro/ui/screen/growOpScreen/GrowOpScreen.h"

namespace zezuvuro {

namespace {

void remove(Ref<TapFilterOverlay>& overlay)
{
    if (overlay)
        std::exchange(overlay, nullptr)->removeFromParent(Then::dispose);
}

bool canGoOn()
{
    const Ref<GrowOpScreen> room = GrowOpScreen::current();
    return !(room && room->isInRound()) && !CoreEngine::isVisiting() && !TutorialHint::isAnyOnScreen()
        && !LevelUpQueue::instance()->isWaiting() && !Turns::instance()->isWaiting(Turns::news);
}

} // namespace

// Quiet

void WaitForQuietAction::begin()
{
    if (!FloatingRewardManager::isAnyFlying() && canGoOn())
        return complete();
    GameLoop::instance()->addUpdateable(this);
    if (!FloatingRewardManager::isAnyFlying())
        return;
    _overlay = make<TapFilterOverlay>(std::vector<Ref<DisplayObject>>());
    gameStage()->addChild(_overlay);
}

void WaitForQuietAction::end()
{
    GameLoop::instance()->removeUpdateable(this);
    remove(_overlay);
}

void WaitForQuietAction::update(double millis)
{
    if (!isWaiting() || !running())
        return;
    _secondsLeft -= millis / 1000;
    if (FloatingRewardManager::isAnyFlying() && _secondsLeft > 0)
        return;
    remove(_overlay);
    if (canGoOn())
        complete();
}

// A tap

WaitForTapAction::WaitForTapAction(std::string name, bool restrict, bool doNotBubble)
    : _name(std::move(name)), _restrict(restrict), _doNotBubble(doNotBubble)
{
    saves("name", _name);
    saves("restrict", _restrict);
    saves("doNotBubble", _doNotBubble);
}

void WaitForTapAction::begin()
{
    update(0);
    GameLoop::instance()->addUpdateable(this);
}

void WaitForTapAction::pause()
{
    ScriptAction::pause();
    watch(nullptr);
}

void WaitForTapAction::end()
{
    GameLoop::instance()->removeUpdateable(this);
    watch(nullptr);
}

void WaitForTapAction::update(double)
{
    if (isWaiting() && running())
        watch(_name.empty() ? Ref<DisplayObject>(gameStage()) : find(_name));
}

void WaitForTapAction::watch(const Ref<DisplayObject>& target)
{
    if (target == _target)
        return;
    if (const Ref<DisplayObject> previous = std::exchange(_target, target)) {
        previous->unlisten(ButtonBase::triggered, method<&WaitForTapAction::complete>(this));
        previous->unlisten(TouchEvent::touched, method<&WaitForTapAction::onTouch>(this));
    }
    remove(_overlay);
    if (!target)
        return;

    if (as<ButtonBase>(target) && target->hasListener(ButtonBase::triggered)) // The button's own handler runs first.
        target->listen(ButtonBase::triggered, method<&WaitForTapAction::complete>(this));
    else
        target->listen(TouchEvent::touched, method<&WaitForTapAction::onTouch>(this));
    if (_restrict && !_name.empty()) {
        _overlay = make<TapFilterOverlay>(std::vector{target});
        _overlay->doNotBubble = _doNotBubble;
        gameStage()->addChild(_overlay);
    }
}

void WaitForTapAction::onTouch(Event& event)
{
    const Ref<Touch> touch = static_cast<TouchEvent&>(event).touch(*_target, TouchPhase::ended);
    if (touch && !touch->isCancelled())
        complete();
}

// A drag

WaitForDragAction::WaitForDragAction(
    std::string dragTriggerId, std::string dragSourceId, bool restrict, std::string dragTargetId)
    : _triggerId(std::move(dragTriggerId))
    , _sourceId(std::move(dragSourceId))
    , _restrict(restrict)
    , _targetId(std::move(dragTargetId))
{
    saves("triggerId", _triggerId);
    saves("sourceId", _sourceId);
    saves("targetId", _targetId);
    saves("restrict", _restrict);
}

void WaitForDragAction::begin()
{
    update(0);
    GameLoop::instance()->addUpdateable(this);
}

void WaitForDragAction::end()
{
    GameLoop::instance()->removeUpdateable(this);
    watch(nullptr);
}

void WaitForDragAction::update(double)
{
    if (isWaiting())
        watch(find(_sourceId));
}

void WaitForDragAction::watch(const Ref<DisplayObject>& source)
{
    if (source == _source)
        return;
    if (const Ref<DisplayObject> previous = std::exchange(_source, source)) {
        previous->unlisten(DragEvent::dragStart, method<&WaitForDragAction::onDragStart>(this));
        previous->unlisten(DragEvent::dragComplete, method<&WaitForDragAction::onDragComplete>(this));
    }
    if (!source)
        return remove(_overlay);
    source->listen(DragEvent::dragStart, method<&WaitForDragAction::onDragStart>(this));
    source->listen(DragEvent::dragComplete, method<&WaitForDragAction::onDragComplete>(this));
    restrictTo({_triggerId, _sourceId});
}

void WaitForDragAction::restrictTo(const std::vector<std::string>& names)
{
    remove(_overlay);
    if (!_restrict)
        return;
    std::vector<Ref<DisplayObject>> items;
    for (const std::string& name : names)
        if (const Ref<DisplayObject> item = find(name))
            items.push_back(item);
    _overlay = make<TapFilterOverlay>(items, TapFilterOverlay::Mode::drags);
    gameStage()->addChild(_overlay);
}

void WaitForDragAction::onDragComplete(Event& event)
{
    if (static_cast<DragEvent&>(event).isDropped())
        complete();
    else
        restrictTo({_triggerId, _sourceId});
}

// A screen

WaitForScreenAction::WaitForScreenAction(
    std::string screenClassName, bool added, bool checkRevealed, bool visitingAccepted)
    : _screenClassName(std::move(screenClassName))
    , _added(added)
    , _checkRevealed(checkRevealed)
    , _visitingAccepted(visitingAccepted)
{
    saves("screenClassName", _screenClassName);
    saves("added", _added);
    saves("checkRevealed", _checkRevealed);
    saves("visitingAccepted", _visitingAccepted);
}

void WaitForScreenAction::begin()
{
    requireClass(_screenClassName);
    using Screens = corvex::Events;
    const auto onEvent = [this](Event& event) { onScreenEvent(event); };
    globalEvents()->listen(_added ? Screens::SCREEN_ADDED : Screens::SCREEN_REMOVED, {_listener, onEvent});
    globalEvents()->listen(
        _added ? Screens::SCREEN_LAYER_REVEALED : Screens::SCREEN_LAYER_OBSCURED, {_listener, onEvent});
    if (!_visitingAccepted)
        globalEvents()->listen(Events::CURRENT_FARM_CHANGED, {_listener, [this] { checkCurrentScreens(); }});
    if (_added)
        checkCurrentScreens();
}

bool WaitForScreenAction::isFarmAccepted() const
{
    return _visitingAccepted || !CoreEngine::isVisiting();
}

void WaitForScreenAction::checkCurrentScreens()
{
    const auto among = _checkRevealed ? ScreenManager::Among::revealed : ScreenManager::Among::current;
    if (isFarmAccepted()
        && ScreenManager::instance()->isScreenClassVisible(requireClass(_screenClassName), among) == _added)
        complete();
}

void WaitForScreenAction::onScreenEvent(Event& event)
{
    const Ref<ScreenBase> screen = event.data()["screen"].as<ScreenBase>();
    const ClassInfo* type = screen ? ObjectConstructor::instance()->findOf(*screen) : nullptr;
    if (type && type->isA(requireClass(_screenClassName)) && (!_checkRevealed || screen->revealed() == _added)
        && isFarmAccepted())
        complete();
}

// The terms

void WaitForPrivacyPolicyAction::begin()
{
    if (CoreEngine::playerInfo()->hasAcceptedTermsOfService
        && !ScreenManager::instance()->isScreenClassVisible<PrivacyDialog>())
        return complete();
    globalEvents()->listen(Events::PRIVACY_POLICY_ACCEPTED, method<&WaitForPrivacyPolicyAction::complete>(this));
}

void WaitForPrivacyPolicyAction::end()
{
    globalEvents()->unlisten(Events::PRIVACY_POLICY_ACCEPTED, method<&WaitForPrivacyPolicyAction::complete>(this));
}

} // namespace zezuvuro
