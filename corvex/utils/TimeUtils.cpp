#include "corvex/utils/TimeUtils.h"

#include "base/Text.h"
#include "corvex/core/Runtime.h"
#include "corvex/Corvex.h"
#include "corvex/utils/Localization.h"
#include "device/Device.h"

#include <chrono>
#include <cmath>

namespace corvex {

namespace {

constexpr double minute = 60, hour = 60 * minute, day = 24 * hour;

/// How many whole units there are; `seconds` keeps what is left.
std::int32_t take(double& seconds, double unit)
{
    const std::int32_t count = toInt32(seconds / unit);
    seconds = std::fmod(seconds, unit);
    return count;
}

std::string twoDigits(std::int32_t number)
{
    return concat({number < 10 ? "0" : "", number});
}

/// What follows something has two digits.
void append(std::string& clock, std::int32_t number)
{
    clock += clock.empty() ? numberToText(number) : twoDigits(number);
}

/// Without what is smaller than the second largest unit: 2 hours and 5 seconds are "2h".
std::int32_t cutToTwoUnits(double seconds)
{
    const std::int32_t unit = seconds >= day ? 3600 : seconds >= hour ? 60 : 1;
    return toInt32(seconds) / unit * unit;
}

std::string count(std::int32_t number, std::string_view one, std::string_view many, std::string_view insert)
{
    return Localization::parse(number > 1 ? many : one, {{insert, number}});
}

/// Other languages count the hours to 24, and write dates with points.
bool isInEnglish()
{
    const std::string& language = Corvex::properties().language;
    return language.empty() || language.starts_with("en");
}

std::chrono::sys_time<std::chrono::minutes> localTime(device::WallTime date)
{
    const int offset = Runtime::current().device().clock->utcOffsetMinutes(date);
    const auto minutes = static_cast<std::int64_t>(std::floor(date.millis / 1000 / minute)) + offset;
    return std::chrono::sys_time<std::chrono::minutes>(std::chrono::minutes(minutes));
}

} // namespace

std::string TimeUtils::durationText(double seconds)
{
    return timeToMinimalString(cutToTwoUnits(seconds), true, 2);
}

std::string TimeUtils::countdownText(double seconds)
{
    return timeToMinimalString(cutToTwoUnits(seconds), true, 2, " ", seconds < hour);
}

std::int32_t TimeUtils::getDays(double seconds)
{
    return toInt32(seconds / day);
}

std::int32_t TimeUtils::getHours(double seconds)
{
    return toInt32(seconds / hour);
}

std::int32_t TimeUtils::getMinutes(double seconds)
{
    return toInt32(seconds / minute);
}

std::string TimeUtils::timeToString(double seconds, bool daysOnly, bool showHours, bool showMinutes, bool showSeconds)
{
    seconds = std::max(seconds, 0.0);
    std::string text;
    if (const std::int32_t days = take(seconds, day); days > 0) {
        text = count(days, "TIME_DAY", "TIME_DAYS", "days");
        if (daysOnly)
            return text;
        text += " ";
    }
    const std::int32_t hours = take(seconds, hour), minutes = take(seconds, minute);
    if (showHours) {
        append(text, hours);
        text += ":";
    }
    if (showMinutes) {
        append(text, minutes);
        text += ":";
    }
    if (showSeconds)
        append(text, toInt32(seconds));
    return text;
}

std::string TimeUtils::timeToClockString(
    double seconds, bool showHours, bool showMinutes, bool showSeconds, bool compact)
{
    seconds = std::max(seconds, 0.0);
    const bool hasMinutes = seconds >= minute;
    take(seconds, day);
    const std::int32_t hours = take(seconds, hour), minutes = take(seconds, minute);
    std::string text;
    if (showHours && (!compact || hours > 0))
        text = concat({hours, ":"});
    if (showMinutes && (!compact || hasMinutes)) {
        append(text, minutes);
        text += ":";
    }
    if (showSeconds)
        append(text, toInt32(seconds));
    return text;
}

std::string TimeUtils::timeToMinimalString(
    std::int32_t seconds, bool combineParts, int maxCombinedParts, std::string_view separator, bool fillUpZeros)
{
    struct Unit {
        std::int32_t seconds;
        std::string_view key;
        std::string_view insert;
    };
    constexpr Unit units[] = {
        {86400, "MINIMAL_TIME_DAYS", "days"},
        {3600, "MINIMAL_TIME_HOURS", "hours"},
        {60, "MINIMAL_TIME_MINUTES", "minutes"},
        {1, "MINIMAL_TIME_SECONDS", "seconds"},
    };
    seconds = std::max(seconds, 0);
    std::string text;
    int parts = 0;
    for (const Unit& unit : units) {
        const std::int32_t number = seconds / unit.seconds;
        seconds %= unit.seconds;
        const bool isLast = unit.seconds == 1;
        if (number == 0 && !(parts ? fillUpZeros : isLast))
            continue;
        if (parts)
            text += separator;
        text += parts && fillUpZeros ? twoDigits(number) : numberToText(number);
        text += Localization::parseUnit(unit.key, unit.insert);
        if (++parts == maxCombinedParts || !combineParts)
            break;
    }
    return text;
}

std::string TimeUtils::timeToLongString(std::int32_t seconds)
{
    double left = seconds;
    std::string text;
    auto add = [&text](std::int32_t number, std::string_view one, std::string_view many, std::string_view insert) {
        if (number > 0)
            text += (text.empty() ? "" : ", ") + count(number, one, many, insert);
    };
    add(take(left, day), "TIME_DAY", "TIME_DAYS", "days");
    add(take(left, hour), "TIME_HOUR", "TIME_HOURS", "hours");
    add(take(left, minute), "TIME_MINUTE", "TIME_MINUTES", "minutes");
    add(take(left, 1), "TIME_SECOND", "TIME_SECONDS", "seconds");
    return text;
}

std::string TimeUtils::dateToTimeString(device::WallTime date)
{
    const auto time = localTime(date);
    const auto minutes = static_cast<std::int32_t>((time - std::chrono::floor<std::chrono::days>(time)).count());
    const std::int32_t hours = minutes / 60;
    if (!isInEnglish())
        return concat({twoDigits(hours), ":", twoDigits(minutes % 60)});
    return concat({twoDigits((hours + 11) % 12 + 1), ":", twoDigits(minutes % 60), hours < 12 ? " AM" : " PM"});
}

std::string TimeUtils::dateToString(device::WallTime date)
{
    const std::chrono::year_month_day local(std::chrono::floor<std::chrono::days>(localTime(date)));
    const std::string_view separator = isInEnglish() ? "/" : ".";
    return concat({static_cast<unsigned>(local.day()), separator, static_cast<unsigned>(local.month()), separator,
        twoDigits(static_cast<int>(local.year()) % 100)});
}

} // namespace corvex
