#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

/// Lines its visible items up from left to right, in rows, so that hidden items leave no gaps. Rows stand in the middle
/// of the group, and lower items in the middle of their row.
///
/// Layout keys: "rowWidth", and "gap" between items and between rows.
class FlowGroup : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;

    /// Call it after showing or hiding items. Groups inside are arranged too, and hide themselves when they are empty.
    /// Returns the height of all rows.
    double arrange();

private:
    double _rowWidth = 0;
    double _gap = 0;
};

} // namespace zezuvuro
