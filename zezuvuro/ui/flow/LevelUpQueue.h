#pragma once

#include "base/Hold.h"
#include "corvex/core/Runtime.h"

#include <deque>

namespace zezuvuro {

using namespace corvex;

/// The levels that the player has reached and not yet seen, the lowest first. Each has its rewards, and then what it
/// unlocks. A dialog comes when what led to it has landed: the rewards before the level, or those of the level itself.
class LevelUpQueue : public Object {
public:
    static constexpr Life life = Life::untilAnyRestart;
    static Ref<LevelUpQueue> instance() { return Runtime::current().service<LevelUpQueue>(); }

    void add(int level);
    /// Does nothing while a level is shown, and during the start.
    void showNextLevelUpDialog();
    /// True until the player has seen what the last of the levels brings.
    bool isWaiting() const { return !_levels.empty(); }

private:
    void afterFlights(int maxWaits, WeakCallback<> next);
    void openRewards();
    void onCollected();
    void openUnlocks();

    std::deque<int> _levels;
    bool _isShowing = false; // Or waiting for the rewards.
    Ref<Hold> _screenBlock;
};

} // namespace zezuvuro
