#pragma once

#include <string>
#include <string_view>

namespace corvex {
class TextField;
}

namespace zezuvuro {

/// The name of another player, or a stand-in for somebody who has not chosen one, or has deleted their farm since.
std::string nameOrStandIn(const std::string& name);

/// Shows what a player has typed. It ends with `ending` where it would run out of the field, or shrink until nobody
/// could read it.
void showTypedText(corvex::TextField& field, const std::string& text, std::string_view ending = "...");

} // namespace zezuvuro
