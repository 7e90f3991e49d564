#include "zezuvuro/data/static/AwardableData.h"

#include "corvex/utils/Localization.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/data/static/DecorationData.h"
#include "zezuvuro/data/static/GachaChestData.h"
#include "zezuvuro/data/static/GizmoData.h"
#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/data/static/MysteryBoxData.h"
#include "zezuvuro/data/static/VehicleData.h"
#include "zezuvuro/data/static/WorkerData.h"

namespace zezuvuro {

namespace {

std::string iconOfItem(std::string_view item)
{
    Ref<ItemData> data = ItemData::getItemData(item);
    return data ? data->icon : "";
}

/// "" for a record that does not exist.
template <class T> std::string nameOf(const Ref<T>& data)
{
    return data ? data->translatedName() : "";
}

std::string nameWithoutAmount(std::string_view type, std::string_view item, bool isPlural)
{
    if (type == "currency")
        return Localization::translate(item == "coins" ? "COINS" : item == "zizazuvi" ? "ZIZAZUVI" : "GUANO");
    if (type == "guano")
        return Localization::translate("GUANO");
    if (type == "experience")
        return Localization::translate("xp");
    if (type == "mysterySeed")
        return Localization::translate(isPlural ? "mystery_seed_PLURAL" : "mystery_seed");
    if (type == "potUpgrade")
        return Localization::translate(item);
    if (type == "trophy")
        return Localization::parse("REWARD_TROPHY", {{"rank", item}});
    if (type == "vehicle")
        return nameOf(findDefinition<VehicleData>(item));
    if (type == "slacker" || type == "worker" || type == "initialWorker" || type == "raccoonContraption")
        return nameOf(WorkerData::getWorkerById(item));
    if (type == "decoration")
        return nameOf(DecorationData::getData(item));
    if (type == "gizmo")
        return nameOf(GizmoData::getGizmoById(item));
    if (type == "card")
        return Localization::parse(
            isPlural ? "CARD_NAME_PLURAL" : "CARD_NAME", {{"name", nameOf(GizmoData::getGizmoById(item))}});
    if (type == "mysteryBox")
        if (Ref<MysteryBoxPoolData> box = MysteryBoxPoolData::getPoolDataById(item))
            return box->title();
    if (type == "gachaChest")
        return nameOf(GachaChestData::getGachaChestData(item));
    Ref<ItemData> data = ItemData::getItemData(item);
    return data ? data->getTranslatedName(isPlural) : "";
}

} // namespace

bool AwardableData::exists(std::string_view type, std::string_view item)
{
    if (type == "stash")
        return ItemData::hasProductData(item);
    if (type == "storage")
        return ItemData::hasMaterialData(item);
    if (type == "slacker")
        return !!WorkerData::getWorkerById(item);
    if (type == "gizmo" || type == "card")
        return !!GizmoData::getGizmoById(item);
    if (type == "decoration")
        return !!DecorationData::getData(item);
    if (type == "vehicle")
        return !!findDefinition<VehicleData>(item);
    if (type == "mysteryBox")
        return MysteryBoxPoolData::hasPoolDataById(item);
    if (type == "gachaChest")
        return !!GachaChestData::getGachaChestData(item);
    return !type.empty();
}

std::string AwardableData::getIconForReward(std::string_view type, std::string_view item)
{
    if (type == "currency" || type == "guano" || type == "mysterySeed")
        return InputResourceData::getIconForInputResource(type, item);
    if (type == "experience")
        return "xpLeaf";
    if (type == "vehicle") {
        Ref<VehicleData> vehicle = findDefinition<VehicleData>(item);
        return vehicle ? vehicle->assetName + "Icon" : "LamboIcon";
    }
    for (std::string_view ownPicture : {"slacker", "decoration", "gizmo", "card", "mysteryBox", "gachaChest"})
        if (type == ownPicture)
            return std::string(item);
    if (type == "potUpgrade")
        return "GoldenPotIcon";
    if (type == "raccoonContraption") {
        Ref<WorkerData> raccoon = WorkerData::getWorkerById(item);
        return raccoon ? raccoon->artData : "";
    }
    return iconOfItem(item);
}

std::string AwardableData::getNameForAward(std::string_view type, std::string_view item, int quantity)
{
    std::string name = nameWithoutAmount(type, item, quantity != 1);
    return quantity == 1 || name.empty() ? name : concat({NumberUtils::formatNumber(quantity), " ", name});
}

std::string AwardableData::getNounForAward(std::string_view type, std::string_view item, int quantity)
{
    return quantity == 1 && item == "coins" ? Localization::translate("COIN")
                                            : nameWithoutAmount(type, item, quantity != 1);
}

std::uint32_t AwardableData::getTextColorForReward(std::string_view type, std::string_view item)
{
    if (item == "coins")
        return 0xFFD258;
    if (item == "zizazuvi")
        return 0xA2E059;
    if (type == "guano" || item == "guano")
        return 0xC6AE95;
    if (type == "experience" || type == "currency")
        return 0xA4FF43;
    return 0xFFFFFF;
}

} // namespace zezuvuro
