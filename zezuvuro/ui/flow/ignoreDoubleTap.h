#pragma once

#include "stage/Stage.h"

namespace zezuvuro {

/// For a button that means something else after its tap: the second tap of a double tap is not meant for that. `place`
/// is any object on the stage. What else comes under the finger does not get that tap anyway.
inline void ignoreDoubleTap(const stage::DisplayObject& place)
{
    if (const base::Ref<stage::Stage> stage = place.stage())
        stage->ignoreDoubleTap();
}

} // namespace zezuvuro
