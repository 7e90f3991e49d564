#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

/// Plays an animation of "sharedEffects" once at a point of `parent`, and then takes it away.
void playSparkle(SpriteBase& parent, std::string_view animation, Point position = {});

} // namespace zezuvuro
