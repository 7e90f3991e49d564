#pragma once

#include "corvex/core/Runtime.h"
#include "stage/Geometry.h"

#include <optional>
#include <string_view>

namespace zezuvuro {

using namespace corvex;

struct AwardData;

/// What the player's state and the managers send to the HUD. The HUD provides its own (`Runtime::provide<HudLink>`)
/// when it is built; calls before that have no effect.
class HudLink : public Object {
public:
    static constexpr Life life = Life::untilAnyRestart;
    static Ref<HudLink> instance() { return Runtime::current().service<HudLink>(); }

    struct RewardShow {
        std::optional<stage::Point> from = {}; ///< On the stage; its centre if not given.
        bool toGiftBox = false;
        double delaySeconds = 0;
        Callback<> onLanded = {}; ///< Runs exactly once.
    };
    /// Shows a reward that is about to be granted, so that its counter waits for it. It flies when the result is
    /// disposed. Null without a HUD; then nobody calls `onLanded`.
    virtual Ref<Object> showReward(const AwardData& /*award*/, const RewardShow& /*show*/) { return nullptr; }

    /// A reward flies to the counter of "coins" or "zizazuvi", which shows the old balance until it arrives, or
    /// for three seconds if none is shown.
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
