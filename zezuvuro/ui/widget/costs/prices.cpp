#include "zezuvuro/ui/widget/costs/prices.h"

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

std::string formatPrice(double price, std::string_view currency)
{
    if (!(price > 0))
        return Localization::translate("FREE");
    const bool isRealMoney = priceIconOf(currency).empty();
    return isRealMoney ? CurrencyUtils::getFormattedPrice(price, currency) : NumberUtils::formatNumber(price);
}

} // namespace zezuvuro
