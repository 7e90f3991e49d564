#pragma once

#include "zezuvuro/ui/hud/IFloatingRewardTarget.h"
#include "zezuvuro/ui/widget/buttons/AnimatedButton.h"
#include "zezuvuro/ui/widget/Motion.h"

namespace zezuvuro {

/// A button of the HUD that rewards fly to. Its origin is its middle. Everything that it shows is in the child
/// "animationPanel", which is scaled to nothing while the button is not persistent; the button's own scale belongs to
/// the press.
class RewardButton : public AnimatedButton, public IFloatingRewardTarget {
public:
    void init() override;

    /// Grows in shortly before the reward arrives, if it is tucked away.
    void onFloatingRewardCreated(RewardType type, int amount) override;
    /// Pulses, and leaves a second later if it is not persistent.
    void onFloatingRewardHit(RewardType type, int amount, Callback<> onComplete) override;
    Point landingPoint() const override { return localToGlobal({}); }
    void setPersistantState(bool isPersistent) override;
    bool isPersistantMode() const override { return _isPersistent; }

protected:
    void growIn();

    Ref<SpriteBase> _panel;
    Motion _scaling;
    bool _isPersistent = false;

private:
    bool _isGrowingIn = false;
};

} // namespace zezuvuro
