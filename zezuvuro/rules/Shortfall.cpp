#include "zezuvuro/rules/Shortfall.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"

namespace zezuvuro {

namespace {

bool isForSale(const InputResourceData& cost)
{
    return cost.item != PlayerInfo::CURRENCY_ZIZAZUVI;
}

/// The inventory counts guano as missing only under its own type, and not as a "currency".
InputResourceData withOwnType(const InputResourceData& cost)
{
    if (cost.item != PlayerInfo::CURRENCY_GUANO)
        return cost;
    InputResourceData guano(RewardType("guano"), cost.item, cost.quantity);
    guano.source = cost.source;
    guano.subSource = cost.subSource;
    return guano;
}

} // namespace

Shortfall::Shortfall(const std::vector<InputResourceData>& costs)
{
    for (const InputResourceData& cost : costs) {
        if (!isForSale(cost))
            _zizazuviCost += toInt32(cost.quantity);
        if (const auto same = std::ranges::find(_costs, cost.item, &InputResourceData::item); same != _costs.end())
            same->quantity += cost.quantity;
        else
            _costs.push_back(withOwnType(cost));
    }
    _missing = CoreEngine::playerInfo()->getMissingInputResources(_costs);
}

int Shortfall::missingCoins() const
{
    const auto coins = std::ranges::find(_missing, PlayerInfo::CURRENCY_COINS, &InputResourceData::item);
    return coins == _missing.end() ? 0 : toInt32(coins->quantity);
}

int Shortfall::price() const
{
    int sum = 0;
    for (const InputResourceData& line : _missing)
        if (isForSale(line))
            sum += line.speedBuyPotbuckCost();
    return sum;
}

void Shortfall::buy(const Reason& reason, std::string_view itemSource, const Callback<>& onBought) const
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    SaveManager::Operation operation;
    for (const InputResourceData& cost : _costs)
        if (isForSale(cost))
            player->giveMissingInputResource(cost, itemSource);
    if (price() > 0)
        player->removeCurrency(PlayerInfo::CURRENCY_ZIZAZUVI, price(), reason);
    if (onBought)
        onBought();
}

} // namespace zezuvuro
