#include "zezuvuro/data/serialization/rewards/MysteryBoxInfo.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/CoreEngine.h"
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
    Ref<MysteryBoxRewardPoolData> pool = MysteryBoxRewardPoolData::getPoolDataById(poolId);
    if (!pool)
        throw Error("MysteryBoxRewardPoolData data for id: ", poolId, " does not exist");
    const std::string prizeId = make<MysteryBoxRewardPool>(pool)->getRandomEntryId();
    if (prizeId.empty())
        throw Error("No MysteryBoxRewardPool entries available - type = ", boxId,
            " mysteryBoxRewardPoolData.key = ", pool->key(), " mysteryBoxId = ", poolId);
    Ref<MysteryBoxRewardData> prize = MysteryBoxRewardData::getMysteryBoxRewardData(prizeId);
    if (!prize)
        throw Error("MysteryBoxRewardData for id: ", prizeId, " does not exist");

    const Reward* drawn = rewards.find(prizeId);
    rewards.set(prizeId, {(drawn ? drawn->count : 0) + 1, CoreEngine::currentTime().seconds()});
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
