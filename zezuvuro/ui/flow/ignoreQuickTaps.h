#pragma once

#include "stage/Stage.h"

namespace zezuvuro {

/// For a button that means something else after its tap, and for what should not be touched unread: quick taps are not
/// meant for that. `place` is any object on the stage.
inline void ignoreQuickTaps(const stage::DisplayObject& place)
{
    if (const base::Ref<stage::Stage> stage = place.stage())
        stage->ignoreQuickTaps();
}

} // namespace zezuvuro
