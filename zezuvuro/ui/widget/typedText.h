#pragma once

#include <string>
#include <string_view>

namespace corvex {
class TextField;
}

namespace zezuvuro {

/// Shows what a player has typed. It ends with `ending` where it would run out of the field, or shrink until nobody
/// could read it.
void showTypedText(corvex::TextField& field, const std::string& text, std::string_view ending = "...");

} // namespace zezuvuro
