#include "corvex/ui/puppeteer/components/ScreenTintComponent.h"

#include "corvex/core/ScreenManager.h"
#include "corvex/ui/puppeteer/components/frames.h"
#include "stage/Quad.h"

#include <algorithm>

namespace corvex {

ScreenTintComponent::ScreenTintComponent() : _tint(make<Quad>(1, 1))
{
    addChild(_tint);
    recolor();
}

void ScreenTintComponent::setColor(Color color)
{
    _multiplier = color;
    recolor();
}

void ScreenTintComponent::setColorOffset(Color color)
{
    _offset = color;
    recolor();
}

void ScreenTintComponent::applyFrame(const AnimationFrame* frame)
{
    if (!showKeyframe(*this, frame))
        return;
    const Rectangle screen = ScreenManager::instance()->bounds();
    const Point topLeft = globalToLocal({});
    const Point bottomRight = globalToLocal({screen.width, screen.height});
    _tint->setX(topLeft.x);
    _tint->setY(topLeft.y);
    _tint->setUnscaledSize(bottomRight.x - topLeft.x, bottomRight.y - topLeft.y);
    _multiplier = frame->colorMultiplier;
    _offset = frame->colorOffset;
    recolor();
}

void ScreenTintComponent::recolor()
{
    Color sum = 0;
    for (const int shift : {24, 16, 8, 0})
        sum |= std::min((_multiplier >> shift & 255) + (_offset >> shift & 255), 255u) << shift;
    _tint->setAlpha((sum >> 24) / 255.0);
    _tint->setColor(sum & white);
    _tint->setVisible(sum >> 24);
}

} // namespace corvex
