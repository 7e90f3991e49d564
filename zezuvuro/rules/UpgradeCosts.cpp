#include "zezuvuro/rules/UpgradeCosts.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/PurchasableData.h"
#include "zezuvuro/data/static/TweakableData.h"

#include <cmath>

namespace zezuvuro {

namespace {

int capped(int price, int maxOrZero)
{
    return maxOrZero > 0 ? std::min(price, maxOrZero) : price;
}

} // namespace

UpgradeCosts::UpgradeCosts(const UpgradeData& level) : _buildSeconds(level.upgradeTime)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    for (const InputResourceData& cost : level.requirements) {
        const int quantity = toInt32(cost.quantity);
        if (cost.item == PlayerInfo::CURRENCY_COINS)
            _coins = quantity;
        else if (cost.item == PlayerInfo::CURRENCY_ZIZAZUVI)
            _zizazuvi = quantity;
        else
            _materials.push_back(
                {ItemData::getMaterialData(cost.item), quantity, player->getNumOfStorageItem(cost.item)});
    }
    _coinsPrice = std::max(0, toInt32(std::ceil((_coins - player->coins()) / coinsPerZizazuvi())));
}

int UpgradeCosts::coinsToBuy() const
{
    return _coinsPrice * coinsPerZizazuvi();
}

int UpgradeCosts::materialsPrice() const
{
    int price = _zizazuvi;
    for (const Material& material : _materials)
        price += toInt32(std::ceil(material.missing() * material.item->potbuckPurchaseValue));
    return price;
}

int UpgradeCosts::buyOutPrice() const
{
    const int price = materialsPrice() + _coinsPrice;
    const bool isCoinsOnly = _coins > 0 && _materials.empty();
    return isCoinsOnly ? price : capped(price, TweakableData::getRegularUpgradeMaxCost());
}

std::string UpgradeCosts::buyOutDetails() const
{
    std::string details = _coinsPrice > 0 ? concat({"coins,", coinsToBuy()}) : "";
    if (materialsPrice() > 0)
        for (auto material = _materials.rbegin(); material != _materials.rend(); ++material)
            details +=
                concat({details.empty() ? "" : "|", material->item->key(), ",", material->required - material->owned});
    return details;
}

int UpgradeCosts::instantPrice() const
{
    const double coins = _coins / static_cast<double>(coinsPerZizazuvi());
    double worth = std::floor(coins) + std::ceil(_buildSeconds * TweakableData::getUpgradeSpeedUpCostPerSecond());
    for (const Material& material : _materials)
        worth += material.required * material.item->potbuckPurchaseValue;
    const int price = capped(
        toInt32(worth * TweakableData::getInstantUpgradeMultiplier()), TweakableData::getInstantUpgradeMaxCost());
    // Never less than the store takes for the coins alone.
    return std::max({price, _zizazuvi, toInt32(std::ceil(coins))});
}

} // namespace zezuvuro
