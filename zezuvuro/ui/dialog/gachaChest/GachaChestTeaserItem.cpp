#include "zezuvuro/ui/dialog/gachaChest/GachaChestTeaserItem.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/data/static/GachaChestData.h"
#include "zezuvuro/data/tooltips/GameTooltips.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestItemData.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/tooltips/TooltipOrigin.h"

namespace zezuvuro {

void GachaChestTeaserItem::setup(const GachaChestItemData& item, const GachaChestTeaserCategoryData& /*category*/)
{
    requireLayoutItem<TextField>("title")->setTextId(item.headerLocId);
    requireLayoutItem<TextField>("amount")->setTextString(item.amountText());
    requireLayoutItem<TooltipOrigin>("tooltipOrigin")
        ->setupDataSource(make<TooltipDataSourceGachaTeaserItem>(item.itemType));
}

void GachaChestTeaserCardItem::setupFromLayout(const Value& itemDescriptor)
{
    int rarity = 0;
    for (const Value& color : LayoutUtil::getArrayValue(itemDescriptor, "rarityColors").items())
        _colors[concat({"card_", rarity++})] = LayoutUtil::readColor(toText(color));
    GachaChestTeaserItem::setupFromLayout(itemDescriptor);
}

void GachaChestTeaserCardItem::setup(const GachaChestItemData& item, const GachaChestTeaserCategoryData& category)
{
    GachaChestTeaserItem::setup(item, category);
    if (const auto color = _colors.find(category.type); color != _colors.end())
        requireLayoutItem<SpriteBase>("card.cardBack")->setColor(color->second);
}

void GachaChestTeaserIconItem::setup(const GachaChestItemData& item, const GachaChestTeaserCategoryData& category)
{
    GachaChestTeaserItem::setup(item, category);
    requireLayoutItem<AwardIcon>("icon")->showImage(category.icon);
}

} // namespace zezuvuro
