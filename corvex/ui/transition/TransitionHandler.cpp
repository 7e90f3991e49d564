#include "corvex/ui/transition/TransitionHandler.h"

#include "base/Error.h"
#include "corvex/core/ObjectConstructor.h"
#include "corvex/ui/screen/ScreenBase.h"
#include "corvex/ui/screen/ScreenLayer.h"
#include "corvex/ui/transition/TransitionBase.h"
#include "corvex/utils/Debugger.h"

namespace corvex {

TransitionHandler::TransitionHandler(
    ScreenLayer& layer, Ref<ScreenBase> outScreen, Ref<ScreenBase> inScreen, Visibility outVisibility, Then then)
    : _layer(&layer)
    , _outScreen(std::move(outScreen))
    , _inScreen(std::move(inScreen))
    , _outVisibility(outVisibility)
    , _then(then)
{
}

template <class Call> void TransitionHandler::step(Call call)
{
    ++_depth;
    guard(call);
    if (--_depth == 0)
        if (Ref<ScreenLayer> layer = _layer.lock())
            layer->startWaitingChanges();
}

void TransitionHandler::start()
{
    Debugger::log(
        this, "Transition created: outObject [", describe(_outScreen), "], inObject [", describe(_inScreen), "] ");
    step([this] {
        if (_outVisibility == Visibility::offStage) {
            if (_then == Then::dispose)
                _outScreen->dispose();
            finish();
        } else if (_outScreen) {
            startOut();
        } else if (_inScreen) {
            startIn();
        } else {
            finish();
        }
    });
}

void TransitionHandler::hurry()
{
    _isHurried = true;
    step([this] {
        if (_outScreen && !_outComplete && _outScreen->outTransition())
            _outScreen->outTransition()->skipToEnd();
        if (_inScreen && _inStarted && !_inComplete && _inScreen->inTransition())
            _inScreen->inTransition()->skipToEnd();
    });
}

void TransitionHandler::startOut()
{
    Debugger::log(this, "startOut: outObject [", describe(_outScreen), "]");
    _outScreen->setLeaving(true);
    if (!_outScreen->isEnding())
        guard([this] { _outScreen->onStartOut(); });
    Ref<TransitionBase> transition = _outScreen->outTransition();
    if (!transition)
        return onOutComplete();
    const bool blocksOthers = transition->blocksOthers;
    run(transition, {this, [this] { step([this] { onOutComplete(); }); }});
    if (!blocksOthers && !_inStarted)
        startIn();
}

void TransitionHandler::onOutComplete()
{
    if (_outComplete)
        return;
    Debugger::log(
        this, "onOutComplete: outObject [", describe(_outScreen), "], dispose [", _then == Then::dispose, "]");
    _outComplete = true;
    if (Ref<ScreenLayer> layer = _layer.lock())
        guard([&] { layer->screenOff(_outScreen); });
    guard([this] { _outScreen->onOutComplete(_then); });
    if (_then == Then::dispose) // The hook itself may have asked for it.
        _outScreen->dispose();
    _isOutScreenGone = true;
    if (_inScreen && !_inStarted)
        startIn();
    else if (!_inScreen || _inComplete)
        finish();
}

void TransitionHandler::startIn()
{
    Debugger::log(this, "startIn: inObject [", describe(_inScreen), "]");
    _inStarted = true;
    Ref<ScreenLayer> layer = _layer.lock();
    if (!_inScreen || !layer)
        return onInComplete();
    _inScreen->setLeaving(false);
    guard([&] { layer->screenOn(_inScreen); });
    guard([&] { _inScreen->onStartIn(layer); });
    if (Ref<TransitionBase> transition = _inScreen->inTransition())
        run(transition, {this, [this] { step([this] { onInComplete(); }); }});
    else
        onInComplete();
}

void TransitionHandler::onInComplete()
{
    if (_inComplete)
        return;
    Debugger::log(this, "onInComplete: outObject [", describe(_outScreen), "], inObject [", describe(_inScreen),
        "], outComplete [", _outComplete, "]");
    _inComplete = true;
    if (_inScreen && !_inScreen->isEnding() && !_isLayerEnding)
        guard([this] { _inScreen->onInComplete(); });
    if (!_outScreen || _outComplete)
        finish();
}

void TransitionHandler::run(const Ref<TransitionBase>& transition, Callback<> onComplete)
{
    if (!guard([&] { transition->start(onComplete); }))
        onComplete(); // What cannot be animated still comes and goes.
    else if (_isHurried)
        transition->skipToEnd();
}

void TransitionHandler::finish()
{
    if (std::exchange(_isFinished, true))
        return;
    Debugger::log(this, "Disposing: outObject [", describe(_outScreen), "], inObject [", describe(_inScreen), "]");
    for (const Ref<ScreenBase>& screen : {_outScreen, _inScreen}) {
        if (!screen)
            continue;
        for (const Ref<TransitionBase>& transition : {screen->inTransition(), screen->outTransition()})
            if (transition)
                transition->cleanUp();
    }
    if (Ref<ScreenLayer> layer = _layer.lock())
        layer->forgetChange(this);
}

bool TransitionHandler::replaceInScreen(const Ref<ScreenBase>& replaced, const Ref<ScreenBase>& inScreen)
{
    if (_inScreen != replaced || _inStarted)
        return false;
    _inScreen = inScreen;
    return true;
}

bool TransitionHandler::hasLeaving(const ScreenBase& screen) const
{
    return _outScreen == &screen && !_isOutScreenGone;
}

bool TransitionHandler::involves(const ScreenBase& screen) const
{
    return _inScreen == &screen || hasLeaving(screen);
}

bool TransitionHandler::sharesScreenWith(const TransitionHandler& other) const
{
    return (_outScreen && hasLeaving(*_outScreen) && other.involves(*_outScreen))
        || (_inScreen && other.involves(*_inScreen));
}

std::string TransitionHandler::describe(const Ref<ScreenBase>& screen)
{
    return screen ? ObjectConstructor::instance()->savedName(*screen) : "null";
}

} // namespace corvex
