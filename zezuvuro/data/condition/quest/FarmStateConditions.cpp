// Conditions on how far the farm has grown. They read the player's state and count no events.

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/condition/quest/conditionNames.h"
#include "zezuvuro/data/condition/quest/RuleCondition.h"
#include "zezuvuro/data/serialization/growOp/plotsOf.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/event/UpgradeCompleteEventData.h"

#include <algorithm>

namespace zezuvuro {

namespace {

using Params = ConditionRule::Params;

int countPlots(auto&& isCounted)
{
    int count = 0;
    for (const Ref<PlotInfo>& plot : plotsOf(*CoreEngine::playerInfo()))
        count += plot && isCounted(*plot);
    return count;
}

// EquipmentLevelCondition

int equipmentAtLevel(Params params)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const int level = toInt(params["level"]);
    if (params.is("equipmentId", "growLight"))
        return countPlots([&](const PlotInfo& plot) { return plot.growLightLevel() >= level; });
    if (params.is("equipmentId", "waterPump"))
        return countPlots([&](const PlotInfo& plot) { return plot.waterPumpLevel() >= level; });
    if (params.is("equipmentId", "generator"))
        return static_cast<int>(std::ranges::count_if(player->growOpFloors(),
            [&](const Ref<GrowOpFloorInfo>& floor) { return floor->generatorLevel() >= level; }));
    return UpgradeBuildingIdentifier::levelOn(*player, params.text("equipmentId")).value_or(-1) >= level;
}

bool hasEquipment(Params params)
{
    return equipmentAtLevel(params) >= std::max(1, params.count());
}

bool isUpgradeType(const Value& type)
{
    return !UpgradeData::getAllData(toText(type)).empty();
}

Ref<UpgradeData> wantedUpgrade(Params params)
{
    const std::string type = params.text("equipmentId");
    const int level = toInt(params["level"]);
    return type == "generator" ? UpgradeData::getData(type, level, 1) : UpgradeData::getData(type, level);
}

std::string equipmentIcon(Params params)
{
    const Ref<UpgradeData> upgrade = wantedUpgrade(params);
    return upgrade ? upgrade->icon : "";
}

std::string equipmentText(Params params)
{
    const Ref<UpgradeData> upgrade = wantedUpgrade(params);
    if (!upgrade)
        return "";
    if (upgrade->type == "vehicle") // See UpgradeData::translatedUnlockName().
        return params.parse("QUEST_CONDITION_JOB_BOARD_PLACES_ACTION", {{"places", upgrade->jobSlot}});
    return params.parseCounted(upgrade->level == 1 ? "QUEST_CONDITION_EQUIPMENT_LEVEL_ACTION_UNLOCK"
                                                   : "QUEST_CONDITION_EQUIPMENT_LEVEL_ACTION_DEFAULT",
        {{"equipment", upgrade->translatedName()}, {"level", upgrade->level}});
}

// PopulationCondition

int population(Params)
{
    return CoreEngine::playerInfo()->population();
}

bool isPopulationChange(Params, const Value& update)
{
    return update.as<PlayerInfoUpdateEventData>()->populationChanged && !CoreEngine::isVisiting();
}

std::string populationText(Params params)
{
    return params.parse("QUEST_CONDITION_POPULATION_ACTION_HAVE");
}

// PotCountCondition. "any" counts the planted pots, "none" the empty ones, "" all.

int matchingPots(Params params)
{
    const std::string wanted = params.text("plantId");
    return countPlots([&](const PlotInfo& plot) {
        return wanted.empty() || wanted == plot.plantId() || wanted == (plot.hasPlant() ? "any" : "none");
    });
}

bool isPotChange(Params params, const Value& data)
{
    if (const Ref<PlayerInfoUpdateEventData> update = data.as<PlayerInfoUpdateEventData>())
        return update->plotListChanged && !params.text("plantId").empty() && !CoreEngine::isVisiting();
    // A plot's purchase can end while no grow room is there to dispatch PLOT_PANEL_UNLOCKED.
    if (const Ref<UpgradeCompleteEventData> upgrade = data.as<UpgradeCompleteEventData>())
        return upgrade->subType == "plot";
    return !CoreEngine::isVisiting();
}

std::string potCountText(Params params)
{
    return params.parse("QUEST_CONDITION_POT_COUNT_ACTION_DEFAULT");
}

// UnlockLandCondition. "any" is all land beyond the starting one.

int isLandUnlocked(Params params)
{
    const std::vector<Ref<LandSegmentData>> locked =
        CoreEngine::playerInfo()->homeIsometricGridInfo()->lockedLandSegments();
    if (params.isAny("segment"))
        return locked.size() + 1 < allDefinitions<LandSegmentData>().size();
    return std::ranges::none_of(
        locked, [&](const Ref<LandSegmentData>& land) { return params.is("segment", land->name); });
}

bool isWantedLand(Params params, const Value& data)
{
    const Ref<PlayerInfoUpdateEventData> update = data.as<PlayerInfoUpdateEventData>();
    return update->landUnlocked && !CoreEngine::isVisiting()
        && params.accepts("segment", update->landUnlockedSegment->name);
}

bool isLandSegment(const Value& name)
{
    return std::ranges::any_of(
        allDefinitions<LandSegmentData>(), [&](const Ref<LandSegmentData>& land) { return name == land->name; });
}

std::string landText(Params params)
{
    if (params.isAny("segment"))
        return Localization::translate("QUEST_CONDITION_UNLOCK_LAND_ACTION_ANY");
    constexpr std::string_view prefix = "segment";
    const std::string name = params.text("segment");
    const std::string location = name.starts_with(prefix)
        ? Localization::translate("QUEST_CONDITION_UNLOCK_LAND_ACTION_SEGMENT_" + name.substr(prefix.size()))
        : name;
    return params.parse("QUEST_CONDITION_UNLOCK_LAND_ACTION", {{"location", location}});
}

int landUnlockLevel(Params params, int)
{
    for (const Ref<LandSegmentData>& land : allDefinitions<LandSegmentData>())
        if (params.is("segment", land->name))
            return land->unlockLevel;
    return 0;
}

// PlantMasteryCondition

int masteredPlants(Params params)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const auto isMastered = [&](std::string_view plantId) {
        return player->getMasteryLevelForPlant(plantId) >= toInt(params["level"]);
    };
    if (!params.isAny("plantId"))
        return isMastered(params.text("plantId"));
    return static_cast<int>(std::ranges::count_if(allDefinitions<PlantData>(), [&](const Ref<PlantData>& plant) {
        return plant->unlockLevel <= player->level() && isMastered(plant->key());
    }));
}

