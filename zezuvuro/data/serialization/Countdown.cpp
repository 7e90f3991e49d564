#include "zezuvuro/data/serialization/Countdown.h"

#include "base/Convert.h"
#include "base/Text.h"
#include "corvex/core/GameLoop.h"
#include "zezuvuro/core/CoreEngine.h"

#include <algorithm>
#include <cmath>

namespace zezuvuro {

namespace {

bool isSet(double millis)
{
    return !std::isnan(millis);
}

double now()
{
    return CoreEngine::currentTime().millis;
}

} // namespace

Countdown::Countdown(WeakCallback<> finishCallback, AfterLoad afterLoad)
    : _finishCallback(std::move(finishCallback)), _afterLoad(afterLoad)
{
}

void Countdown::start()
{
    setPaused(false);
    _isFinished = false;
    GameLoop::instance()->addUpdateable(this);
}

Ref<Countdown> Countdown::setEndTimeInMillis(double millis)
{
    _endMillis = millis;
    _endedAtMillis = unset;
    start();
    return this;
}

Ref<Countdown> Countdown::setCountdownInMillis(double millis)
{
    return setEndTimeInMillis(now() + millis);
}

void Countdown::fastForward()
{
    if (!isSet(_endMillis))
        return;
    setPaused(false);
    _endMillis = now();
}

void Countdown::partialFastForwardInMillis(double millis)
{
    if (timeLeftInMillis() > millis) {
        setPaused(false);
        setEndTimeInMillis(_endMillis - millis);
    } else {
        fastForward();
    }
}

void Countdown::reduceInSeconds(int wholeLength, double fraction, int minimum, int maximum)
{
    if (_isFinished)
        return;
    int reduction = std::max(toInt32(wholeLength * fraction), minimum);
    if (maximum > 0)
        reduction = std::min(reduction, maximum);
    setCountdownInSeconds(std::max(0, toInt32(timeLeftInSeconds()) - reduction));
}

void Countdown::stop()
{
    GameLoop::instance()->removeUpdateable(this);
    _endedAtMillis = _endMillis;
    _endMillis = unset;
    _pauseMillis = unset;
    _isOnHold = false;
    _isFinished = true;
}

void Countdown::activate()
{
    if (isSet(_endMillis))
        start();
}

void Countdown::update(double)
{
    // It was stopped earlier in this tick. The game loop removes it only at the start of the next one.
    if (!isSet(_endMillis))
        return;
    _isFinished = timeLeftInMillis() <= 0;
    if (!_isFinished || _isOnHold || CoreEngine::areCountdownsHeld())
        return;
    Ref<Countdown> self(this);
    stop();
    dispatch(COUNTDOWN_FINISHED);
    _finishCallback();
}

bool Countdown::paused() const
{
    return isSet(_pauseMillis);
}

void Countdown::setPaused(bool isPaused)
{
    if (isPaused == paused())
        return;
    if (isPaused) {
        _pauseMillis = now();
    } else {
        _endMillis += now() - _pauseMillis;
        _pauseMillis = unset;
    }
}

double Countdown::endTimeInMillis() const
{
    return paused() ? _endMillis + (now() - _pauseMillis) : _endMillis;
}

double Countdown::timeLeftInMillis() const
{
    return _endMillis - (paused() ? _pauseMillis : now());
}

double Countdown::timeEndedAtInMillis() const
{
    return paused() ? _endedAtMillis + (now() - _pauseMillis) : _endedAtMillis;
}

double Countdown::timeSinceEndedInMillis() const
{
    return _isFinished ? now() - timeEndedAtInMillis() : 0;
}

Value Countdown::serialize() const
{
    const double end = isSet(_endMillis) ? _endMillis / 1000 : -1;
    return paused() ? Value::record({{"endTime", end}, {"pauseTime", _pauseMillis / 1000}}) : Value(end);
}

void Countdown::deserialize(const Value& saved)
{
    if (saved.isNothing())
        return;
    if (saved.isRecord()) {
        const double end = toNumber(saved["endTime"]);
        const double pause = toNumber(saved["pauseTime"]);
        _endMillis = end == 0 || end == -1 ? unset : end * 1000;
        _pauseMillis = pause == 0 ? unset : pause * 1000;
    } else {
        const double end = toNumber(saved);
        _endMillis = end > 0 ? end * 1000 : unset;
        _pauseMillis = unset;
    }
    if (_afterLoad == AfterLoad::runs)
        activate();
}

void Countdown::onDispose()
{
    GameLoop::instance()->removeUpdateable(this);
    _finishCallback = {};
    setPaused(false);
    unlistenAll();
    EventDispatcher::onDispose();
}

} // namespace zezuvuro
