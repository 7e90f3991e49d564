// Conditions that count planting, tending and harvesting.

#include "corvex/utils/Localization.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/condition/quest/conditionNames.h"
#include "zezuvuro/data/condition/quest/RuleCondition.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

namespace {

using Params = ConditionRule::Params;

/// In "plantId", "mysterySeed" stands for the plant "mystery_seed".
std::string plantKey(Params params)
{
    return params.is("plantId", "mysterySeed") ? std::string(PlotInfo::PLANT_TYPE_MYSTERY_SEED)
                                               : params.text("plantId");
}

std::string plantName(Params params)
{
    return Localization::translate(plantKey(params));
}

// PlantSeedCondition

int seedPlanted(Params params, const Value& data)
{
    return params.isAny("plantId") || plantKey(params) == toText(data["type"]);
}

std::string plantSeedIcon(Params params)
{
    return iconOfPlant(plantKey(params));
}

std::string plantSeedText(Params params)
{
    if (params.isAny("plantId"))
        return params.parse("QUEST_CONDITION_PLANT_SEED_ACTION_DEFAULT_ANY");
    if (plantKey(params) == PlotInfo::PLANT_TYPE_MYSTERY_SEED)
        return params.parseCounted("QUEST_CONDITION_PLANT_SEED_ACTION_MYSTERY");
    return params.parseCounted("QUEST_CONDITION_PLANT_SEED_ACTION_DEFAULT", {{"type", plantName(params)}});
}

// HarvestCondition. "mysterySeed" accepts every plant that a mystery seed can become.

int budHarvested(Params params, const Value& data)
{
    const Ref<PlantData> plant = data["plantData"].as<PlantData>();
    return params.isAny("plantId") || params.is("plantId", plant->key())
        || (plant->isMysterySeed && params.is("plantId", "mysterySeed"));
}

std::string harvestIcon(Params params)
{
    return params.isAny("plantId") ? "HarvestTool" : iconOfPlant(params.text("plantId"));
}

std::string harvestText(Params params)
{
    if (params.isAny("plantId"))
        return params.parse("QUEST_CONDITION_HARVEST_ACTION_DEFAULT_ANY");
    return params.parseCounted(
        "QUEST_CONDITION_HARVEST_ACTION_DEFAULT", {{"type", nameOfItem(plantKey(params), params.count() != 1)}});
}

// ToolCondition. "toolType" is the event to count. Guano counts the bags that were used.

void listenToToolType(Value& params)
{
    params.set("eventId", toText(params["toolType"]));
}

int toolUsed(Params params, const Value& data)
{
    return params.accepts("plantId", data["type"]) ? intOr(data, "amount", 1) : 0;
}

constexpr ConditionParams::Choice toolIcons[] = {{Events::PLANT_WATERED, "WaterTool"},
    {Events::PLANT_HELP_OFFERED, "mark_help"}, {Events::PLANT_GUANOED, "GuanoTool"},
    {Events::SPIDER_MITE_SQUASHED, "SpiderMiteTool"}};

std::string toolIcon(Params params)
{
    return params.choose("toolType", toolIcons);
}

std::string toolText(Params params)
{
    if (params.is("toolType", Events::PLANT_HELP_OFFERED))
        return params.parseCounted("QUEST_CONDITION_TOOL_ACTION_HELP");
    const std::string tool = params.choose(
        "toolType", {{Events::PLANT_GUANOED, "GUANO"}, {Events::SPIDER_MITE_SQUASHED, "SPIDER_MITE"}}, "WATER");
    return params.parseCounted(
        concat({"QUEST_CONDITION_TOOL_ACTION_DEFAULT_", tool, params.isAny("plantId") ? "_ANY" : ""}),
        {{"plant", plantName(params)}});
}

// HappinessCondition

int plantFullyTended(Params params, const Value& data)
{
    if (CoreEngine::isVisiting() || !data.isRecord() || !params.accepts("plantId", data["type"]))
        return 0;
    const Ref<PlotInfo> plot = data["plotInfo"].as<PlotInfo>();
    const Ref<PlantData> plant = plot ? PlantData::getPlantDataById(plot->plantId()) : nullptr;
    return plant && plot->currentYield() >= plant->getTendingTarget(plot->currentPlantMasteryLevel());
}

std::string happinessText(Params params)
{
    if (params.isAny("plantId"))
        return params.parseCounted("QUEST_CONDITION_HAPPINESS_ACTION_DEFAULT_ANY");
    return params.parseCounted("QUEST_CONDITION_HAPPINESS_ACTION_DEFAULT_ANY_TYPE", {{"type", plantName(params)}});
}

constexpr ConditionRule growRoomRules[] = {
    {.className = "PlantSeedCondition",
        .parameters = {{{.key = "plantId", .words = "any,mysterySeed", .accepts = names<PlantData>}}},
        .events = {Events::SEED_PLANTED},
        .amountIn = seedPlanted,
        .icon = "SeedPacket",
        .iconFor = plantSeedIcon,
        .actionText = plantSeedText},
    {.className = "HarvestCondition",
        .parameters = {{{.key = "plantId", .words = "any,mysterySeed", .accepts = names<PlantData>}}},
        .events = {Events::BUD_HARVESTED},
        .amountIn = budHarvested,
        .iconFor = harvestIcon,
        .actionText = harvestText},
    {.className = "ToolCondition",
        .parameters = {{{.key = "toolType", .choices = toolIcons},
            {.key = "plantId", .words = "any", .accepts = names<PlantData>}}},
        .amountIn = toolUsed,
        .iconFor = toolIcon,
        .actionText = toolText,
        .prepare = listenToToolType},
    {.className = "HappinessCondition",
        .parameters = {{{.key = "plantId", .words = "any", .accepts = names<PlantData>}}},
        .events = {Events::PLANT_WATERED, Events::PLANT_GUANOED, Events::PLANT_HELP_ACCEPTED},
        .amountIn = plantFullyTended,
        .icon = "HappinessMeterSmile",
        .actionText = happinessText},
    {.className = "RaccoonCondition",
        .events = {Events::RACCOON_SENT_OFF},
        .amountIn = ConditionRule::everyEvent,
        .icon = "Raccoon",
        .actionText = [](Params params) { return params.parseCounted("QUEST_CONDITION_RACCOON_ACTION"); }},
};

} // namespace

void addGrowRoomConditions(ClassPackage& package)
{
    addRuleConditions<growRoomRules>(package);
}

} // namespace zezuvuro
