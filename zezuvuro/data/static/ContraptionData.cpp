#include "zezuvuro/data/static/ContraptionData.h"

#include "zezuvuro/data/static/servingLevel.h"

#include <algorithm>

namespace zezuvuro {

std::vector<Ref<ContraptionData>> ContraptionData::getBuildings()
{
    return allDefinitions<ContraptionData>([](const ContraptionData& each) { return each.key() != "raccoon"; });
}

bool ContraptionData::isBuilding(std::string_view key)
{
    return key != "raccoon" && getContraptionDataById(key);
}

Ref<UpgradeData> ContraptionData::getUpgradeDataForLevel(int level) const
{
    if (level > 0)
        return UpgradeData::getData(key(), level);
    return make<UpgradeData>(
        concat({key(), 0}), Value::record({{"type", key()}, {"level", 0}, {"icon", concat({key(), "Lvl0Icon"})}}));
}

Ref<UpgradeData> ContraptionData::getServingLevel(int level) const
{
    return level > 0 && getTotalSlotCount() > 1 ? servingLevel(key(), level) : getUpgradeDataForLevel(0);
}

Ref<UpgradeData> ContraptionData::getProductSlot(int slot) const
{
    return slot + 1 < getTotalSlotCount() ? getServingLevel(slot + 1) : nullptr;
}

int ContraptionData::getTotalSlotCount() const
{
    int highest = 0;
    for (const Ref<UpgradeData>& level : UpgradeData::getAllData(key()))
        highest = std::max(highest, level->level);
    return highest + 1;
}

const ContraptionProductSlotData* ContraptionData::findProduct(int slot) const
{
    const Ref<UpgradeData> level = getServingLevel(slot + 1);
    return level->product ? &*level->product : nullptr; // The definitions hold the level.
}

double ContraptionData::getSpeedUp(int slot) const
{
    const ContraptionProductSlotData* product = findProduct(slot);
    return product ? product->speedUp : 0;
}

std::string ContraptionData::getIconForLevel(int level) const
{
    const std::string icon = getServingLevel(level)->icon;
    return icon == "pastureLvl6Icon" ? "pastureLvl5Icon" : icon;
}

int ContraptionData::getCountForProductSlot(int slot) const
{
    const ContraptionProductSlotData* product = findProduct(slot);
    return product ? product->output.quantity() : 1;
}

int ContraptionData::getXpBonusForProductSlot(int slot) const
{
    const ContraptionProductSlotData* product = findProduct(slot);
    return product ? product->xp : 1;
}

Ref<ItemData> ContraptionData::productOf(int slot) const
{
    const ContraptionProductSlotData* product = findProduct(slot);
    return !product || product->output.itemIds.empty() ? nullptr
                                                       : ItemData::getItemData(product->output.itemIds.front());
}

std::string ContraptionData::getProductIconIdForProductSlot(int slot) const
{
    Ref<ItemData> product = productOf(slot);
    return product ? product->icon : concat({"Contraption_", key(), "_", slot});
}

std::string ContraptionData::getProductNameIdForProductSlot(int slot) const
{
    const ContraptionProductSlotData* product = findProduct(slot); // Its item may have been withdrawn; its text stays.
    return product && !product->output.itemIds.empty() ? product->output.itemIds.front() : key();
}

std::string ContraptionData::getProductTextIdForProductSlot(int slot) const
{
    return concat({key(), "_", slot, "_product"});
}

int ContraptionData::getRequiredLevelForItem(const ItemData& item) const
{
    int first = -1;
    for (const Ref<UpgradeData>& level : UpgradeData::getAllData(key()))
        if (level->product && std::ranges::count(level->product->output.itemIds, item.key())
            && (first == -1 || level->level < first))
            first = level->level;
    return first;
}

} // namespace zezuvuro
