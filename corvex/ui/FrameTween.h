#pragma once

#include "corvex/Corvex.h"
#include "stage/Tween.h"

namespace corvex {

using namespace stage;

/// A tween that a slow tick slows down instead of making it jump: for short effects.
class FrameTween : public Tween {
public:
    /// Moves on by `targetTime` seconds at most; by one frame when that is 0.
    explicit FrameTween(Ref<Object> target, double seconds, std::string_view easing = "linear", double targetTime = 0)
        : Tween(std::move(target), seconds, easing)
        , _targetTime(targetTime > 0 ? targetTime : 1.0 / Corvex::properties().frameRate)
    {
    }

    void advanceTime(double seconds) override { Tween::advanceTime(std::min(seconds, _targetTime)); }

private:
    double _targetTime;
};

} // namespace corvex
