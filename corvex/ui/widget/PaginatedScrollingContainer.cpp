#include "corvex/ui/widget/PaginatedScrollingContainer.h"

#include "corvex/ui/layout/LayoutUtil.h"

#include <algorithm>

namespace corvex {

void PaginatedScrollingContainer::getRequiredProps(std::vector<std::string>& requiredProps) const
{
    for (const char* key :
        {"itemWidth", "itemPadding", "itemsShowingPerPage", "itemsPerPageChange", "secondsPerPageChange"})
        requiredProps.emplace_back(key);
    ScrollingContainer::getRequiredProps(requiredProps);
}

void PaginatedScrollingContainer::setupFromLayout(const Value& itemDescriptor)
{
    _itemWidth = LayoutUtil::getNumberValue(itemDescriptor, "itemWidth", 0);
    _itemPadding = LayoutUtil::getNumberValue(itemDescriptor, "itemPadding", 0);
    _itemsShowingPerPage = LayoutUtil::getIntValue(itemDescriptor, "itemsShowingPerPage", 1);
    _itemsPerPageChange = std::max(LayoutUtil::getIntValue(itemDescriptor, "itemsPerPageChange", 1), 1);
    _secondsPerPageChange = LayoutUtil::getNumberValue(itemDescriptor, "secondsPerPageChange", 0);
    ScrollingContainer::setupFromLayout(itemDescriptor);
    _animatePixelsPerSecond =
        _secondsPerPageChange > 0 ? toInt32(step() * _itemsPerPageChange / _secondsPerPageChange) : 0;
}

void PaginatedScrollingContainer::init()
{
    _touchScroll = _mouseWheelScroll = _scrollY = false; // Whatever the layout says.
    ScrollingContainer::init();
}

void PaginatedScrollingContainer::invalidate()
{
    if (!_panel || !_panelArea)
        return;
    for (int i = 0; i < _panel->numChildren(); ++i) // The ground is the first: the row begins a step to the right.
        _panel->getChildAt(i)->setX(step() * i);
    ScrollingContainer::invalidate();
}

int PaginatedScrollingContainer::totalPages() const
{
    const int hidden = std::max(numChildren() - 1 - _itemsShowingPerPage, 0);
    return 1 + (hidden + _itemsPerPageChange - 1) / _itemsPerPageChange;
}

void PaginatedScrollingContainer::gotoPage(int page)
{
    if (page < 1 || page > totalPages())
        return;
    _page = page;
    const int firstItem = 1 + (page - 1) * _itemsPerPageChange;
    scrollTo(-firstItem * step(), unchanged, _animatePixelsPerSecond > 0);
    dispatch(PAGE_CHANGED);
}

} // namespace corvex
