#pragma once

#include "zezuvuro/data/serialization/IProductRewardCollector.h"
#include "zezuvuro/data/serialization/isometric/ZeIsometricTileInfo.h"
#include "zezuvuro/data/static/ObstacleData.h"

namespace zezuvuro {

/// A rock or stump that can be cleared away. Its reward waits on the cell until the player has collected it.
class ObstacleTileInfo : public ZeIsometricTileInfo, public IProductRewardCollector {
public:
    /// Dispatched on the record when the obstacle is gone.
    static constexpr std::string_view STATE_CHANGED = "STATE_CHANGED";
    static constexpr std::string_view STATE_INITIAL = "initial";
    static constexpr std::string_view STATE_DESTROYED = "destroyed";

    const std::string& state() const { return _state; }
    /// False once its removal was announced, or is done.
    bool isStanding() const { return _state != STATE_DESTROYED && !_isRemovalAnnounced; }
    /// "coins", "guano", "zizazuvi", "mysterySeed", "xp" or an item's key.
    const std::string& rewardItem() const { return _rewardItem; }
    /// Left to collect.
    int rewardQuantity() const { return _rewardQuantity; }

    void generateReward(const ObstacleData& obstacle);
    Ref<AwardData> collect(std::uint32_t quantity = everything) override;
    /// Dispatches the global "OBSTACLE_REMOVED", unless that has happened. Completing the removal does so at the
    /// latest.
    void announceRemoval();

    Value serialize() const override;
    void deserialize(const Value& saved) override;

protected:
    void onConstruct() override;

private:
    void onUpgradeComplete(Event& event);

    std::string _state{STATE_INITIAL};
    std::string _rewardItem;
    int _rewardQuantity = 0;
    bool _hasJustBeenCleared = false;
    bool _isRemovalAnnounced = false;
};

} // namespace zezuvuro
