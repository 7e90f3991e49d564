#pragma once

#include "base/Callback.h"
#include "corvex/core/Runtime.h"

#include <string_view>

namespace zezuvuro {

using namespace corvex;

/// What the player's state and the managers tell the HUD. The HUD provides its own (`Runtime::provide<HudLink>`) when
/// it is built; before that, nobody hears it.
class HudLink : public Object {
public:
    static constexpr Life life = Life::untilAnyRestart;
    static Ref<HudLink> instance() { return Runtime::current().service<HudLink>(); }

    /// It is hidden until the first farm is there.
    virtual void show() {}

    // The cover under which the game's screens change. Without a HUD they change at once.
    virtual bool isScreenTransitionInProgress() const { return false; }
    virtual void startScreenTransition(Callback<> onCovered) { onCovered(); }
    /// The new screen is complete. Does nothing when no transition runs.
    virtual void finishScreenTransition() {}

    /// A reward flies to the counter of "coins" or "zizazuvi", which shows the old balance until it arrives.
    virtual void expectReward(std::string_view /*currency*/) {}
    /// The counters show the balances, unless a reward is still on its way.
    virtual void validateCounters() {}

    /// Something new is in the gift box.
    virtual void playGiftBoxGleam() {}
    virtual void showGiftBoxButton(bool /*isVisible*/) {}

    /// A free chest has come or gone.
    virtual void updateStoreButton() {}
};

} // namespace zezuvuro
