/*
 * Shows one needed resource as an icon with an amount text, and marks whether the player has
 * enough of it. Both public setups end in setupWithItem, which picks the picture, feeds the
 * tooltip, looks up the owned amount and then writes and colours the text. The box measured in
 * init is shared by all later icons, so init has to run before any setup.
 */
#include "zezuvuro/ui/widget/costs/InputResourceDisplay.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Localization.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/rewards/RewardKind.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/InputResourceData.h"
#include "zezuvuro/data/tooltips/GameTooltips.h"
#include "zezuvuro/ui/widget/fitInBox.h"
#include "zezuvuro/ui/widget/tooltips/TooltipOrigin.h"

namespace zezuvuro {

namespace {

bool isCurrency(RewardType type)
{
    // Currencies take their text colour from a table by item id, while other kinds share one
    // colour for enough.
    return type == "currency" || type == "guano";
}

double ownedAmount(RewardType type, std::string_view item)
{
    // The lookup is optional for a kind. Without one the player counts as having 0, so any
    // quantity above zero shows as missing.
    return type->owned ? type->owned(*CoreEngine::playerInfo(), item) : 0;
}

} // namespace

void InputResourceDisplay::setupFromLayout(const Value& itemDescriptor)
{
    _currencyColors = readCurrencyColors(itemDescriptor);
    _hasMaterialColor = LayoutUtil::getColorValue(itemDescriptor, "hasMaterialColor", white);
    _missingMaterialColor = LayoutUtil::getColorValue(itemDescriptor, "missingMaterialColor", white);
    _checkmarkGap = LayoutUtil::getNumberValue(itemDescriptor, "checkmarkGap", _checkmarkGap);
    _numberFormat = LayoutUtil::getStringValue(itemDescriptor, "numberFormat", "{owned}/{needed}");
    SpriteBase::setupFromLayout(itemDescriptor);
}

void InputResourceDisplay::init()
{
    SpriteBase::init();
    _icon = requireLayoutItem<SpriteBase>("icon");
    _quantity = requireLayoutItem<TextField>("quantity");
    _tooltipOrigin = findLayoutItem<TooltipOrigin>("tooltipOrigin");
    // Measured once, while the icon still has its layout size; measured later, it would depend on
    // the picture shown last. The longer side makes the square, cut to a whole number: 40.6 by 32
    // becomes 40 by 40.
    _iconBox = _icon->getBounds(this);
    _iconBox.width = _iconBox.height = std::trunc(std::max(_iconBox.width, _iconBox.height));
}

void InputResourceDisplay::setupWithInputResource(
    const InputResourceData& inputResource, const std::string& iconOverride)
{
    setupWithItem(inputResource.type(), inputResource.item, toInt32(inputResource.quantity), iconOverride);
}

void InputResourceDisplay::setupWithItem(
    RewardType itemType, std::string_view itemId, int quantity, const std::string& iconOverride)
{
    const bool isOverridden = !iconOverride.empty() && AssetManager::instance()->hasTexture(iconOverride);
    showIcon(isOverridden ? iconOverride : InputResourceData::getIconForInputResource(itemType, itemId));
    if (_tooltipOrigin)
        _tooltipOrigin->setupDataSource(make<TooltipDataSourceInputResource>(itemType, itemId, quantity));

    // The comparison below matches the one in showAmounts, so colour and check mark agree: an
    // owned amount equal to the quantity is enough in both.
    const double owned = ownedAmount(itemType, itemId);
    showAmounts(owned, quantity);
    if (owned < quantity)
        _quantity->setColor(_missingMaterialColor);
    else if (!isCurrency(itemType))
        _quantity->setColor(_hasMaterialColor);
    else if (const auto color = _currencyColors.find(itemId); color != _currencyColors.end())
        _quantity->setColor(color->second);
}

void InputResourceDisplay::showIcon(const std::string& imageName)
{
    // Picture and children both go first, so that nothing of the former item stays when the
    // display is used again. If the new texture is not loaded, the icon remains without a picture.
    _icon->clearImage();
    _icon->removeChildren(0, -1, Then::dispose);
    if (AssetManager::instance()->hasTexture(imageName))
        _icon->setImage(imageName);
    fitInBox(_icon, _iconBox);
    if (!_tooltipOrigin)
        return;
    // The tooltip's origin is centred across the box and covers the middle half of its height: for
    // a box at y 0 and 40 high it starts at 10 and is 20 high.
    _tooltipOrigin->setPosition({_iconBox.center().x - _tooltipOrigin->width() / 2, _iconBox.y + _iconBox.height / 4});
    _tooltipOrigin->setHeight(_iconBox.height / 2);
}

void InputResourceDisplay::showAmounts(double owned, int needed)
{
    const auto number = [](double amount) { return NumberUtils::formatNumber(amount); };
    // All four values are passed and the format picks among them. With 3 owned of 5 needed, capped
    // is 3 and missing is 2; with 7 owned, capped stops at 5.
    _quantity->setText(Localization::parseString(_numberFormat,
        Value::record({{"owned", number(owned)}, {"needed", number(needed)},
            {"capped", number(std::min<double>(owned, needed))}, {"missing", number(needed - owned)}})));

    const bool isEnough = owned >= needed;
    for (const auto& [id, isVisible] :
        {std::pair{"checkmark", isEnough}, {"whenEnough", isEnough}, {"whenMissing", !isEnough}})
        if (const Ref<DisplayObject> item = getLayoutItem(id))
            item->setVisible(isVisible);
    // Text at x 30, 50 wide, with a gap of 4 puts the check mark at 84. With the default gap of 0
    // the mark keeps its place from the layout.
    const double afterText = _quantity->x() + _quantity->width() + _checkmarkGap;
    if (const Ref<DisplayObject> checkmark = getLayoutItem("checkmark"); checkmark && _checkmarkGap > 0)
        checkmark->setX(isEnough ? afterText : 0); // Hidden, it takes no room.
}

} // namespace zezuvuro
