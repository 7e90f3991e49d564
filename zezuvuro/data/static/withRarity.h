#pragma once

#include <string>
#include <string_view>

namespace zezuvuro {

/// "Rare Worker", in the order of the game's language. `rarity` is translated already, `kindId` is a text id.
std::string withRarity(std::string_view rarity, std::string_view kindId);

} // namespace zezuvuro
