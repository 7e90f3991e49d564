// Conditions that count the work of production buildings, gizmos and workers.

#include "corvex/utils/Localization.h"
#include "zezuvuro/data/condition/quest/conditionNames.h"
#include "zezuvuro/data/condition/quest/RuleCondition.h"
#include "zezuvuro/data/static/ContraptionData.h"
#include "zezuvuro/data/static/GizmoData.h"
#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/data/static/WorkerData.h"
#include "zezuvuro/event/ContraptionEventData.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

namespace {

using Params = ConditionRule::Params;

// RunContraptionCondition. "any" excludes the raccoon.

int contraptionStarted(Params params, const Value& data)
{
    const std::string started = data.as<ContraptionEventData>()->contraptionId;
    return params.is("contraption", started) || (params.isAny("contraption") && started != "raccoon");
}

std::string runContraptionIcon(Params params)
{
    return params.choose("contraption", {{"raccoon", "WorkerRaccoon"}, {"any", "millLvl1Icon"}},
        iconOfBuilding(params.text("contraption")));
}

std::string runContraptionText(Params params)
{
    const std::string variant = params.choose("contraption", {{"raccoon", "_RACCOON"}, {"any", "_ANY"}});
    return params.parse("QUEST_CONDITION_RUN_CONTRAPTION_ACTION" + variant,
        {{"contraption", Localization::translate(params.text("contraption"))}});
}

// RunGizmoCondition

int gizmoStarted(Params params, const Value& gizmoId)
{
    return params.accepts("gizmo", gizmoId);
}

std::string runGizmoText(Params params)
{
    if (params.isAny("gizmo"))
        return params.parse("QUEST_CONDITION_RUN_GIZMO_ACTION_ANY");
    return params.parse("QUEST_CONDITION_RUN_GIZMO_ACTION", {{"gizmo", nameOfGizmo(params.text("gizmo"))}});
}

// InputResourceCondition and ResupplyCondition

bool isProducer(const Value& id)
{
    return names<ContraptionData>(id) || names<GizmoData>(id) || names<WorkerData>(id);
}

bool acceptsAnyTarget(Params params)
{
    return params.text("targetId").empty() || params.isAny("targetId");
}

bool acceptsTarget(Params params, const Value& data, std::string_view anySource)
{
    return (params.is("source", anySource) || params.is("source", toText(data["source"])))
        && (acceptsAnyTarget(params) || params.accepts("targetId", data["targetId"]));
}

int resourceFed(Params params, const Value& data)
{
    const Value resource = data["resourceData"];
    return acceptsTarget(params, data, "inputAny") && params.acceptsItem(resource["item"]) ? toInt(resource["quantity"])
                                                                                           : 0;
}

int resupplied(Params params, const Value& data)
{
    bool hasItem = params.isAny("itemId"); // Also for a resupply that needs no items.
    for (const Value& itemId : data["resourceData"].items())
        hasItem |= params.acceptsItem(itemId);
    return hasItem && acceptsTarget(params, data, "resupplyAny");
}

std::string iconOfResource(Params params)
{
    return params.choose("itemId",
        {{"coins", "CoinsPack1"}, {"zizazuvi", "PremiumbucksPack1"}, {"any_bud", "StashIcon"}},
        iconOfItem(params.text("itemId")));
}

std::string inputIcon(Params params)
{
    const std::string icon = iconOfResource(params);
    return icon.empty() ? params.choose("source", {{"inputGizmo", "GizmoIcon"}, {"inputWorker", "SlackerIcon"}}) : icon;
}

std::string resupplyIcon(Params params)
{
    return params.is("itemId", "any_material") ? "StorageButton" : iconOfResource(params);
}

/// `prefix` goes before the text ids of the words for "any".
std::string describeResource(Params params, std::string_view prefix, bool isPlural)
{
    const std::string anyWord =
        params.choose("itemId", {{"any", "ANY_ITEM"}, {"any_material", "ANY_MATERIAL"}, {"any_bud", "ANY_BUD"}});
    if (!anyWord.empty())
        return Localization::translate(concat({prefix, anyWord}));
    return nameOfItem(
        params.choose("itemId", {{"coins", "COINS"}, {"zizazuvi", "BUCKS"}}, params.text("itemId")), isPlural);
}

std::string describeTarget(Params params)
{
    const std::string source = params.text("source"), target = params.text("targetId");
    const std::string_view any = acceptsAnyTarget(params) ? "_ANY" : "";
    if (source.ends_with("Contraption"))
        return params.parse(concat({"QUEST_CONDITION_INSERT_ACTION_INPUT_CONTRAPTION", any}),
            {{"contraptionName", Localization::translate(target)}});
    if (source.ends_with("Gizmo"))
        return params.parse(
            concat({"QUEST_CONDITION_INSERT_ACTION_INPUT_GIZMO", any}), {{"gizmoName", nameOfGizmo(target)}});
    if (source.ends_with("Worker"))
        return params.parse(
            concat({"QUEST_CONDITION_INSERT_ACTION_INPUT_SLACKER", any}), {{"slackerName", nameOfWorker(target)}});
    return Localization::translate("QUEST_CONDITION_INSERT_ACTION_INPUT_ANY");
}

std::string inputText(Params params)
{
    return params.parse("QUEST_CONDITION_INPUT_RESOURCE_ACTION_DEFAULT",
        {{"resourceType", describeResource(params, "OF_", params.count() != 1)},
            {"actionType", describeTarget(params)}});
}

std::string resupplyText(Params params)
{
    return params.parse("QUEST_CONDITION_RESUPPLY_ACTION_DEFAULT",
        {{"resourceType", describeResource(params, "", true)}, {"actionType", describeTarget(params)}});
}

// AssignWorkerCondition

int workerAssigned(Params params, const Value& data)
{
    const Value assignment = data["assignment"];
    return (params.accepts("worker", data["worker"]) || (params.is("worker", "bus_stop") && truthy(data["busStop"])))
        && (params.accepts("assignment", assignment)
            || (params.is("assignment", "any_contraption") && ContraptionData::isBuilding(toText(assignment))));
}

std::string assignIcon(Params params)
{
    return params.choose(
        "assignment", {{"boot", "ButtonBoot"}, {"slacker", "SlackerIcon"}}, iconOfBuilding(params.text("assignment")));
}

std::string assignText(Params params)
{
    const std::string assignment = params.text("assignment");
    const std::string place =
        params.choose("assignment", {{"slacker", "SLACKER"}, {"boot", "BOOT"}, {"any_contraption", "CONTRAPTION"}},
            ContraptionData::isBuilding(assignment) ? "CONTRAPTION" : "");
    if (place.empty())
        return params.isAny("assignment") ? params.parse("QUEST_CONDITION_ASSIGN_ACTION_ANY") : "";
    return params.parse(concat({"QUEST_CONDITION_ASSIGN_ACTION_", place, params.isAny("worker") ? "_ANY_WORKER" : "",
                            assignment == "any_contraption" ? "_ANY_CONTRAPTION" : ""}),
        {{"worker", nameOfWorker(params.text("worker"))},
            {"contraption", params.parse("THE_CONTRAPTION", {{"contraption", Localization::translate(assignment)}})}});
}

Ref<TooltipDataSource> assignTooltip(Params params)
{
    const std::string variant = params.choose("assignment", {{"boot", "_BOOT"}});
    return make<TooltipDataSourceLocalizationIds>(
        "TOOLTIP_ASSIGN_WORKER" + variant, "TOOLTIP_TITLE_ASSIGN_WORKER" + variant);
}

constexpr ConditionRule productionRules[] = {
    {.className = "RunContraptionCondition",
        .parameters = {{{.key = "contraption", .words = "any", .accepts = names<ContraptionData>}}},
        .events = {Events::CONTRAPTION_STARTED},
        .amountIn = contraptionStarted,
        .iconFor = runContraptionIcon,
        .actionText = runContraptionText},
    {.className = "RunGizmoCondition",
        .parameters = {{{.key = "gizmo", .words = "any", .accepts = names<GizmoData>}}},
        .events = {Events::GIZMO_STARTED},
        .amountIn = gizmoStarted,
        .icon = "GizmoIcon",
        .actionText = runGizmoText},
    {.className = "InputResourceCondition",
        .parameters =
            {{{.key = "itemId", .words = "any,any_bud,any_material,coins,zizazuvi,guano", .accepts = names<ItemData>},
                {.key = "source", .words = "inputAny,inputContraption,inputGizmo,inputWorker"},
                {.key = "targetId", .words = "any", .accepts = isProducer, .isOptional = true}}},
        .events = {Events::INPUT_RESOURCE},
        .amountIn = resourceFed,
        .iconFor = inputIcon,
        .actionText = inputText},
    {.className = "ResupplyCondition",
        .parameters =
            {{{.key = "itemId", .words = "any,any_bud,any_material,coins,zizazuvi,guano", .accepts = names<ItemData>},
                {.key = "source", .words = "resupplyAny,resupplyContraption,resupplyGizmo,resupplyWorker"},
                {.key = "targetId", .words = "any", .accepts = isProducer, .isOptional = true}}},
        .events = {Events::RESUPPLY},
        .amountIn = resupplied,
        .icon = "ResupplyButton",
        .iconFor = resupplyIcon,
        .actionText = resupplyText},
    {.className = "AssignWorkerCondition",
        .parameters = {{{.key = "worker", .words = "any,bus_stop", .accepts = names<WorkerData>},
            {.key = "assignment", .words = "any,any_contraption,slacker,boot", .accepts = names<ContraptionData>}}},
        .events = {Events::WORKER_ASSIGNED},
        .amountIn = workerAssigned,
        .iconFor = assignIcon,
        .actionText = assignText,
        .tooltip = assignTooltip},
};

} // namespace

void addProductionConditions(ClassPackage& package)
{
    addRuleConditions<productionRules>(package);
}

} // namespace zezuvuro
