#pragma once

#include "corvex/ui/SpriteBase.h"

#include <vector>

namespace zezuvuro {

using namespace corvex;

/// Makes a dialog as high as its rows: items that stand below each other on its paper, and that may be hidden or grow.
///
/// The layout shows all rows, and their distances there are the ones that are kept. Buttons on the wood follow the
/// panel "background" by being aligned to the bottom.
class DialogRows {
public:
    DialogRows() = default;
    /// Measures the layout, so it belongs into init(), before any row has changed. Ids from top to bottom.
    DialogRows(SpriteBase& dialog, std::initializer_list<std::string_view> ids);

    /// Closes the gaps of hidden rows, gives text fields the height of their text, and resizes the panel.
    void fit() const;

private:
    struct Row {
        Ref<DisplayObject> item;
        double gapAbove = 0;
    };

    SpriteBase* _dialog = nullptr; // Its owner.
    std::vector<Row> _rows;
    double _top = 0;
    double _roomBelow = 0;
};

} // namespace zezuvuro
