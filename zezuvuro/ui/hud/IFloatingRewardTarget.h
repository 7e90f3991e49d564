#pragma once

#include "base/Callback.h"
#include "stage/Geometry.h"
#include "zezuvuro/data/rewards/RewardType.h"

namespace zezuvuro {

/// A HUD element that rewards fly to.
class IFloatingRewardTarget {
public:
    /// A reward is on its way: a hidden element comes in, and a counter stops following the player's record.
    virtual void onFloatingRewardCreated(RewardType type, int amount) = 0;
    /// Follows once for each created reward. The element runs the callback, which may be empty, exactly once.
    virtual void onFloatingRewardHit(RewardType type, int amount, base::Callback<> onComplete) = 0;
    /// On the stage.
    virtual stage::Point landingPoint() const = 0;

    /// A persistent element stands at its place and answers taps. Otherwise it shows only while rewards come to it.
    virtual void setPersistantState(bool isPersistent) = 0;
    virtual bool isPersistantMode() const = 0;

protected:
    ~IFloatingRewardTarget() = default;
};

} // namespace zezuvuro
