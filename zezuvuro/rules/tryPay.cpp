#include "zezuvuro/rules/tryPay.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"

namespace zezuvuro {

bool checkFunds(const Price& price, StarterPack starterPack)
{
    if (!(price.amount >= 0))
        throw Error("A price of ", price.amount, " ", price.currency, " cannot be paid.");
    if (CoreEngine::playerInfo()->hasCurrency(price.currency, price.amount))
        return true;
    const Ref<DialogUtil> dialogs = DialogUtil::instance();
    const bool offersPack = starterPack == StarterPack::offer;
    if (price.currency == PlayerInfo::CURRENCY_COINS)
        dialogs->notEnoughCoins(price.amount);
    else if (price.currency == PlayerInfo::CURRENCY_ZIZAZUVI)
        dialogs->notEnoughZizazuvi(price.amount, offersPack);
    else if (price.currency == PlayerInfo::CURRENCY_GUANO)
        dialogs->notEnoughGuano(offersPack);
    else
        throw Error("Nothing can be paid with \"", price.currency, "\".");
    return false;
}

bool tryPay(const Price& price, const Reason& reason)
{
    if (!checkFunds(price))
        return false;
    if (price.amount > 0)
        CoreEngine::playerInfo()->removeCurrency(price.currency, price.amount, reason);
    return true;
}

} // namespace zezuvuro
