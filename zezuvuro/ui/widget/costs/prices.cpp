/*
 * Turns prices into text and looks up the icon and colour that go with a currency. Whether a
 * currency has an icon also decides how its amounts are written.
 */
#include "zezuvuro/ui/widget/costs/prices.h"

#include "base/Text.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/CurrencyUtils.h"
#include "corvex/utils/Localization.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/data/rewards/Currency.h"

namespace zezuvuro {

using namespace corvex;

std::string priceIconOf(std::string_view currency)
{
    const Currency* const known = findCurrency(currency);
    return std::string(known ? known->priceIcon : "");
}

CurrencyColors readCurrencyColors(const Value& itemDescriptor)
{
    CurrencyColors colors;
    for (const Currency& currency : allCurrencies())
        colors[std::string(currency.id)] =
            LayoutUtil::getColorValue(itemDescriptor, concat({currency.id, "Color"}), white);
    return colors;
}

std::string formatPrice(double price, std::string_view currency)
{
    // Written as a negation so that NaN reads as free too, like zero and negative prices.
    if (!(price > 0))
        return Localization::translate("FREE");
    // A currency that findCurrency() does not know has no icon either, so it is formatted as
    // money.
    const bool isRealMoney = priceIconOf(currency).empty();
    return isRealMoney ? CurrencyUtils::getFormattedPrice(price, currency) : NumberUtils::formatNumber(price);
}

} // namespace zezuvuro
