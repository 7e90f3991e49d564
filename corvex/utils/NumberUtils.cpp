#include "corvex/utils/NumberUtils.h"

#include "base/Random.h"
#include "corvex/Corvex.h"
#include "corvex/utils/Debugger.h"
#include "corvex/utils/Localization.h"

#include <charconv>
#include <cmath>

namespace corvex {

namespace {

std::string_view groupSeparator()
{
    const std::string language = Corvex::properties().language.substr(0, 2);
    if (language == "de" || language == "es" || language == "it" || language == "pt")
        return ".";
    if (language == "fr")
        return "\xc2\xa0"; // A blank that keeps the line together.
    return ",";
}

} // namespace

std::string_view NumberUtils::decimalSeparator()
{
    return groupSeparator() == "," ? "." : ",";
}

std::string NumberUtils::formatNumber(
    double number, std::string_view decimalSeparator, int fractionalDigits, bool trailingZeros)
{
    if (!std::isfinite(number))
        return numberToText(number);
    char buffer[400]; // The largest number has 309 digits.
    const double rounded = setPrecision(std::abs(number), fractionalDigits);
    char* end = std::to_chars(buffer, buffer + sizeof buffer, rounded, std::chars_format::fixed, fractionalDigits).ptr;
    std::string_view digits(buffer, static_cast<std::size_t>(end - buffer)), fraction;
    if (fractionalDigits > 0) {
        const std::size_t point = digits.size() - static_cast<std::size_t>(fractionalDigits) - 1;
        fraction = digits.substr(point + 1);
        digits = digits.substr(0, point);
        if (!trailingZeros)
            fraction = fraction.substr(0, fraction.find_last_not_of('0') + 1);
    }

    std::string text = number < 0 && rounded > 0 ? "-" : "";
    const std::string_view separator = groupSeparator();
    for (std::size_t i = 0; i < digits.size(); ++i) {
        if (i > 0 && (digits.size() - i) % 3 == 0 && separator != decimalSeparator)
            text += separator;
        text += digits[i];
    }
    if (!fraction.empty())
        text.append(decimalSeparator).append(fraction);
    return text;
}

std::string NumberUtils::timestampToRelative(double timestampMillis)
{
    const double now = Corvex::properties().serverTime;
    const double seconds = std::max((now - timestampMillis) / 1000, 0.0); // The game's clock may lag a little.
    constexpr double minute = 60, hour = 60 * minute, day = 24 * hour;
    auto text = [](std::string_view key, double time) {
        return Localization::parse(key, {{"time", std::trunc(time)}});
    };
    if (seconds < minute)
        return text("TIME_FORMAT_SECONDS_AGO", seconds);
    if (seconds < 2 * minute)
        return text("TIME_FORMAT_ONE_MINUTE_AGO", 0);
    if (seconds < hour)
        return text("TIME_FORMAT_MINUTES_AGO", seconds / minute);
    if (seconds < 2 * hour)
        return text("TIME_FORMAT_ONE_HOUR_AGO", 0);
    if (seconds < day)
        return text("TIME_FORMAT_HOURS_AGO", seconds / hour);
    if (seconds < 2 * day)
        return text("TIME_FORMAT_YESTERDAY", 0);
    return text("TIME_FORMAT_DAYS_AGO", seconds / day);
}

std::string NumberUtils::padWithZero(double number, std::size_t length)
{
    const std::string text = numberToText(number);
    return std::string(length - std::min(length, text.size()), '0') + text;
}

std::string NumberUtils::makeOrdinal(std::int32_t number)
{
    if (const std::string& language = Corvex::properties().language; !language.empty() && !language.starts_with("en"))
        return concat({number, "."});
    const int lastTwo = number % 100, last = number % 10;
    const bool isTeen = lastTwo >= 11 && lastTwo <= 13;
    return concat({number, isTeen ? "th" : last == 1 ? "st" : last == 2 ? "nd" : last == 3 ? "rd" : "th"});
}

double NumberUtils::setPrecision(double number, int precision)
{
    const double scale = std::pow(10, precision);
    return roundHalfUp(number * scale) / scale;
}

double NumberUtils::randomRange(double min, double max)
{
    if (min > max) {
        Debugger::logWarning("NumberUtils", "Invalid randomRange() call. Returning min value.");
        return min;
    }
    return std::floor(PlainRandom::next() * (max - min + 1)) + min;
}

double NumberUtils::randomRangeNumber(double min, double max, int precision)
{
    if (min > max) {
        Debugger::logWarning("NumberUtils", "Invalid randomRangeNumber() call. Returning min value.");
        return min;
    }
    return setPrecision(PlainRandom::next() * (max - min) + min, precision);
}

} // namespace corvex
