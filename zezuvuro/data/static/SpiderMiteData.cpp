#include "zezuvuro/data/static/SpiderMiteData.h"

#include "corvex/utils/NumberUtils.h"
#include "corvex/utils/Rndm.h"
#include "zezuvuro/data/static/AwardableData.h"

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

int SpiderMiteRewardData::rollQuantity(int roomInStorage) const
{
    bool isLimited = type == "storage" && roomInStorage > 0;
    int most = isLimited ? std::min(maxQuantity, roomInStorage) : maxQuantity;
    return toInt32(Rndm::instance()->randomRange(std::min(minQuantity, most), most));
}

bool SpiderMiteRewardPool::areConditionsMet(const PoolEntry& entry) const
{
    const Ref<SpiderMiteRewardData> reward = SpiderMiteRewardData::getSpiderMiteRewardData(entry.id);
    return reward && AwardableData::exists(reward->type, reward->item) && Pool::areConditionsMet(entry);
}

} // namespace zezuvuro
