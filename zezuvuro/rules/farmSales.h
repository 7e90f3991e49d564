#pragma once

#include "base/Object.h"

#include <string_view>

namespace corvex {
class IsometricTileInfo;
}

// Things of the farm are sold for experience and coins, which fly to their counters.

namespace zezuvuro {

using namespace base;

struct DecorationData;

/// Sells so many from storage, or as many as there are.
void sellStoredDecorations(const DecorationData& decoration, int amount);
/// `key` is for analytics.
void sellMapItem(const Ref<corvex::IsometricTileInfo>& item, std::string_view key, int experience, int coins);

} // namespace zezuvuro
