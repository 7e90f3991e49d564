#include "zezuvuro/data/static/SpiderMiteData.h"

#include "corvex/utils/NumberUtils.h"

#include <algorithm>

namespace zezuvuro {

int SpiderMiteRuleData::getNextIntervalTimeInSeconds(int mitesSoFar) const
{
    double wait = NumberUtils::randomRange(intervalMin, intervalMax);
    if (intervalThreshold > 0)
        for (; mitesSoFar >= intervalThreshold && wait < intervalCap; mitesSoFar -= intervalThreshold)
            wait += NumberUtils::randomRange(intervalGainMin, intervalGainMax);
    return toInt32(std::min<double>(wait, intervalCap));
}

} // namespace zezuvuro
