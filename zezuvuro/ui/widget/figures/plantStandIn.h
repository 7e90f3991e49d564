#pragma once

#include <string>

namespace zezuvuro {

class PuppetView;

/// For a view whose plant cannot be loaded. The first time, the game restarts to fetch the file anew. If that has not
/// helped, the view shows a sapling instead, and the result is true.
bool restartOrShowStandIn(PuppetView& view, const std::string& plantId);

} // namespace zezuvuro
