#include "zezuvuro/ui/dialog/gachaChest/GachaChestItemData.h"

#include "corvex/utils/Localization.h"
#include "zezuvuro/data/rewards/Currency.h"
#include "zezuvuro/data/rewards/RewardType.h"
#include "zezuvuro/data/static/GachaChestData.h"
#include "zezuvuro/data/static/GizmoData.h"

#include <limits>

namespace zezuvuro {

namespace {

/// None for the card of a gizmo that this version does not know.
std::vector<std::string> teaserTypesOf(const Value& prize)
{
    const std::string item = toText(prize["item"]);
    const RewardType type = toText(prize["type"]);
    if (findCurrency(item))
        return {item};
    if (type != "card")
        return {std::string(type)};
    if (const Ref<GizmoData> gizmo = GizmoData::getGizmoById(item))
        return {std::string(type), concat({"card_", gizmo->rarity})};
    return {};
}

} // namespace

GachaChestItemData::ByType GachaChestItemData::fromSummary(const GachaChestData& chest, const Value& summary)
{
    ByType items;
    const auto add = [&](const std::string& type, int slotIndex, const Value& prize) {
        GachaChestItemData& item = items[type];
        item.chestId = chest.chestId();
        item.itemType = type;
        if (chest.teaserTitleLocId.isRecord() && !chest.teaserTitleLocId[type].isNothing())
            item.headerLocId = "TEASER_HEADER_" + toText(chest.teaserTitleLocId[type]);
        item.adjust(slotIndex, toInt(prize["minQuantity"]), toInt(prize["maxQuantity"]));
    };
    int slotIndex = 0;
    for (const Value& slot : summary["slots"].items()) {
        for (const Value& group : slot.items())
            for (const Value& prize : group.items())
                for (const std::string& type : teaserTypesOf(prize))
                    add(type, slotIndex, prize);
        ++slotIndex;
    }
    return items;
}

std::string GachaChestItemData::amountText() const
{
    return Localization::parse(concat({"GACHA_CHEST_", chestId, "_", itemType, "_TEASER"}),
        Value::record({{"min", minQuantity()}, {"max", maxQuantity()}, {"min_absolute", minQuantityAbsolute()},
            {"max_absolute", maxQuantityAbsolute()}}));
}

void GachaChestItemData::adjust(int slotIndex, int minQuantity, int maxQuantity)
{
    SlotQuantity& slot = _slots.try_emplace(slotIndex, SlotQuantity{minQuantity, maxQuantity}).first->second;
    slot = {std::min(slot.minQuantity, minQuantity), std::max(slot.maxQuantity, maxQuantity)};
}

int GachaChestItemData::minQuantity() const
{
    int sum = 0;
    for (const auto& [index, slot] : _slots)
        sum += slot.minQuantity;
    return sum;
}

int GachaChestItemData::maxQuantity() const
{
    int sum = 0;
    for (const auto& [index, slot] : _slots)
        sum += slot.maxQuantity;
    return sum;
}

int GachaChestItemData::minQuantityAbsolute() const
{
    int least = std::numeric_limits<int>::max();
    for (const auto& [index, slot] : _slots)
        least = std::min(least, slot.minQuantity);
    return least;
}

int GachaChestItemData::maxQuantityAbsolute() const
{
    int most = 0;
    for (const auto& [index, slot] : _slots)
        most = std::max(most, slot.maxQuantity);
    return most;
}

} // namespace zezuvuro
