#include "corvex/ui/puppeteer/components/SpriteComponent.h"

#include "corvex/ui/puppeteer/components/frames.h"

namespace corvex {

void SpriteComponent::applyFrame(const AnimationFrame* frame)
{
    if (!showKeyframe(*this, frame))
        return;
    applyColors(*this, *frame);
    setTransformationMatrix(placeAround(_origin, frame->fullMatrix()));
}

} // namespace corvex
