#include "zezuvuro/data/serialization/rewards/MysteryBoxInfo.h"

#include "base/saturated.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/MysteryBoxData.h"

namespace zezuvuro {

Ref<AwardData> MysteryBoxInfo::getMysteryBoxReward(std::string_view boxId)
{
    Ref<MysteryBoxPoolData> box = MysteryBoxPoolData::getPoolDataById(boxId);
    if (!box)
        throw Error("MysteryBoxPoolData data for type: ", boxId, " does not exist");
    const std::string poolId = make<MysteryBoxPool>(box)->getRandomEntryId();
    if (poolId.empty())
        throw Error("No MysteryBoxPool entries available");
    const Ref<MysteryBoxRewardPoolData> pool = MysteryBoxRewardPoolData::getPoolDataById(poolId);
    const std::string prizeId = make<MysteryBoxRewardPool>(pool)->getRandomEntryId();
    const Ref<MysteryBoxRewardData> prize = MysteryBoxRewardData::getMysteryBoxRewardData(prizeId);

    const Reward* drawn = rewards.find(prizeId);
    rewards.set(prizeId, {saturatedSum(drawn ? drawn->count : 0, 1), CoreEngine::currentTime().seconds()});
    flagForSave();
    auto award = make<AwardData>(prize->type, prize->item, prize->rollQuantity());
    award->isJackpot = prizeId == pool->jackpot;
    return award;
}

Ref<AwardData> MysteryBoxInfo::openMysteryBox(std::string_view boxId, std::string_view source)
{
    Ref<AwardData> award = getMysteryBoxReward(boxId);
    sendAnalytic(make<CrateRewardEvent>(boxId, source, award->type(), award->item, award->quantity()));
    return award;
}

Value MysteryBoxInfo::serialize() const
{
    Value counts = Value::record();
    for (const auto& [prizeId, reward] : rewards.entries())
        counts.set(prizeId, Value::record({{"count", reward.count}, {"time", reward.time}}));
    return Value::record({{"rewards", counts}});
}

void MysteryBoxInfo::deserialize(const Value& saved)
{
    for (const auto& [prizeId, reward] : saved["rewards"].entries())
        if (reward.isRecord())
            rewards.set(prizeId, {toInt(reward["count"]), toNumber(reward["time"])});
}

} // namespace zezuvuro
