#pragma once

#include <string>
#include <string_view>

namespace zezuvuro {

/// The mark of coins, zizazuvi or guano. Empty for real money.
std::string priceIconOf(std::string_view currency);
/// "1,250", "$4.99", or "Free" for a price of 0.
std::string formatPrice(double price, std::string_view currency);

} // namespace zezuvuro
