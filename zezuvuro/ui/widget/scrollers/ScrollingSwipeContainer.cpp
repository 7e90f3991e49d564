#include "zezuvuro/ui/widget/scrollers/ScrollingSwipeContainer.h"

#include "corvex/ui/layout/LayoutUtil.h"

#include <cmath>

namespace zezuvuro {

void ScrollingSwipeContainer::getRequiredProps(std::vector<std::string>& requiredProps) const
{
    ScrollingSettlingContainer::getRequiredProps(requiredProps);
    requiredProps.insert(requiredProps.end(), {"itemsPerSwipe", "swipeDistance"});
}

void ScrollingSwipeContainer::setupFromLayout(const Value& itemDescriptor)
{
    _itemsPerSwipe = std::max(_itemsPerSwipe, LayoutUtil::getIntValue(itemDescriptor, "itemsPerSwipe"));
    _swipeDistance = std::max(_swipeDistance, LayoutUtil::getIntValue(itemDescriptor, "swipeDistance"));
    ScrollingSettlingContainer::setupFromLayout(itemDescriptor);
}

void ScrollingSwipeContainer::settleOnIndex(int panelIndex)
{
    _swipeIndex = panelIndex;
    ScrollingSettlingContainer::settleOnIndex(panelIndex);
}

void ScrollingSwipeContainer::onUpdateAfterChildren(double millis)
{
    if (!_settling && !isHeld() && std::abs(_distanceX) > _swipeDistance) {
        const int lastIndex = numChildren() - 2; // The first child is the panel's ground.
        const int index = _swipeIndex + (_distanceX > 0 ? -_itemsPerSwipe : _itemsPerSwipe);
        settleOnIndex(std::max(0, std::min(index, lastIndex)));
    }
    ScrollingSettlingContainer::onUpdateAfterChildren(millis);
}

void ScrollingSwipeContainer::updateLastPanelIndex()
{
    if (!isHeld()) { // A glide ends with the first item that it reaches.
        _tweeningX = false;
        _distanceX = 0;
    }
    ScrollingSettlingContainer::updateLastPanelIndex();
}

} // namespace zezuvuro
