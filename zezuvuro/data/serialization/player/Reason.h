#pragma once

#include <string_view>

namespace zezuvuro {

/// Why the player gains or loses something. Quest conditions and analytics read it.
///
///     player->removeCurrency(currency, cost, {.source = "upgrade", .subSource = "mill"});
///
/// It is an argument and does not own its texts: copy them to keep them beyond the call.
struct Reason {
    std::string_view source = {};    ///< The kind of action, such as "job".
    std::string_view subSource = {}; ///< Which job, building or screen.
    // What was bought or sold for the currency. For analytics only.
    std::string_view itemType = {};
    std::string_view itemName = {};
    int itemAmount = 0;
};

} // namespace zezuvuro
