#pragma once

#include "zezuvuro/data/serialization/Countdown.h"

#include <algorithm>
#include <cmath>

namespace zezuvuro {

/// Whole seconds for a timer to show. 0 for a countdown that is null, stopped or past its end.
inline int secondsLeft(const Ref<Countdown>& countdown)
{
    const double seconds = countdown ? countdown->timeLeftInSeconds() : 0;
    return seconds > 0 ? static_cast<int>(std::min<double>(seconds, std::numeric_limits<int>::max())) : 0;
}

} // namespace zezuvuro
