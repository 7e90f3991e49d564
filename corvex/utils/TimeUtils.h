#pragma once

#include "device/Clock.h"

namespace corvex {

inline constexpr int secondsPerDay = 24 * 60 * 60;

/// Durations and dates as the short texts of timers, buttons and messages. Durations are in seconds; those below 0
/// count as 0.
class TimeUtils {
public:
    /// The form in which the game shows every duration: at most two units, "2d 4h", "1h", "1m 30s".
    static std::string durationText(double seconds);
    /// The same for a time that runs. Its seconds keep their place, "9m 05s", so that the text does not jump.
    static std::string countdownText(double seconds);

    // How many whole ones it takes.
    static std::int32_t getDays(double seconds);
    static std::int32_t getHours(double seconds);
    static std::int32_t getMinutes(double seconds);

    /// "1 day 01:01:01", "0:00:59". What is hidden is left out, not carried on.
    static std::string timeToString(
        double seconds, bool daysOnly = false, bool showHours = true, bool showMinutes = true, bool showSeconds = true);
    /// "1:02:05" without the days. The compact form leaves out hours and minutes that are not needed: "45".
    static std::string timeToClockString(
        double seconds, bool showHours = true, bool showMinutes = true, bool showSeconds = true, bool compact = false);
    /// "1d", the largest unit alone, or several: "1d 1h 1m". With `fillUpZeros` no unit between is left out, and all
    /// but the first have two digits: "1h 00m". 0 for `maxCombinedParts` is no limit.
    static std::string timeToMinimalString(std::int32_t seconds, bool combineParts = false, int maxCombinedParts = 0,
        std::string_view separator = " ", bool fillUpZeros = false);
    /// "1 hour, 1 minute, 1 second"
    static std::string timeToLongString(std::int32_t seconds);

    // In local time.

    /// "09:05 PM"
    static std::string dateToTimeString(device::WallTime date);
    /// "5/3/21": day, month, year.
    static std::string dateToString(device::WallTime date);
};

} // namespace corvex
