#pragma once

#include "base/Events.h"

#include <limits>

namespace corvex {

using namespace base;

/// Asks a scrolling view to move to a place or by a distance, or reports that it has.
class GameScrollEvent : public Event {
public:
    static constexpr std::string_view SCROLL_TO = "SCROLL_TO";
    static constexpr std::string_view SCROLL_BY = "SCROLL_BY";
    static constexpr std::string_view SCROLL_COMPLETE = "SCROLL_COMPLETE";
    /// An animated scroll was stopped before its end, by a finger or by code. No SCROLL_COMPLETE follows for it.
    static constexpr std::string_view SCROLL_INTERRUPTED = "SCROLL_INTERRUPTED";
    /// For the axis that stays as it is.
    static constexpr double unchanged = std::numeric_limits<double>::quiet_NaN();

    explicit GameScrollEvent(Name type, double x = unchanged, double y = unchanged, bool animate = false)
        : Event(type, {}, Reach::ancestors), _x(x), _y(y), _animate(animate)
    {
    }

    double x() const { return _x; }
    double y() const { return _y; }
    bool animate() const { return _animate; }

private:
    double _x;
    double _y;
    bool _animate;
};

} // namespace corvex
