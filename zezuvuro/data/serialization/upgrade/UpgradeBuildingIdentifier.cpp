#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/dispensary/WorkshopInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/static/servingLevel.h"

#include <algorithm>
#include <iterator>

namespace zezuvuro {

namespace {

/// A building without production.
struct Building {
    std::string_view subType;
    int (*level)(const PlayerInfo& player);
    void (*upgrade)(PlayerInfo& player);
    /// True if a level under construction counts as the present one.
    bool countsAhead = true;
    /// True for the stores that share the storage building.
    bool isInStorageBuilding = false;
};

constexpr Building buildings[] = {
    {"dispensary", [](const PlayerInfo& player) { return player.dispensary()->upgradeLevel(); },
        [](PlayerInfo& player) { player.dispensary()->upgrade(); }, false},
    {"stash", [](const PlayerInfo& player) { return player.stashLevel(); },
        [](PlayerInfo& player) { player.setStashLevel(player.stashLevel() + 1); }},
    {"storage", [](const PlayerInfo& player) { return player.storageLevel(); },
        [](PlayerInfo& player) { player.setStorageLevel(player.storageLevel() + 1); }, true, true},
    {"decorationStorage", [](const PlayerInfo& player) { return player.decorationStorageLevel(); },
        [](PlayerInfo& player) { player.setDecorationStorageLevel(player.decorationStorageLevel() + 1); }, true, true},
    {"workerStorage", [](const PlayerInfo& player) { return player.workerStorageLevel(); },
        [](PlayerInfo& player) { player.setWorkerStorageLevel(player.workerStorageLevel() + 1); }, true, true},
    {"vehicle", [](const PlayerInfo& player) { return player.vehicles()->vehicleLevel(); },
        [](PlayerInfo& player) { player.vehicles()->upgradeVehicle(); }, false},
    {"busStop", [](const PlayerInfo& player) { return player.busStopLevel(); },
        [](PlayerInfo& player) { player.upgradeBusStop(); }},
};

const Building* findBuilding(std::string_view subType)
{
    auto found = std::ranges::find(buildings, subType, &Building::subType);
    return found == std::end(buildings) ? nullptr : found;
}

/// Null for other buildings, and for the raccoon, which the player cannot upgrade.
Ref<ContraptionInfo> findContraption(std::string_view subType)
{
    return subType == "raccoon" ? nullptr : CoreEngine::playerInfo()->getContraption(subType);
}

} // namespace

UpgradeBuildingIdentifier::UpgradeBuildingIdentifier(std::string_view subType) : LevelUpgradeIdentifier(subType)
{
    Ref<PlayerInfo> player = CoreEngine::playerInfo();
    auto levelAhead = [&] { return player->upgradeInfo()->isCurrentlyUpgrading(*this) ? 1 : 0; };
    if (const Building* building = findBuilding(_subType)) {
        const int level = building->level(*player) + (building->countsAhead ? levelAhead() : 0);
        _currentLevelData = servingLevel(_subType, level);
        _nextLevelData = UpgradeData::getData(_subType, level + 1);
    } else if (Ref<ContraptionInfo> contraption = findContraption(_subType)) {
        const int level = contraption->level() + levelAhead();
        _currentLevelData = contraption->data()->getServingLevel(level);
        _nextLevelData = contraption->data()->getUpgradeDataForLevel(level + 1);
    }
}

std::vector<std::string_view> UpgradeBuildingIdentifier::subTypes()
{
    std::vector<std::string_view> all;
    for (const Building& building : buildings)
        all.push_back(building.subType);
    return all;
}

bool UpgradeBuildingIdentifier::isInStorageBuilding(std::string_view subType)
{
    const Building* building = findBuilding(subType);
    return building && building->isInStorageBuilding;
}

std::optional<int> UpgradeBuildingIdentifier::levelOn(const PlayerInfo& farm, std::string_view subType)
{
    if (const Building* building = findBuilding(subType))
        return building->level(farm);
    if (subType == "workshop")
        return farm.workshop()->upgradeLevel();
    const Ref<ContraptionInfo> contraption = farm.getContraption(subType);
    return contraption ? std::optional(contraption->level()) : std::nullopt;
}

std::string UpgradeBuildingIdentifier::untranslatedName() const
{
    return _nextLevelData->untranslatedName();
}

bool UpgradeBuildingIdentifier::matches(const IUpgradeIdentifier& other) const
{
    return dynamic_cast<const UpgradeBuildingIdentifier*>(&other) && matchesSubType(other);
}

bool UpgradeBuildingIdentifier::canUpgrade(bool resourceCheck) const
{
    return _nextLevelData && _nextLevelData->canUpgrade(*CoreEngine::playerInfo(), resourceCheck);
}

bool UpgradeBuildingIdentifier::shouldShowUpgradeIcon() const
{
    return canUpgrade();
}

void UpgradeBuildingIdentifier::doUpgrade()
{
    if (const Building* building = findBuilding(_subType))
        building->upgrade(*CoreEngine::playerInfo());
    else if (Ref<ContraptionInfo> contraption = findContraption(_subType))
        contraption->upgrade();
}

Ref<WorkerData> UpgradeBuildingIdentifier::getInitialWorker() const
{
    Ref<ContraptionInfo> contraption = findContraption(_subType);
    return contraption && contraption->level() == 1 ? WorkerData::getWorkerById(contraption->initialWorkerId())
                                                    : nullptr;
}

} // namespace zezuvuro
