/*
 * Lays out a price with an optional currency marker inside a greatest width and a fixed height.
 * Nearly every change ends in invalidate, which first settles the marker, then gives the price
 * text the room that is left and fits the bounds around both. The colour depends on the currency
 * and, if asked for, on whether the player can pay. The setters that lay out again use the
 * children found in init, so they must come after it.
 */
#include "zezuvuro/ui/widget/costs/PriceDisplayField.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"

#include <cmath>

namespace zezuvuro {

namespace {

/// Makes the box as wide as its text, but no wider than `maxWidth`.
void narrowToText(TextField& field, double maxWidth)
{
    // Opened to the full width first, so that the text is not measured inside the narrow box of
    // the former price.
    field.setWidth(maxWidth);
    // Rounded up with 2 to spare: a text 41.3 wide gets a box of 44.
    field.setWidth(std::min(maxWidth, std::ceil(field.textBounds().width) + 2));
}

} // namespace

void PriceDisplayField::setupFromLayout(const Value& itemDescriptor)
{
    _currencyColors = readCurrencyColors(itemDescriptor);
    _cannotPurchaseColor = LayoutUtil::getColorValue(itemDescriptor, "cannotPurchaseColor", white);
    _maxWidth = LayoutUtil::getIntValue(itemDescriptor, "maxWidth", _maxWidth);
    _maxHeight = LayoutUtil::getIntValue(itemDescriptor, "maxHeight", _maxHeight);
    _isDynamicColor = LayoutUtil::getBooleanValue(itemDescriptor, "isDynamicColor");
    _showCurrency = LayoutUtil::getBooleanValue(itemDescriptor, "showCurrency");
    requireWiderThanHigh();
    SpriteBase::setupFromLayout(itemDescriptor);
}

void PriceDisplayField::init()
{
    SpriteBase::init();
    _bounds = requireLayoutItem<DisplayObject>("bounds");
    _priceText = requireLayoutItem<TextField>("priceText");
    _currencyText = requireLayoutItem<TextField>("currencyText");
    _currencyIcon = requireLayoutItem<SpriteBase>("currencyIcon");
    invalidate();
}

void PriceDisplayField::requireWiderThanHigh() const
{
    // The marker can take up to _maxHeight of the width, so equal limits could leave no room for
    // the price. Limits of 100 and 30 leave it at least 70.
    if (_maxWidth <= _maxHeight)
        throw Error(
            "PriceDisplayField: Max width (", _maxWidth, ") must be greater than max height (", _maxHeight, ")");
}

void PriceDisplayField::setPrice(double price, std::string_view currency)
{
    _price = price;
    _currency = currency;
    // Tested again here, since the limits can have changed after the layout was read.
    requireWiderThanHigh();
    invalidate();
}

void PriceDisplayField::invalidate()
{
    // Has to come first: it decides whether the icon is visible, which sets the start of the price
    // text, and how much width is taken. With limits of 100 and 30 and an icon, a text 44 wide
    // starts at 30 and the bounds become 74 wide.
    const double reserved = showCurrencyMarker();
    _priceText->setText(formatPrice(_price, _currency));
    _priceText->setX(_currencyIcon->visible() ? _maxHeight : 0);
    _priceText->setHeight(_maxHeight);
    narrowToText(*_priceText, _maxWidth - reserved);
    _bounds->setWidth(reserved + _priceText->width());
    _bounds->setHeight(_maxHeight);
    updatePriceColor();
    // Sets the same percentage again, so that the pivot fits the new width.
    setPivotXPercent(pivotXPercent());
    refreshLayout();
}

double PriceDisplayField::showCurrencyMarker()
{
    // A price of zero shows no marker and reserves no width.
    const bool isShown = _showCurrency && _price > 0;
    const std::string icon = priceIconOf(_currency);
    // At most one of the two markers is visible: the icon if the currency has one, otherwise the
    // currency's name as text.
    _currencyIcon->setVisible(isShown && !icon.empty());
    _currencyText->setVisible(isShown && icon.empty());
    _currencyIcon->setImage(_currencyIcon->visible() ? icon : "");
    _currencyText->setText(_currencyText->visible() ? _currency : "");
    _currencyText->setHeight(_maxHeight);
    narrowToText(*_currencyText, _maxHeight);
    if (!_currencyIcon->visible())
        return isShown ? _currencyText->width() : 0;
    _currencyIcon->setWidth(_maxHeight);
    _currencyIcon->setHeight(_maxHeight);
    return _maxHeight;
}

void PriceDisplayField::updatePriceColor()
{
    const auto color = _currencyColors.find(_currency);
    if (color == _currencyColors.end())
        return _priceText->setColor(white);
    // The balance is looked up when this runs, and just for dynamic colour with a price above
    // zero.
    const bool isLacking = _isDynamicColor && _price > 0 && !CoreEngine::playerInfo()->hasCurrency(_currency, _price);
    _priceText->setColor(isLacking ? _cannotPurchaseColor : color->second);
}

void PriceDisplayField::setMaxWidth(int maxWidth)
{
    _maxWidth = maxWidth;
    invalidate();
}

void PriceDisplayField::setMaxHeight(int maxHeight)
{
    _maxHeight = maxHeight;
    invalidate();
}

void PriceDisplayField::setIsDynamicColor(bool isDynamicColor)
{
    _isDynamicColor = isDynamicColor;
    // This setting changes no sizes, so a new colour is enough and the layout stays.
    updatePriceColor();
}

void PriceDisplayField::setShowCurrency(bool showCurrency)
{
    _showCurrency = showCurrency;
    invalidate();
}

} // namespace zezuvuro
