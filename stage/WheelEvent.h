#pragma once

#include "base/Events.h"
#include "stage/Geometry.h"

namespace stage {

using namespace base;

/// The mouse wheel was turned. Goes from the object under the mouse up to the stage; a scrolling view stops it.
class WheelEvent : public Event {
public:
    static constexpr const char* turned = "mouseWheel";

    WheelEvent(double delta, Point stagePosition)
        : Event(turned, {}, Reach::ancestors), _delta(delta), _stagePosition(stagePosition)
    {
    }
    /// In lines of text, three for each notch. Positive moves the content down.
    double delta() const { return _delta; }
    Point stagePosition() const { return _stagePosition; }

private:
    double _delta;
    Point _stagePosition;
};

} // namespace stage
