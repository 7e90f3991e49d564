#include "zezuvuro/ui/widget/buttons/TooltipAnimatedButton.h"

#include "zezuvuro/core/tutorial/TutorialFlags.h"

namespace zezuvuro {

void TooltipAnimatedButton::init()
{
    AnimatedButton::init();
    _tooltipOrigin = findLayoutItem<TooltipOrigin>("tooltipOrigin");
}

void TooltipAnimatedButton::onDispose()
{
    _shouldEnableTooltip = nullptr;
    AnimatedButton::onDispose();
}

void TooltipAnimatedButton::setEnabled(bool isEnabled)
{
    AnimatedButton::setEnabled(isEnabled);
    if (_tooltipOrigin)
        _tooltipOrigin->setEnabled(!isEnabled && !isTutorialFlagSet(TUTORIAL_FLAG_JOBS_OVERRIDE)
            && (!_shouldEnableTooltip || _shouldEnableTooltip()));
}

} // namespace zezuvuro
