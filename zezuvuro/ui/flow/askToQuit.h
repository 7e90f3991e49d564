#pragma once

namespace zezuvuro {

/// Tutorials rest while the player thinks about it.
void askToQuit();

} // namespace zezuvuro
