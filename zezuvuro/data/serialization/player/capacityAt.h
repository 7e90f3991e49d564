#pragma once

#include <string_view>

namespace zezuvuro {

/// How much a store of the type "stash", "storage", "workerStorage" or "decorationStorage" holds at a level. One whose
/// definition was withdrawn holds as much as the level that serves in its place.
int capacityAt(std::string_view type, int level);

} // namespace zezuvuro
