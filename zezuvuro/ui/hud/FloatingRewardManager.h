#pragma once

#include "zezuvuro/ui/hud/FloatingRewards.h"

#include <deque>
#include <vector>

namespace zezuvuro {

class FloatingReward;
class Hud;
class IFloatingRewardTarget;

/// The HUD's pool of reward sprites, and their flights. Producers use the functions of FloatingRewards.h.
///
/// A flight goes across evenly in 0.9 s and up with an ease-in in 1 s, which bends it into an arc. The target is hit
/// at 0.9 s; at 1 s the sprite goes back to the pool.
class FloatingRewardManager : public Object {
public:
    explicit FloatingRewardManager(Hud& hud);

    /// Shows the reward on the effects screen and announces it to its target. Null if there is no effects screen.
    Ref<WaitingReward> create(const RewardFlight& request);
    void update(double millis);

    /// Whether the player has rewards to look at. Waiting ones count.
    static bool isAnyFlying();
    /// Waiting ones count.
    int numRewardsInUse() const { return static_cast<int>(_flights.size()); }

protected:
    /// Runs the callbacks of the rewards that are in the air.
    void onDispose() override;

private:
    struct Flight;
    class Waiting;

    IFloatingRewardTarget* targetOf(const RewardFlight& request) const;
    Ref<FloatingReward> takeSprite(bool hasText);
    void putBack(const Ref<FloatingReward>& sprite);
    void launch(Flight& flight);
    void advance(Flight& flight, double seconds);
    void playCoin();

    Hud& _hud;
    std::deque<Ref<FloatingReward>> _freeSprites; // The one that has been free the longest comes first.
    std::vector<Ref<Flight>> _flights;
    std::size_t _coinsInARow = 0;
    double _secondsSinceCoin = 0;
};

} // namespace zezuvuro
