#include "stage/Tween.h"

#include "base/Error.h"
#include "stage/DisplayObject.h"

#include <cmath>

namespace stage {

Tween::Tween(Ref<Object> target, double seconds, std::string_view easing)
{
    reset(std::move(target), seconds, easing);
}

void Tween::reset(Ref<Object> target, double seconds, std::string_view easing)
{
    _easing = easingNamed(easing);
    _target = std::move(target);
    _seconds = seconds;
    _repeat = Repeat::never;
    _state = State::waiting;
    ++_resets;
    _delay = 0;
    _elapsed = 0;
    _tracks.clear();
    _onStart = nullptr;
    _onUpdate = {};
    _onComplete = nullptr;
    _nextTween = nullptr;
}

void Tween::moveTo(double x, double y)
{
    animate<&DisplayObject::x, &DisplayObject::setX>(x);
    animate<&DisplayObject::y, &DisplayObject::setY>(y);
}

void Tween::scaleTo(double scale)
{
    animate<&DisplayObject::scaleX, &DisplayObject::setScaleX>(scale);
    animate<&DisplayObject::scaleY, &DisplayObject::setScaleY>(scale);
}

void Tween::fadeTo(double alpha)
{
    animate<&DisplayObject::alpha, &DisplayObject::setAlpha>(alpha);
}

void Tween::turnTo(double radians)
{
    animate<&DisplayObject::rotation, &DisplayObject::setRotation>(radians);
}

void Tween::addColorTo(double channel)
{
    animate<&DisplayObject::addColorR, &DisplayObject::setAddColorR>(channel);
    animate<&DisplayObject::addColorG, &DisplayObject::setAddColorG>(channel);
    animate<&DisplayObject::addColorB, &DisplayObject::setAddColorB>(channel);
}

void Tween::animate(const ClassRegistry& classes, std::string_view name, double end)
{
    const ClassInfo& info = classes.of(*_target);
    const ClassInfo::Member* member = info.member(Name::find(name));
    if (!member || !member->set)
        throw ReferenceError(info.name(), " has no member \"", name, "\" that a tween could change.");

    Track track{};
    track.member = member;
    track.end = end;
    track.read = [](const Track& self, Object& object) { return toNumber(self.member->get(object)); };
    track.write = [](const Track& self, Object& object, double value) { self.member->set(object, value); };
    _tracks.push_back(track);
}

void Tween::advanceTime(double seconds)
{
    if (seconds <= 0 || _state == State::complete || isDisposed())
        return;
    _elapsed += seconds;
    double time = _elapsed - _delay;
    if (time < -roundingSeconds)
        return;

    // Any call into the game may dispose this tween or set it up anew, which ends this advance.
    const Ref<Object> target = _target;
    auto isOver = [this, resets = _resets] { return _resets != resets || _state == State::complete || isDisposed(); };

    if (_state == State::waiting) {
        _state = State::running;
        _onStart.callOnce();
        if (isOver())
            return;
        for (Track& track : _tracks)
            track.start = track.read(track, *target);
    }

    bool isAtEnd = _repeat == Repeat::never && time >= _seconds - roundingSeconds;
    double progress = isAtEnd ? 1 : _easing(progressAt(time));
    for (std::size_t i = 0; i < _tracks.size(); ++i) {
        const Track track = _tracks[i];
        track.write(track, *target, isAtEnd ? track.end : track.start + (track.end - track.start) * progress);
        if (isOver())
            return;
    }
    _onUpdate();
    if (!isAtEnd || isOver())
        return;

    _state = State::complete;
    dispatch(removeRequest);
    _onComplete.callOnce();
}

/// How much of the current run has passed, from 0 to 1.
double Tween::progressAt(double time) const
{
    if (_seconds <= 0)
        return 1;
    double runs = std::max(time, 0.0) / _seconds;
    if (_repeat == Repeat::never)
        return std::min(runs, 1.0);
    double part = runs - std::floor(runs);
    bool isBackwards = _repeat == Repeat::backAndForth && std::fmod(std::floor(runs), 2) == 1;
    return isBackwards ? 1 - part : part;
}

void Tween::onDispose()
{
    _target = nullptr;
    _tracks.clear();
    _onStart = nullptr;
    _onComplete = nullptr;
    _nextTween = nullptr;
    dispatch(removeRequest);
    Animatable::onDispose();
}

void Tween::throwWrongTarget(const std::type_info& needed) const
{
    throw TypeError("The tween's target is ", _target ? className(*_target) : "missing", ", but a ", typeName(needed),
        " is needed.");
}

} // namespace stage
