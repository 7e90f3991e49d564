#include "zezuvuro/ui/flow/rewardLooks.h"

#include "corvex/utils/Localization.h"
#include "zezuvuro/data/rewards/Currency.h"
#include "zezuvuro/data/static/AwardableData.h"
#include "zezuvuro/data/static/DecorationData.h"
#include "zezuvuro/data/static/GachaChestData.h"
#include "zezuvuro/data/static/GizmoData.h"
#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/data/static/MysteryBoxData.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/data/static/withRarity.h"
#include "zezuvuro/data/static/WorkerData.h"
#include "zezuvuro/data/tooltips/TooltipDataSource.h"
#include "zezuvuro/ui/dialog/cardCollection/CardInfoDialog.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestBaseInfoDialog.h"
#include "zezuvuro/ui/dialog/gizmoDialogs/GizmoDialogs.h"
#include "zezuvuro/ui/dialog/mysteryBox/MysteryBoxInfoDialog.h"
#include "zezuvuro/ui/dialog/slacker/SlackerInfoDialog.h"
#include "zezuvuro/ui/widget/cards/GizmoCard.h"
#include "zezuvuro/ui/widget/figures/MysteryBoxSprite.h"
#include "zezuvuro/ui/widget/figures/PuppetIcons.h"
#include "zezuvuro/ui/widget/figures/WorkerIcon.h"

