#include "zezuvuro/ui/widget/buttons/AnimatedButton.h"

#include "corvex/ui/layout/LayoutUtil.h"

namespace zezuvuro {

void AnimatedButton::setupFromLayout(const Value& itemDescriptor)
{
    const double multiplier = LayoutUtil::getNumberValue(itemDescriptor, "scaleMultiplier", 1);
    _scale.read(itemDescriptor, multiplier);
    setScale(multiplier);
    ButtonBase::setupFromLayout(itemDescriptor);
}

void AnimatedButton::onDispose()
{
    _scale.stop();
    ButtonBase::onDispose();
}

void AnimatedButton::setUpState()
{
    _scale.easeTo(STATE_UP);
    ButtonBase::setUpState();
}

void AnimatedButton::setHoverState()
{
    _scale.easeTo(STATE_HOVER);
    ButtonBase::setHoverState();
}

void AnimatedButton::setDownState()
{
    _scale.easeTo(STATE_DOWN);
    ButtonBase::setDownState();
}

void AnimatedButton::setSelectedState()
{
    _scale.endPress();
    ButtonBase::setSelectedState();
}

void AnimatedButton::setDisabledState()
{
    _scale.endPress();
    ButtonBase::setDisabledState();
}

} // namespace zezuvuro
