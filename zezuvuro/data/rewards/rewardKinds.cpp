#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/utils/Localization.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/data/rewards/Currency.h"
#include "zezuvuro/data/rewards/RewardKind.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/static/DecorationData.h"
#include "zezuvuro/data/static/GachaChestData.h"
#include "zezuvuro/data/static/GizmoData.h"
#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/data/static/MysteryBoxData.h"
#include "zezuvuro/data/static/PotData.h"
#include "zezuvuro/data/static/VehicleData.h"
#include "zezuvuro/data/static/WorkerData.h"
#include "zezuvuro/event/Events.h"

#include <cmath>
#include <ranges>

// What the game does with each kind of reward. The table is at the end. A new kind is a word in RewardType.h, a row
// here, and a row in ui/flow/rewardLooks.cpp for what the screens show of it.

namespace zezuvuro {

namespace {

void report(const Error& error)
{
    sendAnalytic(make<QuentaErrorEvent>(error, "PlayerInfo", "grantItem"));
}

// Names

template <class Data> std::string definedName(std::string_view id, bool)
{
    const Ref<Data> data = findDefinition<Data>(id);
    return data ? data->translatedName() : "";
}

std::string itemName(std::string_view item, bool isPlural)
{
    const Ref<ItemData> data = ItemData::getItemData(item);
    return data ? data->getTranslatedName(isPlural) : "";
}

std::string currencyName(std::string_view currency, bool)
{
    const Currency* const known = findCurrency(currency);
    return known ? Localization::translate(known->nameId) : "";
}

std::string mysterySeedName(std::string_view, bool isPlural)
{
    return Localization::translate(isPlural ? "mystery_seed_PLURAL" : "mystery_seed");
}

std::string cardName(std::string_view gizmo, bool isPlural)
{
    return Localization::parse(
        isPlural ? "CARD_NAME_PLURAL" : "CARD_NAME", {{"name", definedName<GizmoData>(gizmo, false)}});
}

std::string potName(std::string_view product, bool)
{
    return Localization::translate(product);
}

std::string trophyName(std::string_view rank, bool)
{
    return Localization::parse("REWARD_TROPHY", {{"rank", rank}});
}

std::string boxName(std::string_view box, bool isPlural)
{
    const Ref<MysteryBoxPoolData> data = MysteryBoxPoolData::getPoolDataById(box);
    return data ? data->title() : itemName(box, isPlural);
}

// Icons

std::string itemIcon(std::string_view item)
{
    const Ref<ItemData> data = ItemData::getItemData(item);
    return data ? data->icon : "";
}

/// For kinds whose pictures are called like the things.
std::string ownIcon(std::string_view item)
{
    return std::string(item);
}

std::string currencyIcon(std::string_view currency)
{
    const Currency* const known = findCurrency(currency);
    return std::string(known ? known->rewardIcon : "RewardGuano");
}

std::string vehicleIcon(std::string_view vehicle)
{
    const Ref<VehicleData> data = findDefinition<VehicleData>(vehicle);
    return data ? data->assetName + "Icon" : "LamboIcon";
}

std::string raccoonIcon(std::string_view worker)
{
    const Ref<WorkerData> data = WorkerData::getWorkerById(worker);
    return data ? data->artData : "";
}

// What exists

template <class Data> bool isDefined(std::string_view id)
{
    return !!findDefinition<Data>(id);
}

bool isCurrency(std::string_view id)
{
    return findCurrency(id) || id == PlayerInfo::CURRENCY_KARMA || id == PlayerInfo::CURRENCY_MYSTERY_SEED;
}

/// A product's key is "plantpot.gold" for the first plot, "plantpot.gold.1" for the second.
std::vector<std::string> partsOfPotKey(std::string_view product)
{
    std::string key(product);
    if (!PurchasableHardCurrencyData::getProductDataById(key))
        if (const Ref<PurchasableItemData> item = PurchasableItemManager::instance()->getItemByProductID(key))
            key = item->getKey();
    std::vector<std::string> parts;
    for (auto part : std::views::split(key, '.'))
        parts.emplace_back(part.begin(), part.end());
    return parts;
}

Ref<PotData> potOf(std::string_view product)
{
    const std::vector<std::string> parts = partsOfPotKey(product);
    return parts.size() > 1 ? PotData::getPotDataById(parts[1]) : nullptr;
}

// Costs

/// NaN for an unknown currency.
double ownedCurrency(const PlayerInfo& player, std::string_view currency)
{
    const Currency* const known = findCurrency(currency);
    return known ? known->owned(player) : std::nan("");
}

Reason reasonOf(const InputResourceData& cost)
{
    return {.source = cost.source, .subSource = cost.subSource};
}

// Grants

/// An award says "mysterySeed", the wallet "mysteryseeds".
void addCurrency(const RewardGrant& grant, std::string_view currency)
{
    grant.player.addCurrency(currency, grant.award->quantity(),
        {.source = grant.reason.source, .subSource = grant.reason.subSource, .itemName = grant.award->type()});
}

bool grantCurrency(const RewardGrant& grant)
{
    addCurrency(grant, grant.award->item);
    return true;
}

bool grantGuano(const RewardGrant& grant)
{
    addCurrency(grant, PlayerInfo::CURRENCY_GUANO);
    return true;
}

bool grantMysterySeeds(const RewardGrant& grant)
{
    addCurrency(grant, PlayerInfo::CURRENCY_MYSTERY_SEED);
    return true;
}

bool grantExperience(const RewardGrant& grant)
{
    grant.player.addExperience(grant.award->quantity(), grant.reason.source);
    return true;
}

bool grantProduct(const RewardGrant& grant)
{
    grant.player.addBudToStash(grant.award->item, grant.award->quantity());
    return true;
}

bool grantMaterial(const RewardGrant& grant)
{
    grant.player.addItemToStorage(grant.award->item, grant.award->quantity(), grant.reason);
    return true;
}

bool grantCards(const RewardGrant& grant)
{
    grant.player.addCards(grant.award->item, grant.award->quantity(), grant.reason);
    return true;
}

/// A gizmo is the player's with or without a place on the map: the collection keeps it.
bool grantGizmo(const RewardGrant& grant)
{
    const auto& [player, award, reason, returnScreen] = grant;
    const Ref<GizmoInfo> gizmo = player.addGizmoInfoByKey(award->item);
    gizmo->setGizmoLevel(1);
    if (award->quantity() > 1)
        player.addCards(award->item, award->quantity() - 1, reason);
    flagForSave();
    player.homeIsometricGridInfo()->placeGizmo(gizmo, reason.source, returnScreen);
    return true;
}

void placeDecoration(const RewardGrant& grant, const Callback<void(bool isPlaced)>& onPlaced)
{
    grant.player.homeIsometricGridInfo()->placeMapItem(
        grant.award->item, grant.reason.source, grant.returnScreen, onPlaced);
}

void placeSlacker(const RewardGrant& grant, const Callback<void(bool isPlaced)>& onPlaced)
{
    PlayerInfo& player = grant.player;
    const Ref<WorkerInfo> worker = player.addWorkerInfoByKey(grant.award->item);
    worker->setSource(grant.reason.source);
    worker->isOnTrial = true;
    const auto onEnd = [&player, worker, onPlaced](bool isPlaced) {
        worker->isOnTrial = false;
        if (!isPlaced)
            player.removeWorkerInfo(worker->id());
        onPlaced(isPlaced);
    };
    player.homeIsometricGridInfo()->placeSlacker(worker, grant.reason.source, grant.returnScreen, {}, {&player, onEnd});
}

bool grantWorker(const RewardGrant& grant)
{
    const int workerId = toInt(grant.award->item);
    const Ref<WorkerInfo> worker = grant.player.getWorkerInfo(workerId);
    if (worker)
        worker->setState(WorkerInfo::WS_PENDING_ASSIGNMENT);
    else
        report(Error("The player has no worker ", workerId, "."));
    return !!worker;
}

bool grantRaccoon(const RewardGrant& grant)
{
    const auto raccoon = make<WorkerInfo>("31", grant.player.nextWorkerId());
    const std::vector<Ref<ContraptionInfo>> homes = grant.player.getAllContraptions(raccoon->data()->contraption);
    if (homes.empty())
        report(Error("The raccoon has no building."));
    else
        homes.front()->setWorkerForProductSlot(SlotId{0}, raccoon);
    return !homes.empty();
}

bool grantVehicle(const RewardGrant& grant)
{
    grant.player.vehicles()->grantVehicle(toInt(grant.award->item), grant.award->quantity());
    return true;
}

bool upgradePot(const RewardGrant& grant)
{
    PlayerInfo& player = grant.player;
    const Ref<PotData> pot = potOf(grant.award->item);
    if (!pot)
        return false;

    const std::vector<std::string> parts = partsOfPotKey(grant.award->item);
    const int plotIndex = parts.size() > 2 ? toInt(parts[2]) : 0;
    const Ref<PlotInfo> plot = player.getPlotInfo(FloorIndex{0}, plotIndex);
    if (!plot) {
        report(Error("Restore Golden Pot failed, plot index ", plotIndex, " higher than max plot",
            player.growOpFloors().front()->plotList().size()));
        return true; // It was paid for, and the store must not try again for ever.
    }
    plot->setPotData(pot);
    plot->finishPlant();
    flagForSave();
    globalEvents()->dispatch(Events::POT_UPGRADED, Value::record({{"plotIndex", plotIndex}}));
    player.updateEmeraldPotStatus(0, player.emeraldPotSecondsLeft());
    return true;
}

bool grantTrophy(const RewardGrant& grant)
{
    KarmaManager::instance()->grantTrophy(grant.award->item, grant.award->quantity());
    return true;
}

/// The player opens a box by taking it out of the gift box.
bool grantBox(const RewardGrant& grant)
{
    const auto& [player, award, reason, returnScreen] = grant;
    award->sendToGiftBox = true;
    player.addGiftItem(award->type(), award->item, award->quantity(), reason);
    return true;
}

bool grantChest(const RewardGrant& grant)
{
    grant.player.gachaChest()->addPendingGachaChests(grant.award->item, grant.award->quantity());
    return true;
}

bool leaveToCaller(const RewardGrant&)
{
    return true;
}

// The table

/// In the order of RewardType::words.
constexpr RewardKind kinds[] = {
    {.type = "currency",
        .name = currencyName,
        .icon = currencyIcon,
        .textColor = 0xA4FF43,
        .categoryId = "CATEGORY_CURRENCY",
        .exists = isCurrency,
        .owned = ownedCurrency,
        .pay = [](PlayerInfo& player,
                   const InputResourceData& cost) { player.removeCurrency(cost.item, cost.quantity, reasonOf(cost)); },
        .grant = grantCurrency},
    {.type = "guano",
        .nameId = "GUANO",
        .image = "RewardGuano",
        .textColor = 0xC6AE95,
        .titleId = "GUANO",
        .useId = "TOOLTIP_USE_GUANO",
        .owned = [](const PlayerInfo& player, std::string_view) -> double { return player.guano(); },
        .pay =
            [](PlayerInfo& player, const InputResourceData& cost) {
                player.removeCurrency(PlayerInfo::CURRENCY_GUANO, cost.quantity, reasonOf(cost));
            },
        .grant = grantGuano},
    {.type = "mysterySeed",
        .name = mysterySeedName,
        .image = "mystery_seed",
        .titleId = "mystery_seed",
        .useId = "TOOLTIP_USE_MYSTERYSEED",
        .sourceId = "TOOLTIP_INFO_MYSTERY_SEED",
        .owned = [](const PlayerInfo& player, std::string_view) -> double { return player.mysterySeedCount(); },
        .grant = grantMysterySeeds},
    {.type = "experience",
        .nameId = "xp",
        .image = "RewardExperience",
        .textColor = 0xA4FF43,
        .titleId = "xp",
        .useId = "TOOLTIP_USE_EXPERIENCE",
        .owned = [](const PlayerInfo& player, std::string_view) -> double { return player.experience(); },
        .grant = grantExperience},
    {.type = "stash",
        .name = itemName,
        .icon = itemIcon,
        .categoryId = "CATEGORY_STASH",
        .titleId = "CATEGORY_STASH",
        .useId = "TOOLTIP_USE_PRODUCT",
        .exists = ItemData::hasProductData,
        .owned = [](const PlayerInfo& player, std::string_view item) -> double {
            return player.getNumOfStashItem(item);
        },
        .pay = [](PlayerInfo& player,
                   const InputResourceData& cost) { player.removeItemFromStash(cost.item, toInt32(cost.quantity)); },
        .hasRoom = [](const PlayerInfo& player, int quantity) { return player.hasRoomInStash(quantity); },
        .grant = grantProduct},
    {.type = "storage",
        .name = itemName,
        .icon = itemIcon,
        .categoryId = "CATEGORY_STORAGE",
        .titleId = "MATERIALS",
        .useId = "TOOLTIP_USE_MATERIAL",
        .sourceId = "TOOLTIP_FROM_MATERIAL_CRATE",
        .exists = ItemData::hasMaterialData,
        .owned = [](const PlayerInfo& player, std::string_view item) -> double {
            return player.getNumOfStorageItem(item);
        },
        .pay =
            [](PlayerInfo& player, const InputResourceData& cost) {
                player.removeItemFromStorage(cost.item, toInt32(cost.quantity), reasonOf(cost));
            },
        .hasRoom = [](const PlayerInfo& player, int quantity) { return player.hasRoomInStorage(quantity); },
        .grant = grantMaterial},
    {.type = "card",
        .name = cardName,
        .icon = ownIcon,
        .titleId = "GIZMO_CARD_PLURAL",
        .useId = "TOOLTIP_USE_CARD",
        .exists = isDefined<GizmoData>,
        .grant = grantCards},
    {.type = "gizmo",
        .name = definedName<GizmoData>,
        .icon = ownIcon,
        .titleId = "GIZMO",
        .useId = "TOOLTIP_USE_GIZMO",
        .exists = isDefined<GizmoData>,
        .grant = grantGizmo,
        .isGift = true,
        .isPlaced = true,
        .comesOneByOne = true},
    {.type = "decoration",
        .name = definedName<DecorationData>,
        .icon = ownIcon,
        .categoryId = "CATEGORY_DECORATION",
        .titleId = "DECORATION",
        .useId = "TOOLTIP_USE_DECORATION",
        .exists = isDefined<DecorationData>,
        .place = placeDecoration,
        .isGift = true,
        .isPlaced = true,
        .comesOneByOne = true},
    {.type = "slacker",
        .name = definedName<WorkerData>,
        .icon = ownIcon,
        .categoryId = "CATEGORY_SLACKER",
        .titleId = "WORKER",
        .useId = "TOOLTIP_USE_SLACKER_GENERIC",
        .exists = isDefined<WorkerData>,
        .place = placeSlacker,
        .isGift = true,
        .isPlaced = true,
        .comesOneByOne = true},
    {.type = "worker",
        .name = definedName<WorkerData>,
        .icon = itemIcon,
        .titleId = "WORKER",
        .useId = "TOOLTIP_USE_SLACKER_GENERIC",
        .grant = grantWorker,
        .isPerson = true},
    {.type = "initialWorker", .name = definedName<WorkerData>, .icon = itemIcon}, // Buildings bring their own.
    {.type = "raccoonContraption",
        .name = definedName<WorkerData>,
        .icon = raccoonIcon,
        .useId = "TOOLTIP_USE_RACCOON",
        .grant = grantRaccoon,
        .isPerson = true},
    {.type = "vehicle",
        .name = definedName<VehicleData>,
        .icon = vehicleIcon,
        .categoryId = "CATEGORY_VEHICLE",
        .titleId = "VEHICLE",
        .useId = "TOOLTIP_USE_VEHICLE",
        .exists = isDefined<VehicleData>,
        .grant = grantVehicle},
    {.type = "potUpgrade",
        .name = potName,
        .image = "GoldenPotIcon",
        .exists = [](std::string_view product) { return !!potOf(product); },
        .grant = upgradePot},
    {.type = "trophy", .name = trophyName, .icon = itemIcon, .grant = grantTrophy},
    {.type = "mysteryBox",
        .name = boxName,
        .icon = ownIcon,
        .titleId = "MYSTERY_BOX",
        .useId = "TOOLTIP_USE_MYSTERY_CRATE",
        .exists = isDefined<MysteryBoxPoolData>,
        .grant = grantBox,
        .isGift = true,
        .comesOneByOne = true},
    {.type = "gachaChest",
        .name = definedName<GachaChestData>,
        .icon = ownIcon,
        .titleId = "GACHA_CHEST",
        .useId = "TOOLTIP_USE_GACHA_CHEST",
        .exists = isDefined<GachaChestData>,
        .grant = grantChest,
        .comesOneByOne = true},
    {.type = "SpeedUp", .name = itemName, .icon = itemIcon, .grant = leaveToCaller},
    {.type = "EmeraldPot", .name = itemName, .icon = itemIcon, .grant = leaveToCaller},
};
static_assert(std::ranges::equal(kinds, RewardType::words, {}, [](const RewardKind& kind) { return kind.type.word(); }),
    "Each word of RewardType has its row here.");

constexpr RewardKind unknownKind = {.name = itemName, .icon = itemIcon};

} // namespace

const RewardKind* RewardType::operator->() const
{
    const auto* kind = std::ranges::find(kinds, *this, &RewardKind::type);
    return kind == std::end(kinds) ? &unknownKind : kind;
}

} // namespace zezuvuro
