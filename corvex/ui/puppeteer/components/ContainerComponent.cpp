#include "corvex/ui/puppeteer/components/ContainerComponent.h"

#include "corvex/ui/puppeteer/components/frames.h"

namespace corvex {

void ContainerComponent::applyFrame(const AnimationFrame* frame)
{
    const bool isShown = frame && !frame->hidden;
    setVisible(isShown);
    if (!isShown)
        return;
    applyColors(*this, *frame);
    setTransformationMatrix(frame->fullMatrix());
    setLayer(frame->layer);
}

} // namespace corvex
