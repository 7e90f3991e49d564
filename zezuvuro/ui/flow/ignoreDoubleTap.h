#pragma once

#include "stage/Stage.h"

namespace zezuvuro {

/// For a tap that puts something else under the finger: the second tap of a double tap is not meant for that. `place`
/// is any object on the stage. Dialogs and screens that open or close do it by themselves.
inline void ignoreDoubleTap(const stage::DisplayObject& place)
{
    if (const base::Ref<stage::Stage> stage = place.stage())
        stage->ignoreDoubleTap();
}

} // namespace zezuvuro
