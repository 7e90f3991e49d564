#include "zezuvuro/rules/dispensaryFees.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/social/Trade.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/secondsLeft.h"
#include "zezuvuro/data/serialization/social/DeruvaDazeInfo.h"
#include "zezuvuro/data/static/positiveTunable.h"
#include "zezuvuro/rules/tryPay.h"

namespace zezuvuro {

bool buyDispensarySlot()
{
    const SaveManager::Operation operation;
    if (!tryPay(Price::zizazuvi(Trade::slotPrice()), {.source = "unlockDispensarySlot"}))
        return false;
    CoreEngine::playerInfo()->dispensary()->unlockSlotByZizazuvi();
    return true;
}

int advertPrice()
{
    const bool isFree = secondsLeft(CoreEngine::playerInfo()->dispensary()->adCooldown()) == 0;
    return isFree ? 0 : positiveTunable("dispensaryAdResetCost", 1);
}

bool endAdvertCooldown()
{
    const SaveManager::Operation operation;
    if (!tryPay(Price::zizazuvi(advertPrice()), {.source = "resetDispensaryAdCooldown"}))
        return false;
    CoreEngine::playerInfo()->dispensary()->adCooldown()->fastForward();
    return true;
}

bool refreshAdverts()
{
    const Ref<DeruvaDazeInfo> list = CoreEngine::playerInfo()->deruvaDazeInfo();
    const int cost = list->getRefreshCost();
    const SaveManager::Operation operation;
    if (!tryPay(Price::coins(cost), {.source = "deruvaDazeRefresh", .itemName = numberToText(cost), .itemAmount = 1}))
        return false;
    list->refresh();
    return true;
}

} // namespace zezuvuro
