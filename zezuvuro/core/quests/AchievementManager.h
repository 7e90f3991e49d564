#pragma once

#include "corvex/core/Runtime.h"
#include "zezuvuro/core/save/KeptState.h"

namespace zezuvuro {

using namespace corvex;

/// What the player has achieved over all the time.
class AchievementManager : public KeptState {
public:
    static constexpr Life life = Life::process;
    static Ref<AchievementManager> instance() { return Runtime::current().service<AchievementManager>(); }

    /// True if a finished tier has not been claimed. Nothing is achieved yet.
    bool hasPendingRewards() const { return false; }
};

} // namespace zezuvuro
