#pragma once

#include "zezuvuro/data/static/WorkerData.h"

namespace zezuvuro {

/// How long a slacker takes for each product: one run, or for those who are not fed the wait between two.
inline int cycleSeconds(const SlackerData& slacker)
{
    return slacker.slackerType == "contraption" ? slacker.runTime : slacker.cooldown;
}

} // namespace zezuvuro
