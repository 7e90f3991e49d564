#pragma once

#include "device/Clock.h"

namespace device {

/// A clock that stands still until a test moves it. It starts on a Monday at noon, in UTC.
class ManualClock : public Clock {
public:
    static constexpr WallTime start{1767614400000}; ///< 2026-01-05 12:00

    SteadyTime steadyTime() const override { return _steadyTime; }
    WallTime wallTime() const override { return _wallTime; }
    int utcOffsetMinutes(WallTime at) const override
    {
        return offsetMinutes + (at.millis < summerTime.begin || at.millis >= summerTime.end ? 0 : 60);
    }
    std::string timeZone() const override { return zone; }

    void advance(double millis)
    {
        _steadyTime = _steadyTime + millis;
        _wallTime = _wallTime + millis;
    }
    /// The player sets the device's clock, or the app slept.
    void setWallTime(WallTime time) { _wallTime = time; }

    int offsetMinutes = 0;
    struct {
        double begin = 0, end = 0; // In milliseconds.
    } summerTime;
    std::string zone = "UTC";

private:
    SteadyTime _steadyTime;
    WallTime _wallTime = start;
};

} // namespace device
