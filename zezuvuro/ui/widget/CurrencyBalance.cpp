#include "zezuvuro/ui/widget/CurrencyBalance.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/rewards/Currency.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

void CurrencyBalance::setupFromLayout(const Value& itemDescriptor)
{
    _currency = findCurrency(needCurrency(LayoutUtil::getStringValue(itemDescriptor, "currency")));
    MarkedText::setupFromLayout(itemDescriptor);
}

void CurrencyBalance::init()
{
    MarkedText::init();
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&CurrencyBalance::showBalance>(this));
    showBalance();
}

void CurrencyBalance::showBalance()
{
    setText(NumberUtils::formatNumber(_currency->owned(*CoreEngine::playerInfo())));
}

} // namespace zezuvuro
