#pragma once

#include "corvex/ui/SpriteBase.h"

#include <optional>

namespace zezuvuro {

using namespace corvex;

class PlotInfo;

/// What is written around a plant: its icon with the time until it is ripe, the reward that a mite left, and the signs
/// of help between friends.
///
/// Items: "timer" with "timerText"; the AwardIcon "plantIcon"; "pendingReward" with "bg" and the AwardIcon "icon";
/// "helpRequested" with "plantNotificationActive" and "plantNotificationInactive"; "helpBubble" with the text
/// "content". Key: "pendingRewardYPositions", for seed, sprout and sapling.
class PlantSigns : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    void refresh(const PlotInfo& plot);
    /// For every tick.
    void updateTimer(const PlotInfo& plot);
    /// On the stage.
    Point pendingRewardPosition() const;

private:
    void showPendingReward(const PlotInfo& plot);

    Value _pendingRewardYPositions;
    std::string _iconName;
    std::optional<int> _shownSeconds;
};

} // namespace zezuvuro
