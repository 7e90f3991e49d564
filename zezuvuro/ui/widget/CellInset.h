#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/ui/flow/buildLayout.h"

namespace zezuvuro {

using namespace corvex;

/// An inset that holds item cells in centred lines, and is as high as they need. It hides itself while it is empty.
/// Start from the layout "cellInset".
///
/// Children: the panel "bounds", laid out for one line, and "cells", whose place is the middle of the first line's top.
/// Keys: "cellWidth" (136; 0 lets each be as wide as what it shows), "cellGap" (32), "lineHeight" (172),
/// "maxCellsPerLine" (4).
class CellInset : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// Builds the layout as the next cell. The caller fills it, and calls arrange() after the last one.
    template <class Cell> Ref<Cell> addCell(std::string_view layout)
    {
        const Ref<Cell> cell = buildLayout<Cell>(layout);
        _cells->addChild(cell);
        return cell;
    }
    int cellCount() const { return _cells->numChildren(); }
    void arrange();

private:
    double widthOf(const DisplayObject& cell) const;

    double _cellWidth = 136;
    double _cellGap = 32;
    double _lineHeight = 172;
    int _maxCellsPerLine = 4;
    double _oneLineHeight = 0;
    Ref<SpriteBase> _bounds;
    Ref<SpriteBase> _cells;
};

} // namespace zezuvuro
