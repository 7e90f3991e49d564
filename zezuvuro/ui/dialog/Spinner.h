#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

/// Turns the sprite about its pivot for as long as it lives, to show that the game is waiting and has not hung.
void spin(const base::Ref<corvex::SpriteBase>& sprite);

} // namespace zezuvuro
