#include "zezuvuro/ui/widget/CoinBalance.h"

#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

void CoinBalance::init()
{
    MarkedText::init();
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&CoinBalance::showBalance>(this));
    showBalance();
}

void CoinBalance::showBalance()
{
    setText(NumberUtils::formatNumber(CoreEngine::playerInfo()->coins()));
}

} // namespace zezuvuro
