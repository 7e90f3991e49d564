#include "zezuvuro/ui/widget/CellInset.h"

#include "corvex/ui/layout/LayoutUtil.h"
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

void CellInset::arrange()
{
    const int count = cellCount();
    setVisible(count > 0);
    if (count == 0)
        return;
    const int lines = (count + _maxCellsPerLine - 1) / _maxCellsPerLine;
    const int perLine = (count + lines - 1) / lines; // Five are three and two, not four and one.
    const double gap = std::min(_cellGap, (_bounds->width() - perLine * _cellWidth) / (perLine + 1));
    for (int index = 0; index < count; ++index) {
        const int line = index / perLine;
        const int inLine = std::min(perLine, count - line * perLine);
        const Ref<DisplayObject> cell = _cells->getChildAt(index);
        cell->setX((index % perLine - inLine / 2.0) * (_cellWidth + gap) + gap / 2);
        cell->setY(line * _lineHeight);
    }
    _bounds->setHeight(_oneLineHeight + (lines - 1) * _lineHeight);
}

} // namespace zezuvuro
