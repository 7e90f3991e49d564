#pragma once

#include "base/Callback.h"
#include "corvex/core/Runtime.h"

#include <deque>

namespace zezuvuro {

using namespace corvex;

/// What the queue needs of the screen of the layout "levelUpRewardsDialog".
class ILevelUpDialog {
public:
    /// It calls back when the player has taken the rewards.
    virtual void setLevel(int level, Callback<> onClose) = 0;

protected:
    ~ILevelUpDialog() = default;
};

/// The levels that the player has reached and not been told of. Each has its dialog, one after the other, behind
/// whatever else the player is being asked.
class LevelUpQueue : public Object {
public:
    static constexpr Life life = Life::untilAnyRestart;
    static Ref<LevelUpQueue> instance() { return Runtime::current().service<LevelUpQueue>(); }

    void add(int level);
    /// Nothing while one is there, and during the start.
    void showNextLevelUpDialog();

private:
    void onClosed();

    std::deque<int> _levels;
    bool _isShowing = false;
};

} // namespace zezuvuro
