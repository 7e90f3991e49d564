// Conditions that count what the player spends, earns and receives.

#include "corvex/utils/Localization.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/data/condition/quest/conditionNames.h"
#include "zezuvuro/data/condition/quest/RuleCondition.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/ContraptionData.h"
#include "zezuvuro/data/static/GizmoData.h"
#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/data/static/WorkerData.h"
#include "zezuvuro/data/tooltips/GameTooltips.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

namespace zezuvuro {

namespace {

using Params = ConditionRule::Params;

std::string nameOfCurrency(std::string_view currency)
{
    return Localization::translate(currency == "coins" ? "COINS" : currency == "zizazuvi" ? "BUCKS" : currency);
}

/// The change of "currencyType" in an update. If several currencies changed, only the first one counts.
int currencyChange(Params params, const PlayerInfoUpdateEventData& update)
{
    if (update.coinsChanged)
        return params.is("currencyType", "coins") ? update.coinsChangedAmount : 0;
    if (update.zizazuviChanged)
        return params.is("currencyType", "zizazuvi") ? update.zizazuviChangedAmount : 0;
    return update.guanoChanged && params.is("currencyType", "guano") ? update.guanoChangedAmount : 0;
}

// SpendCurrencyCondition. "amount" is only for the text.

int currencySpent(Params params, const Value& data)
{
    const Ref<PlayerInfoUpdateEventData> update = data.as<PlayerInfoUpdateEventData>();
    if (!update->coinsChanged && !update->zizazuviChanged)
        return 0;
    const int change = params.isAny("currencyType") ? update->coinsChangedAmount + update->zizazuviChangedAmount
                                                    : currencyChange(params, *update);
    return change < 0 && params.accepts("source", update->currencyChangeSource) ? -change : 0;
}

std::string spendIcon(Params params)
{
    return iconOfCurrency(params.isAny("currencyType") ? "coins" : params.text("currencyType"));
}

constexpr ConditionParams::Choice spendPurposes[] = {{"upgrade", "UPGRADE"}, {"dispensary", "DISPENSARY"},
    {"feed", "FEED"}, {"maintenance", "MAINTENANCE"}, {"plantSeed", "PLANT_SEED"},
    {"deruvaDazeRefresh", "ZEZIRI_LIST_REFRESH"}, {"vehicleRental", "VEHICLE_RENTAL"}, {"landUnlock", "LAND_UNLOCK"},
    {"limitedTimeSale", "LIMITED_TIME_SALE"}, {"storeScreen", "STORE_SCREEN"},
    {"mysterySeedPurchase", "MYSTERY_SEED_PURCHASE"}, {"instantUpgrade", "INSTANT_UPGRADE"},
    {"upgradeMaterialPurchase", "UPGRADE_MATERIAL_PURCHASE"}, {"upgradeSpeedup", "UPGRADE_SPEED_UP"},
    {"productionSpeedUp", "PRODUCTION_SPEED_UP"}, {"purchasePopulation", "PURCHASE_POPULATION"},
    {"feedInputBuyout", "FEED_INPUT_BUYOUT"}, {"instant complete job", "INSTANT_COMPLETE_JOB"},
    {"buy out worker job", "BUY_OUT_WORKER_JOB"}, {"unlockDispensarySlot", "UNLOCK_DISPENSARY_SLOT"},
    {"maintenanceMaterialPurchase", "MAINTENANCE_MATERIAL_PURCHASE"},
    {"removeDispensarySale", "REMOVE_DISPENSARY_SALE"}, {"speedUpJob", "SPEED_UP_JOB"},
    {"instantMaintenance", "INSTANT_MAINTENANCE"}, {"busStopSpeedUp", "BUS_STOP_SPEED_UP"},
    {"speedUpMaintenance", "SPEED_UP_MAINTENANCE"}, {"upgradeCurrencyBuyout", "UPGRADE_CURRENCY_BUYOUT"},
    {"buy out worker quest", "ANY"}, {"resetDispensaryAdCooldown", "ANY"}, {"speedBuy", "ANY"}};

std::string spendText(Params params)
{
    const std::string purpose = params.choose("source", spendPurposes, "ANY");
    const Value amount = params["amount"];
    return params.parse("QUEST_CONDITION_SPEND_CURRENCY_ACTION_" + purpose,
        {{"amount", NumberUtils::formatNumber(amount.isNothing() ? params.count() : toNumber(amount))},
            {"currency",
                nameOfCurrency(params.isAny("currencyType") ? "OF_ANY_CURRENCY" : params.text("currencyType"))}});
}

// EarnCurrencyCondition. Each whole "amount" in a gain counts 1.

int currencyEarned(Params params, const Value& data)
{
    const Ref<PlayerInfoUpdateEventData> update = data.as<PlayerInfoUpdateEventData>();
    const int gain = currencyChange(params, *update);
    if (gain <= 0 || !params.acceptsEarningSource(update->currencyChangeSource))
        return 0;
    return gain / std::max(1, toInt(params["amount"]));
}

std::string earnIcon(Params params)
{
    return iconOfCurrency(params.text("currencyType"));
}

constexpr ConditionParams::Choice earnSources[] = {{"job", "JOB"}, {"slackerCollect", "SLACKER_COLLECT"},
    {"plantHarvest", "PLANT_HARVEST"}, {"spiderMiteReward", "SPIDER_MITE_REWARD"}, {"helpedFriend", "HELP_FRIEND"},
    {"removeMapItem", "TRASH_DECORATION"}, {"dispensaryScreen", "DISPENSARY"}, {"potbuckpipe", "ANY"},
    {"facebookIncent", "ANY"}};

std::string earnText(Params params)
{
    const std::string origin = params.choose("source", earnSources, "ANY");
    return params.parse("QUEST_CONDITION_EARN_CURRENCY_ACTION_" + origin,
        {{"count", NumberUtils::formatNumber(params.count())},
            {"currency", nameOfCurrency(params.text("currencyType"))}});
}

// ExperienceCondition. Each whole "xpAmount" in a gain counts 1.

int experienceEarned(Params params, const Value& data)
{
    const Ref<PlayerInfoUpdateEventData> update = data.as<PlayerInfoUpdateEventData>();
    if (!update->experienceChanged || !params.acceptsEarningSource(update->experienceChangeSource))
        return 0;
    const int step = params["xpAmount"].isAbsent() ? 1 : toInt(params["xpAmount"]);
    return step > 0 ? update->experienceChangedAmount / step : 0;
}

constexpr ConditionParams::Choice experienceSources[] = {{"any", "ANY"}, {"plantHarvest", "PLANT_HARVEST"},
    {"job", "JOB"}, {"collectObstacleReward", "REMOVE_OBSTACLE"}, {"slackerCollect", "SLACKER_COLLECT"},
    {"spiderMiteReward", "SPIDER_MITE_REWARD"}, {"helpedFriend", "HELP_FRIEND"},
    {"collectContraption", "COLLECT_CONTRAPTION"}, {"removeMapItem", "SELL_DECORATION"}, {"plantXpBonus", ""},
    {"populationIncrease", ""}};

std::string experienceText(Params params)
{
    const std::string origin = params.choose("source", experienceSources);
    return params.parse(
        origin.empty() ? "QUEST_CONDITION_EARN_EXPERIENCE_ACTION_ANY" : "QUEST_CONDITION_EXPERIENCE_ACTION_" + origin,
        {{"count", NumberUtils::formatNumber(params.count())}});
}

/// Such a reward was counted when it went into the gift box.
bool isTakenFromGiftBox(const Value& reward)
{
    return toText(reward["subSource"]) == "giftBox";
}

// RewardCondition. "contraption" and "gizmo" name who made it.

bool acceptsProducer(Params params, std::string_view key, const std::string& subSource)
{
    return params[key].isAbsent() || params.isAny(key) || subSource.find(params.text(key)) != subSource.npos;
}

int rewardReceived(Params params, const Value& data)
{
    const std::string source = toText(data["source"]);
    const bool isCollected = source == "collectContraption" || source == "collectGizmo";
    if (!params.acceptsEarningSource(source) && !(isCollected && params.is("source", "collectAny")))
        return 0;
    const Ref<AwardData> award = data["awardData"].as<AwardData>();
    if (!params.acceptsItem(award->item) || isTakenFromGiftBox(data))
        return 0;
    const std::string subSource = toText(data["subSource"]);
    if (params.is("source", "collectContraption") && !acceptsProducer(params, "contraption", toLowerCase(subSource)))
        return 0;
    if (params.is("source", "collectGizmo") && !acceptsProducer(params, "gizmo", subSource))
        return 0;
    return award->quantity();
}

std::string rewardIcon(Params params)
{
    const std::string itemId = params.text("itemId");
    if (itemId == "xp")
        return "xpLeaf";
    for (const std::string& icon : {iconOfCurrency(itemId), iconOfItem(itemId)})
        if (!icon.empty())
            return icon;
    if (params.is("source", "collectContraption"))
        return iconOfBuilding(params.text("contraption"));
    return params.is("source", "collectGizmo") ? "GizmoIcon" : "";
}

constexpr ConditionParams::Choice rewardSources[] = {{"spiderMiteReward", "SQUASH_SPIDER_MITE"},
    {"levelUp", "LEVEL_UP"}, {"questReward", "QUEST_REWARD"}, {"helpedFriend", "HELPED_FRIEND"},
    {"collectContraption", "COLLECT_CONTRAPTION"}, {"collectGizmo", "COLLECT_GIZMO"}, {"collectAny", "COLLECT_ANY"}};

std::string rewardText(Params params)
{
    const std::string word = params.choose("itemId",
        {{"coins", "COINS"}, {"zizazuvi", "BUCKS"}, {"xp", "XP"}, {"any", "OF_ANY_ITEM"},
            {"any_material", "OF_ANY_MATERIAL"}, {"any_bud", "OF_ANY_BUD"}});
    const std::string action = params.choose("source", rewardSources, "ANY_SOURCE");
    return params.parse("QUEST_CONDITION_REWARD_ACTION_DEFAULT",
        {{"type",
             word.empty() ? nameOfItem(params.text("itemId"), params.count() != 1) : Localization::translate(word)},
            {"action", Localization::translate("QUEST_CONDITION_INSERT_ACTION_" + action)}});
}

Ref<TooltipDataSource> rewardTooltip(Params params)
{
    return make<TooltipDataSourceRewardCondition>(params.text("itemId"), params.count(), rewardText(params));
}

// SlackerCollectCondition

int slackerCollected(Params params, const Value& data)
{
    if (toText(data["source"]) != "slackerCollect" || isTakenFromGiftBox(data))
        return 0;
    // The sub-source is "slacker_12" or "slacker_12_crate".
    return params.isAny("slacker")
        || (toText(data["subSource"]) + "_").starts_with(concat({"slacker_", params.text("slacker"), "_"}));
}

std::string slackerCollectText(Params params)
{
    if (params.isAny("slacker"))
        return params.parse("QUEST_CONDITION_SLACKER_COLLECT_ACTION_DEFAULT_ANY");
    return params.parse(
        "QUEST_CONDITION_SLACKER_COLLECT_ACTION_DEFAULT", {{"slacker", nameOfWorker(params.text("slacker"))}});
}

/// Where all kinds of rewards come from. What gives only coins or experience stands in the tables above.
constexpr std::string_view sources =
    "any,achievementReward,altrev,collectContraption,collectGizmo,collectObstacleReward,credit,dailyRewards,dezoReward,"
    "gachaChest,global,helpedFriend,karmaContest,letter,levelUp,limitedTimeSale,mysteryBox,purchase,questReward,"
    "raccoonQuestReward,removeMapItem,sellStorageDecoration,slackerCollect,spiderMiteReward,storeScreen";

constexpr ConditionRule currencyRules[] = {
    {.className = "SpendCurrencyCondition",
        .parameters = {{{.key = "currencyType", .words = "any,coins,zizazuvi"},
            {.key = "source", .words = "any", .choices = spendPurposes},
            {.key = "amount", .accepts = isAmount, .isOptional = true}}},
        .events = {Events::PLAYER_INFO_UPDATED},
        .amountIn = currencySpent,
        .iconFor = spendIcon,
        .actionText = spendText},
    {.className = "EarnCurrencyCondition",
        .parameters = {{{.key = "currencyType", .words = "coins,zizazuvi,guano"},
            {.key = "source", .words = sources, .choices = earnSources},
            {.key = "amount", .accepts = isAmount, .isOptional = true}}},
        .events = {Events::PLAYER_INFO_UPDATED},
        .amountIn = currencyEarned,
        .iconFor = earnIcon,
        .actionText = earnText},
    {.className = "ExperienceCondition",
        .parameters = {{{.key = "source", .words = sources, .choices = experienceSources},
            {.key = "xpAmount", .accepts = isAmount, .isOptional = true}}},
        .events = {Events::PLAYER_INFO_UPDATED},
        .amountIn = experienceEarned,
        .icon = "xpLeaf",
        .actionText = experienceText},
    {.className = "RewardCondition",
        .parameters = {{{.key = "itemId",
                            .words = "any,any_bud,any_material,coins,zizazuvi,xp,guano",
                            .accepts = names<ItemData>},
            {.key = "source", .words = sources, .choices = rewardSources},
            {.key = "contraption", .words = "any", .accepts = names<ContraptionData>, .isOptional = true},
            {.key = "gizmo", .words = "any", .accepts = names<GizmoData>, .isOptional = true}}},
        .events = {Events::RECEIVED_REWARD},
        .amountIn = rewardReceived,
        .iconFor = rewardIcon,
        .actionText = rewardText,
        .tooltip = rewardTooltip},
    {.className = "SlackerCollectCondition",
        .parameters = {{{.key = "slacker", .words = "any", .accepts = names<WorkerData>}}},
        .events = {Events::RECEIVED_REWARD},
        .amountIn = slackerCollected,
        .icon = "SlackerIcon",
        .actionText = slackerCollectText},
};

} // namespace

void addCurrencyConditions(ClassPackage& package)
{
    addRuleConditions<currencyRules>(package);
}

} // namespace zezuvuro
