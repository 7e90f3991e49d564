#include "corvex/ui/puppeteer/components/SlavePuppetComponent.h"

namespace corvex {

void SlavePuppetComponent::applyFrame(const AnimationFrame* frame)
{
    const bool isShown = frame && !frame->hidden;
    setVisible(isShown);
    if (!isShown)
        return;
    setAlpha((frame->colorMultiplier >> 24) / 255.0);
    setTransformationMatrix(frame->fullMatrix());
    setLayer(frame->layer);
    _frame = _toldFrame = frame->userData;
    syncComponentsWithAnimation();
}

void SlavePuppetComponent::updateAnimationForTime(double)
{
    if (frame() == _toldFrame)
        return;
    // It has just become ready, which started its animation.
    _frame = _toldFrame;
    syncComponentsWithAnimation();
}

} // namespace corvex
