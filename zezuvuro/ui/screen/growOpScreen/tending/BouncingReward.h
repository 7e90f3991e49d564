#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/ui/hud/FloatingRewards.h"

namespace stage {
class Tween;
}

namespace zezuvuro {

using namespace corvex;

/// A reward that drops from where it was found, bounces on the floor, and then flies to the HUD. It only shows: launch
/// it just before the reward is granted.
class BouncingReward : public SpriteBase {
public:
    enum Direction { DIRECTION_LEFT = 1, DIRECTION_RIGHT = -1 };

    /// It bounces in `direction` onto `landing`, a point of the stage.
    static void launch(RewardFlight flight, Point landing, Direction direction);

private:
    void bounce(const Ref<WaitingReward>& reward, Point landing, Direction direction);
    Ref<Tween> addTween(const Ref<SpriteBase>& sprite, double delay, double seconds, std::string_view easing);
};

} // namespace zezuvuro
