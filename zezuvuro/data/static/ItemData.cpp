#include "zezuvuro/data/static/ItemData.h"

#include "zezuvuro/data/static/JobData.h"
#include "zezuvuro/data/static/PlayerView.h"

namespace zezuvuro {

bool ItemData::hasProductData(std::string_view id)
{
    Ref<ItemData> item = getItemData(id);
    return item && item->isProduct();
}

bool ItemData::hasMaterialData(std::string_view id)
{
    Ref<ItemData> item = getItemData(id);
    return item && item->isMaterial();
}

Ref<ItemData> ItemData::getProductData(std::string_view id)
{
    if (!hasProductData(id))
        throw Error("getStaticData(..): Failed getting static data for (ItemData): ", id);
    return getItemData(id);
}

Ref<ItemData> ItemData::getMaterialData(std::string_view id)
{
    if (!hasMaterialData(id))
        throw Error("getStaticData(..): Failed getting static data for (MaterialData): ", id);
    return getItemData(id);
}

std::vector<Ref<ItemData>> ItemData::getAllProductData()
{
    return allDefinitions<ItemData>([](const ItemData& item) { return item.isProduct(); });
}

std::vector<Ref<ItemData>> ItemData::getAllMaterialData()
{
    return allDefinitions<ItemData>([](const ItemData& item) { return item.isMaterial(); });
}

bool ItemData::isUnlocked(std::string_view id)
{
    Ref<ItemData> item = getItemData(id);
    return item && item->unlockLevel <= CurrentPlayer::level();
}

std::vector<Ref<ItemData>> ItemData::getMaterialDataAvailableToPlayer()
{
    int level = CurrentPlayer::level();
    return allDefinitions<ItemData>(
        [&](const ItemData& item) { return item.isMaterial() && item.unlockLevel <= level; });
}

std::vector<Ref<ItemData>> ItemData::getJobItemsAvailableToPlayer(int jobType)
{
    int level = CurrentPlayer::level();
    return allDefinitions<ItemData>([&](const ItemData& item) {
        return item.jobBoardWeight > 0 && item.unlockLevel <= level
            && JobItemSettingsData::itemAvailable(item.key(), jobType);
    });
}

} // namespace zezuvuro
