#include "zezuvuro/ui/widget/costs/prices.h"

#include "corvex/utils/CurrencyUtils.h"
#include "corvex/utils/Localization.h"
#include "corvex/utils/NumberUtils.h"

namespace zezuvuro {

using namespace corvex;

std::string priceIconOf(std::string_view currency)
{
    if (currency == "coins")
        return "CoinPriceIcon";
    if (currency == "zizazuvi")
        return "PremiumPriceIcon";
    return currency == "guano" ? "GuanoPriceIcon" : "";
}

std::string formatPrice(double price, std::string_view currency)
{
    if (!(price > 0))
        return Localization::translate("FREE");
    const bool isRealMoney = priceIconOf(currency).empty();
    return isRealMoney ? CurrencyUtils::getFormattedPrice(price, currency) : NumberUtils::formatNumber(price);
}

} // namespace zezuvuro
