#include "zezuvuro/data/tooltips/GameTooltips.h"

#include "corvex/utils/Localization.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/rewards/Currency.h"
#include "zezuvuro/data/rewards/RewardKind.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/IUpgradeIdentifier.h"
#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/data/static/PlantData.h"

namespace zezuvuro {

namespace {

/// An empty id gives an empty text.
std::string translate(std::string_view id)
{
    return Localization::translate(id);
}

std::string rarityName(const TextPart& rarity)
{
    return translate(concat({"RARITY_", rarity}));
}

bool isMysteryPlant(std::string_view itemId)
{
    const Ref<PlantData> plant = PlantData::getPlantDataById(itemId);
    return plant && plant->isMysterySeed;
}

/// "Rare" for "card_2". Empty for all but the five rarities.
std::string cardRarityOf(std::string_view itemType)
{
    const bool isOfRarity = itemType.size() == 6 && itemType >= "card_0" && itemType <= "card_4";
    return isOfRarity ? rarityName(itemType.substr(5)) : "";
}

/// "BUS_STOP" for "busStop"
std::string asTextId(std::string_view name)
{
    std::string words;
    for (const char letter : name)
        words += letter >= 'A' && letter <= 'Z' ? std::string{'_', letter} : std::string{letter};
    return toUpperCase(words);
}

std::string translateIfDefined(const std::string& id)
{
    return Localization::doesKeyExist(id) ? translate(id) : "";
}

} // namespace

TooltipDataSourceUpgrade::TooltipDataSourceUpgrade(const IUpgradeIdentifier& upgrade)
    : _type(upgrade.type()), _subType(upgrade.subType())
{
}

std::string TooltipDataSourceUpgrade::translatedTitle() const
{
    return translateIfDefined(concat({"TOOLTIP_UPGRADE_", asTextId(_type), "_TITLE"}));
}

std::string TooltipDataSourceUpgrade::translatedBody() const
{
    return translateIfDefined(concat({"TOOLTIP_UPGRADE_", asTextId(_type), "_", asTextId(_subType)}));
}

std::string TooltipDataSourceInputResource::translatedTitle() const
{
    if (_type == "storage" || _type == "stash")
        return itemName(_item, _quantity);
    const Currency* const currency = findCurrency(_type, _item);
    return translate(currency ? currency->nameId : _type->titleId);
}

std::string TooltipDataSourceInputResource::translatedBody() const
{
    if (_type == "stash")
        return stashItemSource();
    const Currency* const currency = findCurrency(_type, _item);
    return translate(currency ? currency->sourceId : _type->sourceId);
}

std::string TooltipDataSourceInputResource::stashItemSource() const
{
    const Ref<ItemData> item = ItemData::getItemData(_item);
    if (item && item->unlockLevel > CoreEngine::playerInfo()->level())
        return Localization::parse("TOOLTIP_LEVEL_LOCKED", {{"unlockLevel", item->unlockLevel}});
    if (item && item->subtype == 0)
        return translate(isMysteryPlant(_item) ? "TOOLTIP_FROM_MYSTERY_SEEDS" : "TOOLTIP_FROM_GROW_OP");
    if (!item || item->subtype != 1)
        return translate("TOOLTIP_INFO_STASH");

    std::string sources;
    for (const std::string& source : getProductSourceList(*item))
        sources += sources.empty() ? source : " " + source;
    return Localization::parse("TOOLTIP_FROM_CONTRAPTION", {{"sourceList", sources}});
}

std::string TooltipDataSourceRewardCondition::translatedTitle() const
{
    return itemName(_itemId, _quantity);
}

TooltipDataSourceContraption::TooltipDataSourceContraption(std::string_view contraptionId)
    : TooltipDataSourceLocalizationIds(concat({"TOOLTIP_CONTRAPTION_", contraptionId}), contraptionId)
{
}

std::string TooltipDataSourceGachaTeaserItem::translatedTitle() const
{
    if (const std::string rarity = cardRarityOf(_itemType); !rarity.empty())
        return Localization::parse("GIZMO_CARD_RARITY_PLURAL", {{"rarity", rarity}});
    const Currency* const currency = findCurrency(_itemType);
    return translate(currency ? currency->nameId : RewardType(_itemType)->titleId);
}

std::string TooltipDataSourceGachaTeaserItem::translatedBody() const
{
    if (const std::string rarity = cardRarityOf(_itemType); !rarity.empty())
        return Localization::parse("TOOLTIP_USE_CARD_RARITY", {{"rarity", rarity}});
    const Currency* const currency = findCurrency(_itemType);
    return translate(currency ? currency->useId : RewardType(_itemType)->useId);
}

std::string TooltipDataSourceKarmaAction::translatedTitle() const
{
    return translate("TOOLTIP_KARMA_CONDITION_TITLE");
}

std::string TooltipDataSourceKarmaAction::translatedBody() const
{
    const auto [count, completeCount, karmaReward] = _readProgress();
    return Localization::parse(
        count > 1 ? "TOOLTIP_KARMA_CONDITION_BODY_MULTIPLE" : "TOOLTIP_KARMA_CONDITION_BODY_SINGLE",
        {{"count", count}, {"remaining", count - completeCount}, {"reward", karmaReward}});
}

} // namespace zezuvuro
