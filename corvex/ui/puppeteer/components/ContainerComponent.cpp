#include "corvex/ui/puppeteer/components/ContainerComponent.h"

#include "corvex/ui/puppeteer/components/frames.h"

namespace corvex {

void ContainerComponent::applyFrame(const AnimationFrame* frame)
{
    if (!showKeyframe(*this, frame))
        return;
    applyColors(*this, *frame);
    setTransformationMatrix(frame->fullMatrix());
}

} // namespace corvex
