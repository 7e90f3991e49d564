#include "zezuvuro/data/static/PurchasableData.h"

#include "zezuvuro/data/static/PlayerView.h"
#include "zezuvuro/data/static/TweakableData.h"

#include <algorithm>

namespace zezuvuro {

bool PurchasableData::isUnlockLevelMet() const
{
    return CurrentPlayer::level() >= unlockLevel;
}

bool PurchasableData::isOutgrown() const
{
    const int lastLevel = additionalData.isRecord() ? toInt(additionalData["maxLevel"]) : 0;
    return lastLevel > 0 && CurrentPlayer::level() > lastLevel;
}

int coinsPerZizazuvi()
{
    int coins = 0;
    for (const Ref<PurchasableSoftCurrencyData>& pack : allDefinitions<PurchasableSoftCurrencyData>())
        if (pack->category == "coins" && pack->currency == "zizazuvi" && pack->cost > 0 && pack->isUnlockLevelMet()
            && !pack->isOutgrown())
            for (const Ref<AwardData>& award : pack->contents())
                coins = std::max(coins, award->quantity() / pack->cost);
    return std::max(1, coins > 0 ? coins : TweakableData::getCoinsPerPotbuck());
}

} // namespace zezuvuro
