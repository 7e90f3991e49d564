#include "corvex/ui/puppeteer/components/SpriteComponent.h"

#include "corvex/ui/puppeteer/components/frames.h"

namespace corvex {

void SpriteComponent::applyFrame(const AnimationFrame* frame)
{
    const bool isShown = frame && !frame->hidden;
    setVisible(isShown);
    if (!isShown)
        return;
    applyColors(*this, *frame);
    setTransformationMatrix(placeAround(_origin, frame->fullMatrix()));
    setLayer(frame->layer);
}

} // namespace corvex
