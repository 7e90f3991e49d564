#pragma once

#include "corvex/core/Runtime.h"

#include <deque>

namespace zezuvuro {

using namespace corvex;

/// The levels that the player has reached and not yet seen. Their dialogs come one after the other, the lowest first.
class LevelUpQueue : public Object {
public:
    static constexpr Life life = Life::untilAnyRestart;
    static Ref<LevelUpQueue> instance() { return Runtime::current().service<LevelUpQueue>(); }

    void add(int level);
    /// Does nothing while a level's dialog is open, and during the start.
    void showNextLevelUpDialog();

private:
    void onCollected();

    std::deque<int> _levels;
    bool _isShowing = false;
};

} // namespace zezuvuro
