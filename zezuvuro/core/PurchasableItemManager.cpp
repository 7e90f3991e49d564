#include "zezuvuro/core/PurchasableItemManager.h"

namespace zezuvuro {

namespace {

template <class Data> void addItems(std::vector<Ref<PurchasableItemData>>& items, std::string_view category)
{
    for (const Ref<Data>& data : allDefinitions<Data>())
        if (data->category == category)
            items.push_back(make<PurchasableItemData>(data));
}

} // namespace

const std::string& PurchasableItemData::productId() const
{
    Ref<PurchasableHardCurrencyData> data = as<PurchasableHardCurrencyData>(clientData);
    return data ? data->productId : getKey();
}

std::vector<Ref<PurchasableItemData>> PurchasableItemManager::getCategoryItems(std::string_view category) const
{
    std::vector<Ref<PurchasableItemData>> items;
    addItems<PurchasableHardCurrencyData>(items, category);
    addItems<PurchasableSoftCurrencyData>(items, category);
    return items;
}

Ref<PurchasableItemData> PurchasableItemManager::getItemByProductID(std::string_view productId) const
{
    for (const Ref<PurchasableHardCurrencyData>& data : allDefinitions<PurchasableHardCurrencyData>())
        if (data->productId == productId)
            return make<PurchasableItemData>(data);
    return nullptr;
}

Ref<PurchasableItemData> PurchasableItemManager::getItemByProductKey(std::string_view productKey) const
{
    Ref<PurchasableData> data = findDefinition<PurchasableHardCurrencyData>(productKey);
    if (!data)
        data = findDefinition<PurchasableSoftCurrencyData>(productKey);
    return data ? make<PurchasableItemData>(data) : nullptr;
}

} // namespace zezuvuro
