#include "corvex/ui/puppeteer/components/PixelComponent.h"

#include "corvex/ui/puppeteer/components/frames.h"

namespace corvex {

void PixelComponent::applyFrame(const AnimationFrame* frame)
{
    if (!showKeyframe(*this, frame))
        return;
    setAlpha((frame->colorMultiplier >> 24) / 255.0);
    setTransformationMatrix(placeAround({_side / 2, _side / 2}, frame->fullMatrix()));
}

} // namespace corvex
