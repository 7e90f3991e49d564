#include "corvex/ui/puppeteer/components/SlavePuppetComponent.h"

#include "corvex/ui/puppeteer/components/frames.h"

namespace corvex {

void SlavePuppetComponent::applyFrame(const AnimationFrame* frame)
{
    if (!showKeyframe(*this, frame))
        return;
    setAlpha((frame->colorMultiplier >> 24) / 255.0);
    setTransformationMatrix(frame->fullMatrix());
    _frame = _keyframeFrame = frame->userData;
    syncComponentsWithAnimation();
}

void SlavePuppetComponent::updateAnimationForTime(double)
{
    if (frame() == _keyframeFrame)
        return;
    // It has just become ready, which started its animation.
    _frame = _keyframeFrame;
    syncComponentsWithAnimation();
}

} // namespace corvex
