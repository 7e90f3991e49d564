#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace corvex {

class NumberUtils {
public:
    /// With the grouping of the game's language: 1234567.5 gives "1,234,568", or "1,234,567.50" with (".", 2, true).
    static std::string formatNumber(
        double number, std::string_view decimalSeparator = "", int fractionalDigits = 0, bool trailingZeros = false);
    /// "." or ",", as the game's language has it.
    static std::string_view decimalSeparator();
    /// "3 hours ago" for a Unix time in milliseconds, in the game's language.
    static std::string timestampToRelative(double timestampMillis);
    /// 7 and 3 give "007".
    static std::string padWithZero(double number, std::size_t length);
    /// "1st", "2nd", "3rd", … in English.
    static std::string makeOrdinal(std::int32_t number);
    /// Rounded to so many decimal places, halves upwards.
    static double setPrecision(double number, int precision);

    // Chance that is not saved; Rndm has the one that is.

    /// A whole number from `min` to `max`, both included.
    static double randomRange(double min, double max);
    /// Rounded to `precision` decimal places.
    static double randomRangeNumber(double min, double max, int precision = 10);
};

} // namespace corvex
