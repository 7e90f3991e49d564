/*
 * Scales the panel in when a reward sets out, and pulses it when the reward lands.
 */
#include "zezuvuro/ui/hud/element/RewardButton.h"

namespace zezuvuro {

void RewardButton::init()
{
    AnimatedButton::init();
    _panel = requireLayoutItem<SpriteBase>("animationPanel");
}

void RewardButton::setPersistantState(bool isPersistent)
{
    _isPersistent = isPersistent;
    _isGrowingIn = false;
    _scaling.stop();
    _panel->setScale(isPersistent ? 1 : 0);
}

void RewardButton::onFloatingRewardCreated(RewardType /*type*/, int /*amount*/)
{
    if (!_isPersistent)
        growIn();
}

void RewardButton::growIn()
{
    // Further rewards on their way must not restart the wait, or the button would grow in late.
    if (!std::exchange(_isGrowingIn, true))
        _scaling.play(_panel, {Motion::wait(0.5), {0.4, "easeOutBack", {.scale = 1}}});
}

void RewardButton::onFloatingRewardHit(RewardType /*type*/, int /*amount*/, Callback<> onComplete)
{
    _isGrowingIn = false;
    std::vector<Motion::Step> steps = {{0.27, "easeOut", {.scale = 1.18}}, {0.33, "easeOutBack", {.scale = 1}}};
    // The pulse takes 0.27 + 0.33 seconds and the wait 0.4, so the panel starts to shrink one
    // second after the hit.
    if (!_isPersistent)
        steps.insert(steps.end(), {Motion::wait(0.4), {0.27, "easeIn", {.scale = 0}}});
    _scaling.play(_panel, steps);
    onComplete.callOnce();
}

} // namespace zezuvuro
