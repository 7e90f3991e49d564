#include "corvex/ui/widget/QuadSprite.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "stage/Quad.h"

namespace corvex {

void QuadSprite::setupFromLayout(const Value& itemDescriptor)
{
    UntexturedSprite::setupFromLayout(itemDescriptor);
    setColor(LayoutUtil::getColorValue(itemDescriptor, "color", _quad->color()));
    _quad->setAlpha(LayoutUtil::getNumberValue(itemDescriptor, "quadAlpha", 1));
}

void QuadSprite::setColor(Color color)
{
    _quad->setColor(color);
}

} // namespace corvex
