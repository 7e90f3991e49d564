#pragma once

#include "zezuvuro/data/rewards/RewardType.h"
#include "zezuvuro/data/static/GamePoolData.h"

namespace zezuvuro {

/// How often spider mites come, on the own farm ("home") and on a friend's ("visitor"). Seconds, but for the threshold.
struct SpiderMiteRuleData : Definition {
    using Definition::Definition;

    const int intervalMin = intOrThrow("intervalMin");
    const int intervalMax = intOrThrow("intervalMax");
    /// Mites after which each wait grows by something between the two gains, up to the cap.
    const int intervalThreshold = intOr("intervalThreshold", 0);
    const int intervalGainMin = intOr("intervalGainMin", 0);
    const int intervalGainMax = intOr("intervalGainMax", 0);
    const int intervalCap = intOrThrow("intervalCap");
    const int intervalReset = intOr("intervalReset", 0);

    /// Seconds until the next one comes, after `mitesSoFar` of them. Another number at each call.
    int getNextIntervalTimeInSeconds(int mitesSoFar) const;

    static Ref<SpiderMiteRuleData> getRulesByType(std::string_view type)
    {
        return findDefinition<SpiderMiteRuleData>(type);
    }
};

/// What the spider mites of one farm leave behind, "home" or "visitor".
struct SpiderMiteRewardPoolData : GamePoolData {
    using GamePoolData::GamePoolData;

    static Ref<SpiderMiteRewardPoolData> getPoolDataByType(std::string_view type)
    {
        return findDefinition<SpiderMiteRewardPoolData>(type);
    }
};

/// What a squashed spider mite can leave behind.
struct SpiderMiteRewardData : Definition {
    using Definition::Definition;

    const RewardType type = textOrThrow("type");
    const std::string item = textOrThrow("item");
    const int minQuantity = intOrThrow("minQuantity");
    const int maxQuantity = intOrThrow("maxQuantity");
    /// At most so many within so many seconds.
    const int intervalMax = intOr("intervalMax", 0);
    const int intervalSeconds = intOr("intervalSeconds", 0);

    /// Rolls the quantity. It is limited by the room for materials, unless the storage is full.
    int rollQuantity(int roomInStorage) const;

    static Ref<SpiderMiteRewardData> getSpiderMiteRewardData(std::string_view id)
    {
        return findDefinition<SpiderMiteRewardData>(id);
    }
};

/// Draws among the rewards that still exist.
class SpiderMiteRewardPool : public Pool {
public:
    explicit SpiderMiteRewardPool(Ref<SpiderMiteRewardPoolData> data) : Pool(std::move(data)) {}

protected:
    bool areConditionsMet(const PoolEntry& entry) const override;
};

} // namespace zezuvuro
