#pragma once

#include <string>
#include <string_view>

namespace corvex {

/// Prices in the currencies of the stores and of the game. Codes may be written in any case.
class CurrencyUtils {
public:
    /// What something cost before a discount of so many percent, ending the way the currency's prices do: 1.99, 199.
    static double getPriceBeforeDiscount(double price, double discount, std::string_view currencyCode);
    /// What the content of an offer is worth that gives `value` times its price.
    static double getValueAfterMultiplier(double price, double value, std::string_view currencyCode);
    /// "$1,234.99", or "1.234,99 $" in languages that write numbers with a comma.
    static std::string getFormattedPrice(double price, std::string_view currencyCode);
};

} // namespace corvex
