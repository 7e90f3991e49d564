#include "zezuvuro/ui/dialog/upgrade/MaterialListItem.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/tooltips/GameTooltips.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/tooltips/TooltipOrigin.h"

namespace zezuvuro {

namespace {

std::string shortAmount(int amount)
{
    const std::string whole = NumberUtils::formatNumber(amount);
    return whole.size() > 5 ? NumberUtils::formatNumber(amount / 1000.0) + "k" : whole;
}

} // namespace

void MaterialListItem::setupFromLayout(const Value& itemDescriptor)
{
    _shortColor = LayoutUtil::getColorValue(itemDescriptor, "shortColor", _shortColor);
    _metColor = LayoutUtil::getColorValue(itemDescriptor, "metColor", _metColor);
    SpriteBase::setupFromLayout(itemDescriptor);
}

void MaterialListItem::setItemInfo(const ItemData& item, int quantityRequired, Amount amount)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const int owned =
        item.isMaterial() ? player->getNumOfStorageItem(item.key()) : player->getNumOfStashItem(item.key());
    show(item.type, item.key(), quantityRequired, owned >= quantityRequired,
        amount == Amount::missing ? concat({"*", quantityRequired - owned}) : concat({owned, "/", quantityRequired}));
}

void MaterialListItem::setCurrencyItemInfo(std::string_view currency, int quantityRequired)
{
    show("currency", currency, quantityRequired, CoreEngine::playerInfo()->hasCurrency(currency, quantityRequired),
        shortAmount(quantityRequired));
}

void MaterialListItem::show(
    std::string_view type, std::string_view id, int quantityRequired, bool isMet, const std::string& amount)
{
    requireLayoutItem<AwardIcon>("itemImage")->show(type, id);
    const auto text = requireLayoutItem<TextField>("itemAmountText");
    text->setText(amount);
    text->setColor(isMet ? _metColor : _shortColor);
    for (const auto& [look, isShown] : {std::pair{"met", isMet}, {"checkmark", isMet}, {"short", !isMet}})
        if (const Ref<DisplayObject> item = getLayoutItem(look))
            item->setVisible(isShown);
    if (const auto tooltip = findLayoutItem<TooltipOrigin>("tooltipOrigin"))
        tooltip->setupDataSource(make<TooltipDataSourceInputResource>(type, id, quantityRequired));
}

void MaterialListItem::setIndividual()
{
    const auto small = requireLayoutItem<TextField>("itemAmountText");
    const auto large = requireLayoutItem<SpriteBase>("individual");
    large->requireLayoutItem<TextField>("amount")->setText(small->text());
    large->setVisible(true);
    small->setVisible(false);
    getLayoutItem("short.pill")->setVisible(false);
    setX(x() - (large->bounds().right() - getLayoutItem("short.cell")->width()) / 2);
}

} // namespace zezuvuro
