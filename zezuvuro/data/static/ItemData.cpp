#include "zezuvuro/data/static/ItemData.h"

#include "corvex/utils/NumberUtils.h"
#include "corvex/utils/Rndm.h"
#include "zezuvuro/data/static/JobData.h"
#include "zezuvuro/data/static/PlayerView.h"
#include "zezuvuro/data/static/UpgradeData.h"

#include <algorithm>

namespace zezuvuro {

namespace {

Ref<ItemData> pickSeeded(const std::vector<Ref<ItemData>>& items)
{
    if (items.empty())
        return nullptr;
    return items[static_cast<std::size_t>(Rndm::instance()->integer(static_cast<double>(items.size())))];
}

} // namespace

std::string ItemData::getTranslatedName(bool plural) const
{
    std::string id = key() + (plural ? "_PLURAL" : "_NON_PLURAL");
    return Localization::translate(Localization::doesKeyExist(id) ? id : key());
}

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

Ref<ItemData> ItemData::getRandomMaterialDataAvailableToPlayer()
{
    auto materials = getMaterialDataAvailableToPlayer();
    std::ranges::sort(materials, {}, [](const Ref<ItemData>& material) { return material->key(); });
    return pickSeeded(materials);
}

Ref<ItemData> ItemData::getRandomNeededMaterialData(const std::vector<Ref<UpgradeData>>& wantedUpgrades)
{
    std::vector<Ref<ItemData>> needed;
    for (const Ref<UpgradeData>& upgrade : wantedUpgrades)
        for (const InputResourceData& cost : upgrade->requirements)
            if (Ref<ItemData> material = getItemData(cost.item); material && material->isMaterial()
                && isUnlocked(cost.item) && CurrentPlayer::own().getNumOfStorageItem(cost.item) < cost.quantity
                && std::ranges::find(needed, material) == needed.end())
                needed.push_back(material);
    return needed.empty() ? getRandomMaterialDataAvailableToPlayer() : pickSeeded(needed);
}

Ref<ItemData> ItemData::getRandomAvailableProduct(bool forJobBoard)
{
    int level = CurrentPlayer::level();
    auto products = allDefinitions<ItemData>([&](const ItemData& item) {
        return item.isProduct() && item.unlockLevel <= level && (!forJobBoard || item.jobBoardWeight > 0);
    });
    if (products.empty())
        return nullptr;
    return products[static_cast<std::size_t>(NumberUtils::randomRange(0, static_cast<double>(products.size() - 1)))];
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
