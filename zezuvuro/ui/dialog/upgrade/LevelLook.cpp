#include "zezuvuro/ui/dialog/upgrade/LevelLook.h"

#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/static/ObstacleData.h"
#include "zezuvuro/data/static/servingLevel.h"

namespace zezuvuro {

namespace {

struct Store {
    std::string_view subType;
    std::string_view bonusTypeId;
    std::string_view badge;
};

constexpr Store stores[] = {
    {"storage", "UPGRADE_BONUS_TYPE_STORAGE", "mark_plank"},
    {"workerStorage", "UPGRADE_BONUS_TYPE_WORKER_STORAGE", "mark_friends"},
    {"decorationStorage", "UPGRADE_BONUS_TYPE_DECORATION_STORAGE", "mark_gnome"},
    {"stash", "UPGRADE_BONUS_TYPE_STASH", ""},
};

void describe(LevelLook& look, const UpgradeData& level)
{
    const std::string& type = level.type;
    const auto showBonus = [&](std::string_view typeId, std::string bonus) {
        look.bonusType = Localization::translate(typeId);
        look.bonus = std::move(bonus);
    };
    const bool isProduction = ContraptionData::getContraptionDataById(type) != nullptr;

    if (const Store* store = std::ranges::find(stores, type, &Store::subType); store != std::end(stores)) {
        showBonus(store->bonusTypeId, numberToText(level.capacity));
        look.badge = store->badge;
    } else if (type == "growLight" || type == "waterPump") {
        showBonus("UPGRADE_BONUS_TYPE_EQUIPMENT",
            Localization::parse("UPGRADE_EQUIPMENT_BUD_BONUS", {{"amount", level.level}}));
    } else if (level.generator) {
        showBonus("UPGRADE_BONUS_TYPE_GENERATOR", numberToText(level.generator->plotEnd));
    } else if (type == "vehicle") {
        showBonus("UPGRADE_BONUS_TYPE_VEHICLE", numberToText(level.jobSlot));
        look.star = level.jobSlot;
        look.icon = "jobBoardIcon";
    } else if (level.level == 0 && type != "mill" && (isProduction || type == "dispensary")) {
        // The mill, the first one that everybody builds, has a text of its own.
        look.description = Localization::translate("UPGRADE_BUILDING_MATERIALS");
    } else if (type == "dispensary") {
        showBonus("UPGRADE_BONUS_TYPE_DISPENSARY",
            NumberUtils::formatNumber(level.sellMultiplier, NumberUtils::decimalSeparator(), 2) + "*");
    } else if (isProduction) {
        look.description =
            Localization::translate(concat({"UPGRADE_DESCRIPTION_", toUpperCase(type), "_LVL", level.level}));
    } else if (const auto* obstacle = dynamic_cast<const ObstacleData*>(&level)) {
        look.description = obstacle->removalDescription();
        look.star = {};
    } else if (type == "busStop" || type == "plot") {
        look.description = Localization::translate(
            concat({"UPGRADE_DESCRIPTION_", toUpperCase(type), "_LVL", type == "plot" ? 1 : level.level}));
        look.star = {};
        if (level.level == 0)
            look.icon = "buildingSiteIcon";
    }
}

} // namespace

LevelLook LevelLook::of(const IUpgradeIdentifier& identifier, Which which)
{
    const Ref<UpgradeData> level = which == next ? identifier.nextLevelData() : identifier.currentLevelData();
    if (!level || (which == current && level == identifier.nextLevelData()))
        return {};
    LevelLook look{.exists = true, .star = level->level, .icon = level->icon};
    if (UpgradeBuildingIdentifier::isInStorageBuilding(
            identifier.subType())) { // One barn, as high as its highest store.
        const int barn = std::max(CoreEngine::playerInfo()->getStorageLevelToDisplay(), level->level);
        look.icon = servingLevel("storage", barn)->icon;
    }
    describe(look, *level);
    return look;
}

std::string upgradeName(const IUpgradeIdentifier& identifier)
{
    if (identifier.subType() == "vehicle")
        return Localization::translate("JOB_BOARD");
    const Ref<UpgradeData> level = identifier.currentLevelData();
    return level ? level->translatedName() : "";
}

bool isBuiltAnew(const IUpgradeIdentifier& identifier)
{
    return identifier.currentLevelData()->level == 0 || identifier.subType() == "plot";
}

std::string_view laterTextId(const IUpgradeIdentifier& identifier)
{
    return isBuiltAnew(identifier) ? "UPGRADE_LEVEL_LOCKED" : "UPGRADE_LATER";
}

} // namespace zezuvuro
