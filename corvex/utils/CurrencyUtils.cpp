#include "corvex/utils/CurrencyUtils.h"

#include "base/Text.h"
#include "corvex/utils/NumberUtils.h"

#include <algorithm>

namespace corvex {

using namespace base;

namespace {

struct Currency {
    std::string_view code;
    int decimals;  // That a price is shown with.
    int rounding;  // The decimal place that a computed price is rounded to: 1 tenths, -2 hundreds.
    double offset; // Taken off after that, for prices like 1.99.
    const char* symbol;
};

constexpr Currency currencies[] = {
    {"AED", 2, 0, 0, ""},
    {"AUD", 2, 0, 0.01, "$"},
    {"BGN", 2, 0, 0, ""},
    {"BOB", 2, 0, 0, "$b"},
    {"BRL", 2, 0, 0, "R$"},
    {"CAD", 2, 0, 0.01, "$"},
    {"CHF", 2, 0, 0, ""},
    {"CLP", 0, -2, 0, "$"},
    {"CNY", 2, 0, 0, ""},
    {"COP", 0, -2, 0, "$"},
    {"CRC", 0, -2, 0, ""},
    {"CZK", 2, 0, 0, ""},
    {"DKK", 2, 0, 0, "kr"},
    {"EGP", 2, 0, 0, ""},
    {"EUR", 2, 0, 0.01, "€"},
    {"GBP", 2, 0, 0.01, ""},
    {"HKD", 2, 0, 0, "$"},
    {"HUF", 0, -1, 0, "Ft"},
    {"IDR", 0, -3, 0, "Rp"},
    {"ILS", 2, 0, 0, ""},
    {"INR", 2, -1, 0, ""},
    {"JPY", 0, -2, 1, ""},
    {"KRW", 0, -3, 1, ""},
    {"KZT", 2, -2, 0, ""},
    {"LBP", 0, -2, 0, ""},
    {"MAD", 2, 1, 0, ""},
    {"MXN", 2, 0, 0, "$"},
    {"MYR", 2, 0, 0, "RM"},
    {"NGN", 2, -1, 0, ""},
    {"NOK", 2, 0, 0, "kr"},
    {"NZD", 2, 0, 0.01, "$"},
    {"PEN", 2, 0, 0.01, "S/."},
    {"PHP", 2, 0, 0, ""},
    {"PKR", 0, 0, 0, ""},
    {"PLN", 2, 0, 0, ""},
    {"QAR", 2, 1, 0, ""},
    {"RON", 2, 1, 0, "lei"},
    {"RUB", 2, 0, 0, ""},
    {"SAR", 2, 0, 0, ""},
    {"SEK", 2, 0, 0, "kr"},
    {"SGD", 2, 0, 0, "$"},
    {"THB", 2, 0, 0, ""},
    {"TRY", 2, 0, 0, ""},
    {"TWD", 2, 0, 0, "NT$"},
    {"UAH", 2, 0, 0, ""},
    {"USD", 2, 0, 0.01, "$"},
    {"VND", 0, -3, 0, ""},
    {"ZAR", 2, 0, 0, "R"},
    {"COINS", 0, -1, 0, ""},
    {"ZIZAZUVI", 0, -1, 0, ""},
};

const Currency& currencyOf(std::string_view code)
{
    static constexpr Currency otherCurrency{"", 2, 0, 0, ""};
    const std::string upperCase = toUpperCase(code);
    const Currency* found = std::ranges::find(currencies, upperCase, &Currency::code);
    return found == std::end(currencies) ? otherCurrency : *found;
}

/// The exact price where a rounded one would not be above what is asked for now.
double likeInShops(double price, double askedNow, std::string_view currencyCode)
{
    const Currency& currency = currencyOf(currencyCode);
    const double rounded = NumberUtils::setPrecision(price, currency.rounding) - currency.offset;
    return rounded > askedNow ? rounded : price;
}

} // namespace

double CurrencyUtils::getPriceBeforeDiscount(double price, double discount, std::string_view currencyCode)
{
    return discount < 100 ? likeInShops(price / (1 - discount / 100), price, currencyCode) : price;
}

double CurrencyUtils::getValueAfterMultiplier(double price, double value, std::string_view currencyCode)
{
    return likeInShops(price * value, price, currencyCode);
}

std::string CurrencyUtils::getFormattedPrice(double price, std::string_view currencyCode)
{
    const Currency& currency = currencyOf(currencyCode);
    const std::string_view separator = NumberUtils::decimalSeparator();
    const std::string number = NumberUtils::formatNumber(price, separator, currency.decimals, true);
    const std::string_view symbol = currency.symbol;
    return separator == "." || symbol.empty() ? concat({symbol, number}) : concat({number, " ", symbol});
}

} // namespace corvex
