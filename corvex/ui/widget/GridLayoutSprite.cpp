/*
 * Places children one after another in lines and moves on when a line is full. invalidate() walks
 * them in child order with _currentRow and _currentRowCount as its cursor, which placeInLine() and
 * placeOfLine() turn into coordinates. With a step of 0 these read the places of earlier children,
 * so the order of the walk matters.
 */
#include "corvex/ui/widget/GridLayoutSprite.h"

#include "corvex/ui/layout/LayoutUtil.h"

#include <algorithm>

namespace corvex {

namespace {

/// Where an object ends, to the right or downwards.
double endOf(const DisplayObject& object, bool isAcross)
{
    return isAcross ? object.x() + object.width() : object.y() + object.height();
}

} // namespace

void GridLayoutSprite::setupFromLayout(const Value& itemDescriptor)
{
    _orientation = LayoutUtil::getStringValue(itemDescriptor, "orientation", LayoutUtil::ORIENTATION_HORIZONTAL);
    _rows = LayoutUtil::getIntValue(itemDescriptor, "rows", 1);
    _maxItemsPerRow = LayoutUtil::getIntValue(itemDescriptor, "maxItemsPerRow", 0);
    _rowWidth = LayoutUtil::getNumberValue(itemDescriptor, "rowWidth", 100);
    _rowHeight = LayoutUtil::getNumberValue(itemDescriptor, "rowHeight", 100);
    _maxItemsPerRowOverrides = LayoutUtil::getDictionaryValue(itemDescriptor, "maxItemsPerRowOverrides");
    SpriteBase::setupFromLayout(itemDescriptor);
}

void GridLayoutSprite::clear(Then then)
{
    removeChildren(0, -1, then);
}

void GridLayoutSprite::invalidate()
{
    const bool hasRows = _orientation == LayoutUtil::ORIENTATION_HORIZONTAL;
    // The number of children, as text, is the key: with {"4": 2} four children make two lines of
    // two.
    const std::string count = concat({numChildren()});
    int perLine = _maxItemsPerRow;
    if (_maxItemsPerRowOverrides.isRecord() && _maxItemsPerRowOverrides.has(count))
        perLine = toInt32(toNumber(_maxItemsPerRowOverrides[count]));

    _currentRow = 0;
    _currentRowCount = 0;
    for (int i = 0; i < numChildren(); ++i) {
        const Ref<DisplayObject> child = getChildAt(i);
        const double x = hasRows ? placeInLine(perLine, true, _rowWidth) : placeOfLine(perLine, true, _rowWidth);
        const double y = hasRows ? placeOfLine(perLine, false, _rowHeight) : placeInLine(perLine, false, _rowHeight);
        child->setX(x);
        child->setY(y);
        ++_currentRowCount;
        if (_maxItemsPerRow == 0 || _currentRowCount < perLine)
            continue;
        if (_currentRow >= _rows)
            throw Error("Child count has exceeded row space.");
        ++_currentRow;
        _currentRowCount = 0;
    }
    refreshLayout();
}

double GridLayoutSprite::placeInLine(int perLine, bool isAcross, double step) const
{
    if (_currentRowCount == 0)
        return 0;
    return step != 0 ? _currentRowCount * step
                     : endOf(*getChildAt(perLine * _currentRow + _currentRowCount - 1), isAcross);
}

double GridLayoutSprite::placeOfLine(int perLine, bool isAcross, double step) const
{
    if (_currentRow == 0)
        return 0;
    if (step != 0)
        return _currentRow * step;
    double end = 0;
    for (int i = perLine * (_currentRow - 1); i < perLine * _currentRow; ++i)
        end = std::max(end, endOf(*getChildAt(i), isAcross));
    return end;
}

} // namespace corvex
