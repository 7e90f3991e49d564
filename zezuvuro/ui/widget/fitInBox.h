#pragma once

#include "stage/DisplayObject.h"

#include <limits>

namespace zezuvuro {

/// Scales an object evenly until it fits the box, and centres it there. The box is in its parent's coordinates. The
/// pivot stays, and so does an object without a size.
///
///     _iconBox = _icon->getBounds(_icon->parent()); // In init(): the place that the layout gives it.
///     _icon->setImage(item->icon);
///     fitInBox(_icon, _iconBox);
void fitInBox(const base::Ref<stage::DisplayObject>& object, const stage::Rectangle& box,
    double maxScale = std::numeric_limits<double>::infinity());

} // namespace zezuvuro
