#pragma once

#include "corvex/core/Runtime.h"

#include <deque>

namespace zezuvuro {

using namespace corvex;

/// The levels that the player has reached and not yet seen. Their dialogs come one after the other, the lowest first,
/// when the rewards that led to the level have landed.
class LevelUpQueue : public Object {
public:
    static constexpr Life life = Life::untilAnyRestart;
    static Ref<LevelUpQueue> instance() { return Runtime::current().service<LevelUpQueue>(); }

    void add(int level);
    /// Does nothing while a level's dialog is open, and during the start.
    void showNextLevelUpDialog();
    /// True until the player has collected what the last of the levels brings.
    bool isWaiting() const { return !_levels.empty(); }

private:
    void openDialog();
    void onCollected();

    std::deque<int> _levels;
    bool _isShowing = false; // Or waiting for the rewards.
    int _waits = 0;
};

} // namespace zezuvuro
