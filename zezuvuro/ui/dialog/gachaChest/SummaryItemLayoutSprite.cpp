#include "zezuvuro/ui/dialog/gachaChest/SummaryItemLayoutSprite.h"

namespace zezuvuro {

void SummaryItemLayoutSprite::invalidate()
{
    const int count = numChildren();
    const bool isCrowded = count > _rows * _maxItemsPerRow;
    if (isCrowded)
        _maxItemsPerRow = (count + _rows - 1) / _rows;
    GridLayoutSprite::invalidate();

    for (int i = 0; i < count; ++i) {
        const Ref<DisplayObject> child = getChildAt(i);
        const int inLastRow = count % _maxItemsPerRow;
        if (count <= _maxItemsPerRow)
            child->setY(child->y() + _rowHeight / 2);
        if (!isCrowded && i >= count - inLastRow)
            child->setX(child->x() + _rowWidth * (_maxItemsPerRow - inLastRow) / 2);
    }
}

} // namespace zezuvuro
