/*
 * Fills one requirement tile with a name, a picture, an amount and a check mark. Both public
 * setups, one for an item and one for a currency, work out whether the player has enough and pass
 * plain values to show(), the one place that touches those widgets. init() must have run before
 * either, since it finds the picture that show() uses.
 */
#include "zezuvuro/ui/widget/costs/RequirementItem.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Localization.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/InputResourceData.h"
#include "zezuvuro/data/tooltips/GameTooltips.h"
#include "zezuvuro/ui/widget/tooltips/TooltipOrigin.h"

namespace zezuvuro {

void RequirementItem::setupFromLayout(const Value& itemDescriptor)
{
    // The fields' present values serve as defaults, so a layout without these keys keeps 100 by
    // 100.
    _maxIconWidth = LayoutUtil::getNumberValue(itemDescriptor, "maxIconWidth", _maxIconWidth);
    _maxIconHeight = LayoutUtil::getNumberValue(itemDescriptor, "maxIconHeight", _maxIconHeight);
    SpriteBase::setupFromLayout(itemDescriptor);
}

void RequirementItem::init()
{
    SpriteBase::init();
    _itemImage = requireLayoutItem<SpriteBase>("itemImage");
    requireLayoutItem<TextField>("amountText");
    requireLayoutItem<DisplayObject>("checkmark");
}

void RequirementItem::setup(const Ref<ItemObject>& item)
{
    _item = item;
    const int owned = item->getOwnedQuantity();
    // Owning exactly the required quantity counts as enough: 3 of 10 reads "3/10" in red, 10 of 10
    // is green. An item without data is labelled with its id.
    show(item->itemData() ? item->name() : item->id, item->icon(), concat({owned, "/", item->quantity}),
        owned >= item->quantity);
    if (const auto origin = _itemImage->findLayoutItem<TooltipOrigin>("tooltipOrigin"))
        origin->setupDataSource(make<TooltipDataSourceInputResource>(item->type(), item->id, item->quantity));
}

void RequirementItem::setupCurrencyRequirement(std::string_view currencyType, int quantity)
{
    // Cleared so that item() does not go on returning the item of an earlier setup().
    _item = nullptr;
    show(Localization::translate(currencyType), InputResourceData::getIconForInputResource("currency", currencyType),
        concat({quantity}), CoreEngine::playerInfo()->hasCurrency(currencyType, quantity));
}

void RequirementItem::show(const std::string& name, const std::string& icon, const std::string& amount, bool isEnough)
{
    if (const auto nameField = findLayoutItem<TextField>("itemName"))
        nameField->setText(name);
    _itemImage->setImage(AssetManager::instance()->hasTexture(icon) ? icon : "");
    // Stretched only if there is a picture. Width and height are set separately, so its
    // proportions are not kept.
    if (_itemImage->image()) {
        _itemImage->setWidth(_maxIconWidth);
        _itemImage->setHeight(_maxIconHeight);
    }
    const auto amountField = requireLayoutItem<TextField>("amountText");
    amountField->setText(amount);
    amountField->setColor(isEnough ? ENOUGH_COLOR : MISSING_COLOR);
    getLayoutItem("checkmark")->setVisible(isEnough);
}

void RequirementItem::setDebugText(const std::string& text)
{
    requireLayoutItem<TextField>("debugText")->setText(text);
}

} // namespace zezuvuro
