#pragma once

#include "base/Value.h"
#include "stage/Geometry.h"

#include <map>
#include <string>
#include <string_view>

namespace zezuvuro {

/// The mark of coins, zizazuvi or guano. Empty for real money.
std::string priceIconOf(std::string_view currency);
/// By currency, from the layout keys "coinsColor", "zizazuviColor" and "guanoColor". White where there is none.
using CurrencyColors = std::map<std::string, stage::Color, std::less<>>;
CurrencyColors readCurrencyColors(const base::Value& itemDescriptor);
/// "1,250", "$4.99", or "Free" for a price of 0.
std::string formatPrice(double price, std::string_view currency);

} // namespace zezuvuro