namespace zezuvuro {

namespace {

// Figures

template <class Data> Ref<SpriteBase> figureOf(std::string_view id)
{
    const Ref<Data> data = findDefinition<Data>(id);
    return data ? Ref<SpriteBase>(getIcon(*data)) : nullptr;
}

Ref<SpriteBase> worker(std::string_view id)
{
    const Ref<WorkerData> data = WorkerData::getWorkerById(id);
    return data ? Ref<SpriteBase>(WorkerSprite::getIconForWorker(data)) : nullptr;
}

Ref<SpriteBase> card(std::string_view gizmo)
{
    return GizmoData::getGizmoById(gizmo) ? Ref<SpriteBase>(GizmoCard::getIconForCard(gizmo)) : nullptr;
}

Ref<SpriteBase> crate(std::string_view box)
{
    return MysteryBoxPoolData::hasPoolDataById(box) ? Ref<SpriteBase>(make<MysteryBoxSprite>(box)) : nullptr;
}

// Dialogs

void openCardInfo(std::string_view gizmo)
{
    if (const Ref<GizmoData> data = GizmoData::getGizmoById(gizmo))
        CardInfoDialog::open(data, CardInfoDialog::Mode::readOnly);
}

// Titles of tooltips. An id that the content does not know stands for its own name.

std::string translate(std::string_view id)
{
    return Localization::translate(id);
}

std::string currencyTitle(RewardType, std::string_view currency, int)
{
    const Currency* const known = findCurrency(currency);
    return known ? translate(known->nameId) : "";
}

std::string workerTitle(RewardType, std::string_view id, int)
{
    const Ref<WorkerData> data = WorkerData::getWorkerById(id);
    if (!data)
        return std::string(id);
    return withRarity(
        translate(concat({"RARITY_", data->rarity})), "SLACKER_TYPE_" + toUpperCase(data->slackerData.slackerType));
}

/// "Rare Card"
std::string withGizmoRarity(std::string_view gizmo, std::string_view textId)
{
    const Ref<GizmoData> data = GizmoData::getGizmoById(gizmo);
    return data ? withRarity(translate(concat({"RARITY_", data->rarity})), textId) : translate(textId);
}

std::string cardTitle(RewardType, std::string_view gizmo, int quantity)
{
    return withGizmoRarity(gizmo, quantity == 1 ? "CARD" : "CARD_PLURAL");
}

std::string gizmoTitle(RewardType, std::string_view gizmo, int)
{
    return withGizmoRarity(gizmo, "GIZMO");
}

std::string itemTitle(RewardType, std::string_view item, int quantity)
{
    return TooltipDataSource::itemName(item, quantity);
}

std::string nameAsTitle(RewardType type, std::string_view item, int)
{
    return AwardableData::exists(type, item) ? AwardableData::getNameForAward(type, item, 1) : std::string(item);
}

std::string chestTitle(RewardType, std::string_view chest, int)
{
    const Ref<GachaChestData> data = GachaChestData::getGachaChestData(chest);
    return data ? data->translatedName() : translate("GACHA_CHEST");
}

// What things are good for

std::string currencyUse(std::string_view currency)
{
    const Currency* const known = findCurrency(currency);
    return known ? translate(known->useId) : "";
}

std::string productUse(std::string_view id)
{
    const Ref<ItemData> item = ItemData::getItemData(id);
    if (!item || item->subtype != 0)
        return translate("TOOLTIP_USE_PRODUCT");
    const Ref<PlantData> plant = PlantData::getPlantDataById(id);
    return translate(plant && plant->isMysterySeed ? "TOOLTIP_USE_PRODUCT_BUD_MYSTERY" : "TOOLTIP_USE_PRODUCT_BUD");
}

std::string workerUse(std::string_view id)
{
    const Ref<WorkerData> data = WorkerData::getWorkerById(id);
    if (!data || data->contraption.empty())
        return translate("TOOLTIP_USE_SLACKER_GENERIC");
    return Localization::parse("TOOLTIP_USE_SLACKER", {{"contraptionName", translate(data->contraption)}});
}

std::string cardUse(std::string_view gizmo)
{
    const Ref<GizmoData> data = GizmoData::getGizmoById(gizmo);
    return data ? Localization::parse("TOOLTIP_USE_CARD_GIZMO", {{"gizmoName", data->translatedName()}}) : "";
}

// The table

constexpr RewardLook looks[] = {
    {.type = "currency", .title = currencyTitle, .use = currencyUse},
    {.type = "guano", .stashIconId = "guanoIcon"},
    {.type = "mysterySeed",
        .flight = {.textId = "FLOATING_TEXT_MYSTERY_SEED", .image = "mystery_seed"},
        .stashIconId = "mysterySeedIcon"},
    {.type = "experience", .flight = {"FLOATING_TEXT_EXPERIENCE", "experienceTextColor", "mark_xp"}},
    {.type = "stash",
        .title = itemTitle,
        .use = productUse,
        .flight = {"FLOATING_TEXT_STASH"},
        .stashIconId = "stashIcon"},
    {.type = "storage", .title = itemTitle, .flight = {"FLOATING_TEXT_STORAGE"}, .stashIconId = "storageIcon"},
    {.type = "card",
        .figure = card,
        .openInfo = openCardInfo,
        .title = cardTitle,
        .use = cardUse,
        .flight = {"FLOATING_TEXT_CARD"}},
    {.type = "gizmo", .figure = figureOf<GizmoData>, .openInfo = GizmoInfoDialog::open, .title = gizmoTitle},
    {.type = "decoration", .figure = figureOf<DecorationData>, .stashIconId = "decorationStorageIcon"},
    {.type = "slacker",
        .figure = worker,
        .openInfo = SlackerInfoDialog::open,
        .title = workerTitle,
        .use = workerUse,
        .stashIconId = "workerStorageIcon"},
    {.type = "worker", .figure = worker, .openInfo = SlackerInfoDialog::open, .title = workerTitle, .use = workerUse},
    {.type = "initialWorker", .figure = worker, .title = workerTitle},
    {.type = "vehicle", .title = nameAsTitle, .stashIconId = "vehicleIcon"},
    {.type = "potUpgrade", .title = nameAsTitle},
    {.type = "trophy", .title = nameAsTitle},
    {.type = "mysteryBox",
        .figure = crate,
        .openInfo = MysteryBoxInfoDialog::open,
        .title = nameAsTitle,
        .flight = {"FLOATING_TEXT_MYSTERY_BOX"}},
    {.type = "gachaChest",
        .figure = figureOf<GachaChestData>,
        .openInfo = GachaChestBaseInfoDialog::open,
        .title = chestTitle,
        .flight = {"FLOATING_TEXT_GACHA_CHEST"}},
};

} // namespace

const RewardLook& lookOf(RewardType type)
{
    static constexpr RewardLook nothing;
    const RewardLook* look = std::ranges::find(looks, type, &RewardLook::type);
    return look == std::end(looks) ? nothing : *look;
}

FlightLook flightLookOf(RewardType type, std::string_view item)
{
    const Currency* const currency = findCurrency(type, item);
    return currency ? FlightLook{currency->flightTextId, currency->flightColorKey, currency->flightImage}
                    : lookOf(type).flight;
}

bool hasAwardInfo(RewardType type)
{
    return lookOf(type).openInfo;
}

void openAwardInfo(RewardType type, std::string_view item)
{
    if (const auto open = lookOf(type).openInfo)
        open(item);
}

} // namespace zezuvuro
