// Conditions that count goods that are bought, sold, trashed or advertised.

#include "corvex/utils/Localization.h"
#include "zezuvuro/data/condition/quest/conditionNames.h"
#include "zezuvuro/data/condition/quest/RuleCondition.h"
#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/event/Events.h"

#include <algorithm>

namespace zezuvuro {

namespace {

using Params = ConditionRule::Params;

std::string itemIcon(Params params)
{
    return iconOfItem(params.text("itemId"));
}

std::string itemName(Params params)
{
    return nameOfItem(params.text("itemId"), params.count() != 1);
}

/// The part of a buy or sell text id that names the kind of goods; "" for an unknown item.
std::string goodsSuffix(Params params)
{
    const std::string itemId = params.text("itemId");
    if (ItemData::hasProductData(itemId))
        return "_BUD_TYPE";
    if (ItemData::hasMaterialData(itemId))
        return "_MATERIAL_TYPE";
    return params.choose("itemId", {{"any", "_ANY"}, {"any_bud", "_BUD"}, {"any_material", "_MATERIAL"}});
}

/// Goods could be passed to and fro between two players without end. What pays again and again counts each neighbour
/// once a day, and few pieces of each trade.
constexpr ConditionParameter neighbours{.key = "neighbours", .words = "onceADay", .isOptional = true};

int tradedPieces(Params params, const Value& data)
{
    constexpr int maxPieces = 10;
    const int amount = toInt(data["amount"]);
    if (!params.is("neighbours", "onceADay"))
        return amount;
    return truthy(data["isRepeated"]) ? 0 : std::min(amount, maxPieces);
}

// BuyCondition

int itemBought(Params params, const Value& data)
{
    const int amount = tradedPieces(params, data);
    if (!params.acceptsItem(data["itemId"]) || !params.accepts("sellerPlatformId", data["sellerPlatformId"]))
        return 0;
    return params.is("counts", "purchases") ? std::min(amount, 1) : amount;
}

std::string buyText(Params params)
{
    const std::string goods = goodsSuffix(params);
    if (goods.empty())
        return "";
    const std::string seller = Localization::translate(params.is("sellerPlatformId", "zodav") ? "zodav" : "ANY_PLAYER");
    return params.parseCounted(
        "QUEST_CONDITION_BUY_ACTION_DEFAULT" + goods, {{"type", itemName(params)}, {"seller", seller}});
}

// SellCondition. Here "any_bud" accepts only what grows on a plant.

int itemSold(Params params, const Value& data)
{
    const Value itemId = data["itemId"];
    const bool isItem = params.is("itemId", "any_bud") ? PlantData::getPlantDataById(toText(itemId)) != nullptr
                                                       : params.acceptsItem(itemId);
    return isItem && params.accepts("saleLocation", data["saleLocation"]) ? tradedPieces(params, data) : 0;
}

std::string sellIcon(Params params)
{
    const std::string icon = itemIcon(params);
    return icon.empty()
        ? params.choose("saleLocation", {{"jobBoard", "jobBoardIcon"}, {"dispensary", "DispensaryLvl1Icon"}})
        : icon;
}

std::string sellText(Params params)
{
    const std::string goods = goodsSuffix(params);
    if (goods.empty())
        return "";
    const bool isPlural = params.count() > 1 && !params.isAny("itemId");
    const std::string location =
        params.choose("saleLocation", {{"jobBoard", "AT_JOB_BOARD"}, {"dispensary", "AT_DISPENSARY"}});
    return params.parse(concat({"QUEST_CONDITION_SELL_ACTION_DEFAULT", goods,
                            params.isAny("saleLocation") ? "_ANY" : "", isPlural ? "_PLURAL" : ""}),
        {{"type", itemName(params)}, {"location", Localization::translate(location)}});
}

std::string itemSoldOnJobBoard(Params params)
{
    return params.is("saleLocation", "jobBoard") ? params.text("itemId") : "";
}

// TrashCondition

int itemTrashed(Params params, const Value& data)
{
    return params.acceptsItem(data["itemId"]) ? toInt(data["amount"]) : 0;
}

std::string trashText(Params params)
{
    const std::string goods =
        params.choose("itemId", {{"any", "_ANY_ITEM"}, {"any_material", "_ANY_MATERIAL"}, {"any_bud", "_ANY_BUD"}});
    const std::string store = params.choose("itemId", {{"any", "STASH_OR_STORAGE"}, {"any_material", "STORAGE"}},
        ItemData::hasMaterialData(params.text("itemId")) ? "STORAGE" : "STASH");
    return params.parseCounted("QUEST_CONDITION_TRASH_ACTION_DEFAULT" + goods,
        {{"type", itemName(params)}, {"location", Localization::translate("QUEST_CONDITION_INSERT_ACTION_" + store)}});
}

// DeruvadazePostCondition

int advertPosted(Params params, const Value& data)
{
    return params.acceptsItem(data["itemId"]);
}

constexpr ConditionRule tradeRules[] = {
    {.className = "BuyCondition",
        .parameters = {{{.key = "itemId", .words = "any,any_bud,any_material", .accepts = names<ItemData>},
            {.key = "sellerPlatformId", .words = "any,zodav"},
            {.key = "counts", .words = "purchases", .isOptional = true}, // Otherwise it counts pieces.
            neighbours}},
        .events = {Events::BOUGHT_ITEM},
        .amountIn = itemBought,
        .iconFor = itemIcon,
        .actionText = buyText},
    {.className = "SellCondition",
        .parameters = {{{.key = "itemId", .words = "any,any_bud,any_material", .accepts = names<ItemData>},
            {.key = "saleLocation", .words = "any,dispensary,jobBoard"}, neighbours}},
        .events = {Events::SOLD_ITEM},
        .amountIn = itemSold,
        .iconFor = sellIcon,
        .actionText = sellText,
        .jobBoardItem = itemSoldOnJobBoard},
    {.className = "TrashCondition",
        .parameters = {{{.key = "itemId", .words = "any,any_bud,any_material", .accepts = names<ItemData>}}},
        .events = {Events::TRASHED_ITEM},
        .amountIn = itemTrashed,
        .icon = "TrashIcon",
        .actionText = trashText},
    {.className = "DeruvadazePostCondition",
        .parameters = {{{.key = "itemId", .words = "any,any_bud,any_material", .accepts = names<ItemData>}}},
        .events = {Events::DERUVADAZE_AD_POSTED},
        .amountIn = advertPosted,
        .icon = "DeruvadazeButton",
        .actionText = [](Params params) { return params.parse("QUEST_CONDITION_POST_ADVERT_ACTION"); }},
};

} // namespace

void addTradeConditions(ClassPackage& package)
{
    addRuleConditions<tradeRules>(package);
}

} // namespace zezuvuro
