#pragma once

#include "device/Window.h"
#include "stage/DisplayObject.h"

#include <vector>

namespace stage {

enum class TouchPhase {
    hover,      ///< The mouse is over it without a button.
    began,      ///< The finger is down.
    moved,      ///< The finger moves.
    stationary, ///< The finger rests while another one does something.
    ended,      ///< The finger is up, or the touch was taken away: see isCancelled().
};

/// "began", "ended", …
const char* phaseName(TouchPhase phase);

/// One finger, from when it is put down until it is lifted, or the mouse while it hovers. It stays with the object that
/// it began on, wherever it goes.
class Touch : public Object {
public:
    int id() const { return _id; }
    TouchPhase phase() const { return _phase; }
    /// Ended without the finger being lifted: nothing is tapped, flung or dropped.
    bool isCancelled() const { return _isCancelled; }
    Point stagePosition() const { return _stagePosition; }
    Point position(const Space& space) const;
    /// 2 for the second tap of a double tap.
    int tapCount() const { return _tapCount; }
    /// True for all but the first of a row of quick taps, also when the finger wanders.
    bool isRepeated() const { return _isRepeated; }

    /// Where it began. None once that object is gone.
    Ref<DisplayObject> target() const;
    /// Whether it began on the object or on something in it.
    bool isOn(const DisplayObject& object) const;

private:
    friend class TouchDelivery;

    int _id = 0;
    TouchPhase _phase = TouchPhase::began;
    bool _isCancelled = false;
    bool _isOver = false; // Its end was dispatched.
    int _tapCount = 1;
    bool _isRepeated = false;
    Point _stagePosition;
    std::vector<WeakRef<DisplayObject>> _way; // The target and what was above it when the touch began.
    std::vector<Ref<Touch>> _passedOn;
};

/// What the fingers do. Goes from each touched object up to the stage.
class TouchEvent : public Event {
public:
    static constexpr const char* touched = "touch";

    TouchEvent(std::vector<Ref<Touch>> touches, double millis, Reach reach = Reach::ancestors);

    /// All on the stage.
    const std::vector<Ref<Touch>>& touches() const { return _touches; }
    std::vector<Ref<Touch>> touches(const DisplayObject& on) const;
    /// The touch on the object or on something in it. Of several, the first that has done something: a finger may rest
    /// there all the time. None when there is none, as after the mouse left it.
    Ref<Touch> touch(const DisplayObject& on) const;
    Ref<Touch> touch(const DisplayObject& on, TouchPhase phase) const;
    /// When it happened: the same for every listener, different for the next tap.
    double millis() const { return _millis; }

private:
    std::vector<Ref<Touch>> _touches;
    double _millis;
};

/// One thing that a finger or the mouse did, in points of the stage.
struct TouchInput {
    using Kind = device::PointerEvent::Kind;
    Kind kind = Kind::down;
    int id = 0;
    Point position{};
    double millis = 0;
};

} // namespace stage
