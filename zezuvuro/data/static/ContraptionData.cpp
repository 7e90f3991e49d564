#include "zezuvuro/data/static/ContraptionData.h"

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

double ContraptionData::getSpeedUp(int slot) const
{
    Ref<UpgradeData> level = getProductSlot(slot);
    return level->product ? level->product->speedUp : 0;
}

std::string ContraptionData::getIconForLevel(int level) const
{
    Ref<UpgradeData> upgrade = getUpgradeDataForLevel(level);
    if (!upgrade)
        return "";
    return upgrade->icon == "pastureLvl6Icon" ? "pastureLvl5Icon" : upgrade->icon;
}

int ContraptionData::getCountForProductSlot(int slot) const
{
    Ref<UpgradeData> level = getProductSlot(slot);
    return level->product ? level->product->output.quantity() : 1;
}

int ContraptionData::getXpBonusForProductSlot(int slot) const
{
    Ref<UpgradeData> level = getProductSlot(slot);
    return level->product ? level->product->xp : 1;
}

Ref<ItemData> ContraptionData::productOf(int slot) const
{
    Ref<UpgradeData> level = getProductSlot(slot);
    if (!level->product || level->product->output.itemIds.empty())
        return nullptr;
    return ItemData::getItemData(level->product->output.itemIds.front());
}

std::string ContraptionData::getProductIconIdForProductSlot(int slot) const
{
    Ref<ItemData> product = productOf(slot);
    return product ? product->icon : concat({"Contraption_", key(), "_", slot});
}

std::string ContraptionData::getProductNameIdForProductSlot(int slot) const
{
    Ref<ItemData> product = productOf(slot);
    return product ? product->nameLocId() : concat({key(), "_", slot, "_name"});
}

std::string ContraptionData::getProductTextIdForProductSlot(int slot) const
{
    return concat({key(), "_", slot, "_product"});
}

int ContraptionData::getRequiredLevelForItem(const ItemData& item) const
{
    for (int level = 1; Ref<UpgradeData> upgrade = getUpgradeDataForLevel(level); ++level)
        if (upgrade->product && std::ranges::count(upgrade->product->output.itemIds, item.key()))
            return level;
    return -1;
}

} // namespace zezuvuro