bool isMasteryChange(Params params, const Value& data)
{
    const Ref<PlayerInfoUpdateEventData> update = data.as<PlayerInfoUpdateEventData>();
    return !update->plantMasteryChanged.empty() && params.accepts("plantId", update->plantMasteryChanged);
}

std::string masteryIcon(Params params)
{
    return params.isAny("plantId") ? "HarvestTool" : iconOfPlant(params.text("plantId"));
}

std::string masteryText(Params params)
{
    return params.parse(params.isAny("plantId") ? "QUEST_CONDITION_PLANT_MASTERY_ACTION_DEFAULT_ANY"
                                                : "QUEST_CONDITION_PLANT_MASTERY_ACTION_DEFAULT",
        {{"level", params["level"]}, {"type", Localization::translate(params.text("plantId"))}});
}

bool isMasteryLevel(const Value& level)
{
    return isAmount(level) && std::ranges::any_of(allDefinitions<PlantData>(), [&](const Ref<PlantData>& plant) {
        return plant->getMaxMasteryLevel() >= level.number();
    });
}

constexpr ConditionRule farmStateRules[] = {
    {.className = "EquipmentLevelCondition",
        .parameters = {{{.key = "equipmentId", .accepts = isUpgradeType}, {.key = "level", .accepts = isAmount}}},
        .events = {Events::UPGRADE_COMPLETE},
        .liveCount = equipmentAtLevel,
        .isChangedBy = [](Params params, const Value&) { return hasEquipment(params); },
        .isSatisfied = hasEquipment,
        .iconFor = equipmentIcon,
        .actionText = equipmentText},
    {.className = "PopulationCondition",
        .events = {Events::PLAYER_INFO_UPDATED},
        .liveCount = population,
        .isChangedBy = isPopulationChange,
        .icon = "PopSignLgIcon",
        .actionText = populationText},
    {.className = "PotCountCondition",
        .parameters = {{{.key = "plantId", .words = ",any,none", .accepts = names<PlantData>}}},
        .events = {Events::PLOT_PANEL_UNLOCKED, Events::PLAYER_INFO_UPDATED, Events::UPGRADE_COMPLETE},
        .liveCount = matchingPots,
        .isChangedBy = isPotChange,
        .icon = "PotIcon",
        .actionText = potCountText},
    {.className = "UnlockLandCondition",
        .parameters = {{{.key = "segment", .words = "any", .accepts = isLandSegment}}},
        .events = {Events::PLAYER_INFO_UPDATED},
        .liveCount = isLandUnlocked,
        .isChangedBy = isWantedLand,
        .icon = "LandIcon",
        .actionText = landText,
        .unlockLevel = landUnlockLevel},
    {.className = "PlantMasteryCondition",
        .parameters = {{{.key = "plantId", .words = "any", .accepts = names<PlantData>},
            {.key = "level", .accepts = isMasteryLevel}}},
        .events = {Events::PLAYER_INFO_UPDATED},
        .liveCount = masteredPlants,
        .isChangedBy = isMasteryChange,
        .iconFor = masteryIcon,
        .actionText = masteryText},
};

} // namespace

void addFarmStateConditions(ClassPackage& package)
{
    addRuleConditions<farmStateRules>(package);
}

} // namespace zezuvuro
