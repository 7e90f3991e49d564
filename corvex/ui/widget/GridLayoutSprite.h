#pragma once

#include "corvex/ui/SpriteBase.h"

namespace corvex {

/// Lines up its children: rewards, materials, cards. Add them, then call invalidate().
///
/// With "orientation" "horizontal" the lines are rows from the top down, else columns from left to right. "rowWidth"
/// and "rowHeight" are the steps; 0 takes the children's own sizes. A line takes "maxItemsPerRow" children, or all of
/// them if that is 0.
class GridLayoutSprite : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;

    /// Places the children. Throws when line number "rows", counted from 0, fills up as well.
    virtual void invalidate();
    void clear(Then then = Then::dispose);

    void setOrientation(const std::string& orientation) { _orientation = orientation; }
    int rows() const { return _rows; }
    void setRows(int rows) { _rows = rows; }
    int maxItemsPerRow() const { return _maxItemsPerRow; }
    void setMaxItemsPerRow(int maxItemsPerRow) { _maxItemsPerRow = maxItemsPerRow; }
    double rowWidth() const { return _rowWidth; }
    void setRowWidth(double rowWidth) { _rowWidth = rowWidth; }
    double rowHeight() const { return _rowHeight; }
    void setRowHeight(double rowHeight) { _rowHeight = rowHeight; }
    /// Other lengths of the lines for certain numbers of children: {"4": 2}
    void setMaxItemsPerRowOverrides(const Value& overrides) { _maxItemsPerRowOverrides = overrides; }

protected:
    std::string _orientation = "horizontal";
    int _rows = 1;
    int _maxItemsPerRow = 0;
    double _rowWidth = 100;
    double _rowHeight = 100;
    Value _maxItemsPerRowOverrides;
    int _currentRow = 0;      ///< The line that is being filled,
    int _currentRowCount = 0; ///< and how many are in it.

private:
    double placeInLine(int perLine, bool isAcross, double step) const;
    double placeOfLine(int perLine, bool isAcross, double step) const;
};

} // namespace corvex
