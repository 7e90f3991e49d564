#include "corvex/ui/widget/ScrollingGridContainer.h"

#include "base/Text.h"
#include "corvex/Corvex.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ScrollingGridContent.h"
#include "stage/Quad.h"

#include <algorithm>
#include <cmath>

namespace corvex {

void ScrollingGridContainer::setupFromLayout(const Value& itemDescriptor)
{
    constexpr double unused = -1;
    _columnWidth = LayoutUtil::getNumberValue(itemDescriptor, "columnWidth", width());
    _rowHeight = LayoutUtil::getNumberValue(itemDescriptor, "rowHeight", notANumber);
    _rowSpacing = LayoutUtil::getNumberValue(itemDescriptor, "rowSpacing", 0);
    _contentHAlignment = LayoutUtil::getStringValue(itemDescriptor, "contentHAlign", LayoutUtil::ALIGN_CENTER);
    const double percent = LayoutUtil::getNumberValue(itemDescriptor, "columnPercentWidth", unused);
    const bool isOfScreen = LayoutUtil::getBooleanValue(itemDescriptor, "useScreenSpace", false);
    if (percent != unused)
        _columnWidth = roundHalfUp(percent / 100 * (isOfScreen ? Corvex::properties().stageWidth() : width()));
    ScrollingContainer::setupFromLayout(itemDescriptor);
    _scrollX = false;
}

void ScrollingGridContainer::init()
{
    ScrollingContainer::init();
    invalidate();
}

void ScrollingGridContainer::setColumnWidth(double columnWidth)
{
    _columnWidth = columnWidth;
    invalidate();
}

void ScrollingGridContainer::setRowHeight(double rowHeight)
{
    _rowHeight = rowHeight;
    invalidate();
}

void ScrollingGridContainer::setContentHAlignment(std::string_view alignment)
{
    _contentHAlignment = LayoutUtil::isValidHorizontalAlignment(alignment) ? toLowerCase(alignment) : "";
    invalidate();
}

int ScrollingGridContainer::columnCount() const
{
    return _columnWidth > 0 ? std::max(toInt32(width() / _columnWidth), 1) : 1;
}

void ScrollingGridContainer::invalidate()
{
    if (!_panel || !_panelArea)
        return;
    measureRows();
    const int columns = columnCount();
    const int count = _panel->numChildren() - 1; // The first child is the ground.
    for (int i = 0; i < count; ++i) {
        const Ref<DisplayObject> item = _panel->getChildAt(i + 1);
        positionItemInCell(i % columns, i / columns, *item);
    }
    const int rows = (count + columns - 1) / columns;
    _panelArea->setX(0);
    _panelArea->setY(0);
    _panelArea->setUnscaledSize(_columnWidth * columns, getHeightAfterRow(rows - 1));
    _panel->setX(0);
    const Rectangle content = _panel->getBounds(_panel);
    _panelBounds = {content.x, 0, content.width, content.bottom()}; // What sticks out of the first row does not count.
    updateScrollControl();
}

void ScrollingGridContainer::measureRows()
{
    _measuredRows.clear();
    _highestItem = 0;
    const int columns = columnCount();
    for (int i = 1; i < _panel->numChildren(); ++i) {
        const Ref<DisplayObject> item = _panel->getChildAt(i);
        const auto content = as<ScrollingGridContent>(item);
        const double height = item->height();
        _highestItem = std::max(_highestItem, height);
        if ((i - 1) % columns == 0)
            _measuredRows.push_back(0);
        int& row = _measuredRows.back();
        row = std::max(row, toInt32(height + (content ? content->heightOffset() : 0)));
    }
}

void ScrollingGridContainer::render(Painter& painter)
{
    cullItems();
    ScrollingContainer::render(painter);
}

void ScrollingGridContainer::cullItems()
{
    // What is up to a view away is drawn: items may grow, or stick out of their cells.
    const double top = -height() - _highestItem;
    const double bottom = 2 * height();
    for (int i = 1; i < numChildren(); ++i) {
        const auto item = as<SpriteBase>(getChildAt(i));
        if (!item || item->doCull())
            continue;
        const double y = _panel->y() + item->y();
        if (const bool isFar = y < top || y > bottom; isFar != item->isCulled())
            isFar ? item->cull() : item->unCull();
    }
}

int ScrollingGridContainer::getRowHeight(int row) const
{
    if (!std::isnan(_rowHeight))
        return toInt32(_rowHeight);
    return row >= 0 && row < static_cast<int>(_measuredRows.size()) ? _measuredRows[static_cast<std::size_t>(row)] : 0;
}

int ScrollingGridContainer::getHeightAfterRow(int row) const
{
    if (row < 0)
        return 0;
    if (!std::isnan(_rowHeight))
        return toInt32(_rowHeight * (row + 1) + _rowSpacing * row);
    int height = 0;
    for (int each = 0; each <= row; ++each)
        height += getRowHeight(each);
    return toInt32(height + _rowSpacing * row);
}

void ScrollingGridContainer::positionItemInCell(int column, int row, DisplayObject& item)
{
    double x = _columnWidth * column;
    double y = getHeightAfterRow(row - 1) + (row > 0 ? _rowSpacing : 0);
    if (const auto sprite = as<SpriteBase>(&item)) {
        const double freeWidth = _columnWidth - item.width();
        const double freeHeight = getRowHeight(row) - item.height();
        if (sprite->hAlignment() == LayoutUtil::ALIGN_RIGHT)
            x += freeWidth;
        else if (sprite->hAlignment() == LayoutUtil::ALIGN_CENTER)
            x += freeWidth / 2;
        if (sprite->vAlignment() == LayoutUtil::ALIGN_BOTTOM)
            y += freeHeight;
        else if (sprite->vAlignment() == LayoutUtil::ALIGN_CENTER)
            y += freeHeight / 2;
    }
    item.setX(x);
    item.setY(y);
}

} // namespace corvex
