#pragma once

#include "zezuvuro/data/static/UpgradeData.h"

namespace zezuvuro {

/// Something on the farm that can be cleared away, like a rock or a stump. Clearing it works like an upgrade.
/// Its key is that of its map item.
struct ObstacleData : UpgradeData {
    ObstacleData(std::string key, const Value& data);

    /// Names its art and texts.
    const std::string obstacleId = textOrThrow("obstacleId");
    /// An item's key, "coins", "guano", "zizazuvi", "mysterySeed" or "xp".
    const std::string removalReward = textOr("reward", "");
    const int removalRewardQuantityMin = intOr("minRewardQuantity", 0);
    const int removalRewardQuantityMax = intOr("maxRewardQuantity", 0);

    std::string translatedName() const override { return translated({"OBSTACLE_", obstacleId, "_NAME"}); }
    std::string translatedUnlockName() const override { return translatedName(); }
    std::string removalDescription() const { return translated({"OBSTACLE_", obstacleId, "_DESCRIPTION"}); }

    static Ref<ObstacleData> getObstacleDataById(std::string_view key) { return findDefinition<ObstacleData>(key); }
};

} // namespace zezuvuro
