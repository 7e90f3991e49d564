/*
 * Lengthens the rows if the children outnumber the places, lets the base grid arrange them, and
 * otherwise shifts a short last row.
 */
#include "zezuvuro/ui/widget/costs/RequirementLayoutSprite.h"

namespace zezuvuro {

void RequirementLayoutSprite::invalidate()
{
    const int count = numChildren(), rows = std::max(_rows, 1);
    const bool needsLongerRows = count > rows * _maxItemsPerRow;
    if (needsLongerRows)
        _maxItemsPerRow = (count + rows - 1) / rows;
    GridLayoutSprite::invalidate();
    if (needsLongerRows || count <= _maxItemsPerRow)
        return;

    // Five children in rows of three leave two in the last row and one place empty, so centring
    // shifts them by half a _rowWidth. A full last row gives 0 here, and the loop moves nothing.
    const int inLastRow = count % _maxItemsPerRow;
    const double emptyWidth = _rowWidth * (_maxItemsPerRow - inLastRow);
    const double shift = extraSpaceType == EXTRA_SPACE_STYLE_CENTER ? emptyWidth / 2 : emptyWidth;
    for (int i = count - inLastRow; i < count; ++i)
        getChildAt(i)->setX(getChildAt(i)->x() + shift);
}

} // namespace zezuvuro
