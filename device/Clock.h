#pragma once

#include "base/Object.h"

#include <compare>
#include <string>

namespace device {

using namespace base;

/// Milliseconds since the program started. It never jumps: what measures durations uses it.
struct SteadyTime {
    double millis = 0;

    auto operator<=>(const SteadyTime&) const = default;
    /// Milliseconds between the two.
    friend double operator-(SteadyTime later, SteadyTime earlier) { return later.millis - earlier.millis; }
    friend SteadyTime operator+(SteadyTime time, double moreMillis) { return {time.millis + moreMillis}; }
};

/// Milliseconds since 1970-01-01 in UTC, as the device believes. The player can set it to anything.
struct WallTime {
    double millis = 0;

    auto operator<=>(const WallTime&) const = default;
    friend double operator-(WallTime later, WallTime earlier) { return later.millis - earlier.millis; }
    friend WallTime operator+(WallTime time, double moreMillis) { return {time.millis + moreMillis}; }
};

class Clock : public Object {
public:
    virtual SteadyTime steadyTime() const = 0;
    virtual WallTime wallTime() const = 0;
    /// How far local time is ahead of UTC at that moment; it changes with daylight saving.
    virtual int utcOffsetMinutes(WallTime at) const = 0;
    /// "Europe/Berlin", or "UTC" when the device has no time zone.
    virtual std::string timeZone() const = 0;
};

} // namespace device
