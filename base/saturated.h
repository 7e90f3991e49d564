#pragma once

#include <limits>

namespace base {

/// The sum, or the nearest number that an int holds: saved records may have any.
constexpr int saturatedSum(int a, int b)
{
    int sum = 0;
    if (!__builtin_add_overflow(a, b, &sum))
        return sum;
    return b > 0 ? std::numeric_limits<int>::max() : std::numeric_limits<int>::min();
}

} // namespace base
