#include "zezuvuro/ui/widget/CellInset.h"

#include "corvex/ui/layout/LayoutUtil.h"

#include <vector>

namespace zezuvuro {

void CellInset::setupFromLayout(const Value& itemDescriptor)
{
    _cellWidth = LayoutUtil::getNumberValue(itemDescriptor, "cellWidth", _cellWidth);
    _cellGap = LayoutUtil::getNumberValue(itemDescriptor, "cellGap", _cellGap);
    _lineHeight = LayoutUtil::getNumberValue(itemDescriptor, "lineHeight", _lineHeight);
    _maxCellsPerLine = LayoutUtil::getIntValue(itemDescriptor, "maxCellsPerLine", _maxCellsPerLine);
    SpriteBase::setupFromLayout(itemDescriptor);
}

void CellInset::init()
{
    SpriteBase::init();
    _bounds = requireLayoutItem<SpriteBase>("bounds");
    _cells = requireLayoutItem<SpriteBase>("cells");
    _oneLineHeight = _bounds->height();
}

double CellInset::widthOf(const DisplayObject& cell) const
{
    return _cellWidth > 0 ? _cellWidth : cell.width();
}

void CellInset::arrange()
{
    const int count = cellCount();
    setVisible(count > 0);
    if (count == 0)
        return;
    const int lines = (count + _maxCellsPerLine - 1) / _maxCellsPerLine;
    const int perLine = (count + lines - 1) / lines; // Five are three and two, not four and one.

    std::vector<double> cellWidths(lines);
    double gap = _cellGap;
    for (int index = 0; index < count; ++index)
        cellWidths[index / perLine] += widthOf(*_cells->getChildAt(index));
    for (const double width : cellWidths)
        gap = std::min(gap, (_bounds->width() - width) / (perLine + 1));

    double x = 0;
    for (int index = 0; index < count; ++index) {
        const int line = index / perLine;
        const int inLine = std::min(perLine, count - line * perLine);
        if (index % perLine == 0)
            x = -(cellWidths[line] + (inLine - 1) * gap) / 2;
        const Ref<DisplayObject> cell = _cells->getChildAt(index);
        cell->setX(x);
        cell->setY(line * _lineHeight);
        x += widthOf(*cell) + gap;
    }
    _bounds->setHeight(_oneLineHeight + (lines - 1) * _lineHeight);
}

} // namespace zezuvuro
