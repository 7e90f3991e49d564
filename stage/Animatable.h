#pragma once

#include "base/Events.h"

namespace stage {

using namespace base;

/// Something that moves on with time: a tween, a delayed call. It does nothing by itself: an AnimatableList or a
/// FrameClock moves it on.
class Animatable : public EventDispatcher {
public:
    /// Announced by an animatable that has nothing left to do. Its list then removes it.
    static constexpr const char* removeRequest = "removeRequest";

    virtual void advanceTime(double seconds) = 0;

protected:
    /// Tolerance when seconds are compared: many small steps add up to slightly less than their sum.
    static constexpr double roundingSeconds = 1e-9;
};

} // namespace stage
