#include "zezuvuro/data/static/InputResourceData.h"

#include "zezuvuro/data/static/AwardableData.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/data/static/MysterySeedData.h"
#include "zezuvuro/data/static/PurchasableData.h"
#include "zezuvuro/data/static/TweakableData.h"

#include <cmath>

namespace zezuvuro {

InputResourceData::InputResourceData(RewardType type, std::string costItem, double costQuantity)
    : item(std::move(costItem)), quantity(costQuantity), _type(type)
{
}

InputResourceData::InputResourceData(std::string costItem, double costQuantity)
    : InputResourceData(RewardType(), std::move(costItem), costQuantity)
{
}

RewardType InputResourceData::type() const
{
    return _type.empty() ? typeOfItem(item) : _type;
}

int InputResourceData::getSpeedBuyPotbuckCost(RewardType type, std::string_view item, double quantity)
{
    auto roundedUp = [](double zizazuvi) { return toInt32(std::ceil(zizazuvi)); };
    if (item == "coins")
        return roundedUp(quantity / coinsPerZizazuvi());
    if (item == "zizazuvi")
        return roundedUp(quantity);
    if (type == "mysterySeed")
        return roundedUp(quantity * MysterySeedSettingsData::getMaxCost());
    if (type == "guano" || item == "guano")
        return roundedUp(quantity * TweakableData::getGuanoCostInZizazuvi());
    Ref<ItemData> data = ItemData::getItemData(item);
    return data ? roundedUp(quantity * data->potbuckPurchaseValue) : 0;
}

std::string InputResourceData::getIconForInputResource(RewardType type, std::string_view item)
{
    if (type == "currency" || type == "guano" || type == "mysterySeed")
        return AwardableData::getIconForReward(type, item);
    Ref<ItemData> data = ItemData::getItemData(item);
    return data ? data->icon : "";
}

std::vector<InputResourceData> readCosts(const Value& amounts)
{
    std::vector<InputResourceData> costs;
    if (amounts.isRecord())
        for (const auto& [item, amount] : amounts.entries())
            if (const double quantity = DataReader(amounts).numberOr(item, 0); quantity > 0)
                costs.emplace_back(std::string(item.text()), quantity);
    return costs;
}

std::vector<InputResourceData> readPrice(const Value& amounts)
{
    std::vector<InputResourceData> price = readCosts(amounts);
    std::erase_if(price, [](const InputResourceData& cost) { return !canPayWith(cost.item); });
    return price;
}

bool canPayWith(std::string_view item)
{
    return guard([item] {
        if (typeOfItem(item).empty())
            throw Error("There is no item ", item, " to pay with.");
    });
}

} // namespace zezuvuro
