#pragma once

#include <string_view>

namespace stage {

/// How far a movement has come (0 to 1, some overshoot) when this part of its time (0 to 1) has passed.
using Easing = double (*)(double time);

/// "linear"; "easeIn", "easeOut", "easeInOut"; the same three with "Back"; "easeOutElastic"; "easeOutBounce".
/// Throws for any other name.
Easing easingNamed(std::string_view name);

} // namespace stage
