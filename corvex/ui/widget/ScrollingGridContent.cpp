#include "corvex/ui/widget/ScrollingGridContent.h"

#include "corvex/ui/layout/LayoutUtil.h"

#include <cmath>

namespace corvex {

void ScrollingGridContent::setupFromLayout(const Value& itemDescriptor)
{
    SpriteBase::setupFromLayout(itemDescriptor);
    setHeightOffset(LayoutUtil::getNumberValue(itemDescriptor, PROP_HEIGHT_OFFSET, 0));
}

void ScrollingGridContent::setHeightOffset(double heightOffset)
{
    if (!std::isnan(heightOffset))
        _heightOffset = heightOffset;
}

} // namespace corvex
