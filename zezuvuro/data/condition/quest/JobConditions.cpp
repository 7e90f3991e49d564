// Conditions that count orders, workers' jobs and rented vehicles.

#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/condition/quest/conditionNames.h"
#include "zezuvuro/data/condition/quest/RuleCondition.h"
#include "zezuvuro/data/serialization/jobs/JobInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/static/CharacterData.h"
#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/data/static/VehicleData.h"
#include "zezuvuro/data/static/WorkerData.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

namespace {

using Params = ConditionRule::Params;

// JobCondition. Rewards are compared as the current vehicle pays them. "bud_types" is a list of {type, count,
// comparison}.

constexpr ConditionParams::Choice comparisons[] = {{">", "_GREATER_THAN"}, {">=", "_GREATER_THAN_EQUAL"},
    {"<", "_LESS_THAN"}, {"<=", "_LESS_THAN_EQUAL"}, {"==", "_EQUAL"}, {"=", "_EQUAL"}};

bool isRewardInRange(double reward, const Value& threshold, const Value& comparison)
{
    const bool isTested = toNumber(threshold) > 0 && !comparison.isAbsent();
    return !isTested || EventCountCondition::compare(reward, toNumber(threshold), toText(comparison));
}

/// The type "any" tests the sum of all requirements.
bool hasRequirement(const JobInfo& job, const Value& test)
{
    const std::string type = toText(test["type"]);
    const auto isInRange = [&](int quantity) {
        return EventCountCondition::compare(quantity, toNumber(test["count"]), toText(test["comparison"]));
    };
    int sum = 0;
    for (const JobInfo::Requirement& requirement : job.requirements) {
        if (requirement.item == type && isInRange(requirement.quantity))
            return true;
        sum += requirement.quantity;
    }
    return type == "any" && isInRange(sum);
}

bool isListOfRequirements(const Value& tests)
{
    constexpr ConditionParameter expected[] = {
        {.key = "type", .words = "any", .accepts = names<ItemData>}, {.key = "comparison", .choices = comparisons}};
    for (const Value& test : tests.items())
        if (!ConditionParams(test).findMistake(expected).empty())
            return false;
    return true;
}

int jobStarted(Params params, const Value& data)
{
    const Ref<JobInfo> job = data["jobInfo"].as<JobInfo>();
    const Ref<VehicleData> vehicle = CoreEngine::playerInfo()->vehicles()->currentVehicle();
    bool matches = (params["character"].isAbsent() || params.accepts("character", job->character))
        && isRewardInRange(job->expRewardWith(*vehicle), params["xpAmount"], params["xpComparison"])
        && isRewardInRange(job->coinsRewardWith(*vehicle), params["coinAmount"], params["coinComparison"]);
    for (const Value& test : params["bud_types"].items())
        matches &= hasRequirement(*job, test);
    return matches;
}

std::string jobText(Params params)
{
    Value lines = Value::record();
    const auto addLine = [&](ConditionParams test, std::string_view comparisonKey, std::string_view countKey,
                             std::string_view typeId) {
        const std::string suffix = test.choose(comparisonKey, comparisons);
        if (suffix.empty())
            return;
        lines.set(concat({"req", lines.size() + 1}),
            params.parse("QUEST_CONDITION_JOB_ACTION_COMPARISON" + suffix,
                {{"count", NumberUtils::formatNumber(toNumber(test[countKey]))},
                    {"type", Localization::translate(typeId)}}));
    };
    addLine(params, "xpComparison", "xpAmount", "XP_SHORT");
    addLine(params, "coinComparison", "coinAmount", "coins");
    for (const Value& test : params["bud_types"].items())
        addLine(ConditionParams(test), "comparison", "count", toText(test["type"]));
    return Localization::parse(concat({"QUEST_CONDITION_JOB_ACTION_", lines.size(), "_REQUIREMENT"}), lines);
}

int jobUnlockLevel(Params params, int plantLevel)
{
    return params["bud_types"].isAbsent() || params.text("plantId").empty() ? 0 : plantLevel;
}

// WorkerJobCondition. "bus_stop" stands for all who only come by bus.

void replaceDezoById(Value& params)
{
    if (params["worker"] == "dezo")
        params.set("worker", toInt(WorkerData::dezoId));
}

int workerJobCompleted(Params params, const Value& data)
{
    return params.accepts("worker", data["worker"]) || (params.is("worker", "bus_stop") && truthy(data["busStop"]));
}

std::string workerJobText(Params params)
{
    if (params.isAny("worker"))
        return params.parseCounted("QUEST_CONDITION_WORKER_JOB_ACTION_DEFAULT_ANY");
    return params.parseCounted(
        "QUEST_CONDITION_WORKER_JOB_ACTION_DEFAULT", {{"character", nameOfWorker(params.text("worker"))}});
}

// TrashJobCondition

int jobTrashed(Params params, const Value& job)
{
    return params.accepts("character", job.as<JobInfo>()->character);
}

std::string trashJobText(Params params)
{
    if (params.isAny("character"))
        return params.parseCounted("QUEST_CONDITION_TRASH_JOB_ACTION_DEFAULT_ANY");
    return params.parseCounted("QUEST_CONDITION_TRASH_JOB_ACTION_DEFAULT",
        {{"character", Localization::translate("CHAR_" + params.text("character"))}});
}

// VehicleRentalCondition

int vehicleRented(Params params, const Value& data)
{
    return toInt(data["id"]) != VehicleInfo::vanId && params.accepts("vehicleId", data["id"]);
}

std::string rentalIcon(Params params)
{
    const Ref<VehicleData> vehicle = VehicleData::getVehicleById(toInt(params["vehicleId"]));
    return vehicle ? vehicle->assetName + "Icon" : "";
}

std::string rentalText(Params params)
{
    const Ref<VehicleData> vehicle = VehicleData::getVehicleById(toInt(params["vehicleId"]));
    return params.parse(
        params.count() > 1 ? "QUEST_CONDITION_VEHICLE_ACTION_PLURAL" : "QUEST_CONDITION_VEHICLE_ACTION_DEFAULT",
        {{"vehicle", vehicle ? vehicle->translatedName() : Localization::translate("VEHICLE")}});
}

constexpr ConditionRule jobRules[] = {
    {.className = "JobCondition",
        .parameters = {{{.key = "character", .words = "any", .accepts = names<CharacterData>, .isOptional = true},
            {.key = "xpAmount", .accepts = isAmount, .isOptional = true},
            {.key = "xpComparison", .choices = comparisons, .isOptional = true},
            {.key = "coinAmount", .accepts = isAmount, .isOptional = true},
            {.key = "coinComparison", .choices = comparisons, .isOptional = true},
            {.key = "bud_types", .accepts = isListOfRequirements, .isOptional = true},
            {.key = "plantId", .accepts = names<PlantData>, .isOptional = true}}},
        .events = {Events::JOB_STARTED},
        .amountIn = jobStarted,
        .icon = "van4Icon",
        .actionText = jobText,
        .unlockLevel = jobUnlockLevel},
    {.className = "WorkerJobCondition",
        .parameters = {{{.key = "worker", .words = "any,bus_stop,dezo", .accepts = names<WorkerData>}}},
        .events = {Events::JOB_QUEST_COMPLETE},
        .amountIn = workerJobCompleted,
        .icon = "HitchSignIcon",
        .actionText = workerJobText,
        .prepare = replaceDezoById},
    {.className = "TrashJobCondition",
        .parameters = {{{.key = "character", .words = "any", .accepts = names<CharacterData>}}},
        .events = {Events::JOB_TRASHED},
        .amountIn = jobTrashed,
        .icon = "TrashIcon",
        .actionText = trashJobText},
    {.className = "VehicleRentalCondition",
        .parameters = {{{.key = "vehicleId", .words = "any", .accepts = names<VehicleData>}}},
        .events = {Events::VEHICLE_CHANGED},
        .amountIn = vehicleRented,
        .icon = "GarageIcon",
        .iconFor = rentalIcon,
        .actionText = rentalText},
};

} // namespace

void addJobConditions(ClassPackage& package)
{
    addRuleConditions<jobRules>(package);
}

} // namespace zezuvuro
