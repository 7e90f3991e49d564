#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/ui/widget/costs/prices.h"

namespace corvex {
class TextField;
}

namespace zezuvuro {

using namespace corvex;

/// A price with its currency's icon or code, as wide as it needs. It can turn red while the player cannot afford it.
/// Layout "priceDisplay". For a price in a button see PriceButton.
///
/// Children: "bounds", "priceText", "currencyText", "currencyIcon". Layout keys: "maxWidth" (400), "maxHeight" (100,
/// also the icon's side), "showCurrency", "isDynamicColor", "coinsColor", "zizazuviColor", "guanoColor",
/// "cannotPurchaseColor".
class PriceDisplayField : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// In "coins", "zizazuvi", "guano", or the code of real money. 0 reads "Free".
    void setPrice(double price, std::string_view currency);
    /// For when the player's balance has changed.
    void updatePriceColor();
    void invalidate();

    void setMaxWidth(int maxWidth);
    void setMaxHeight(int maxHeight);
    void setIsDynamicColor(bool isDynamicColor);
    void setShowCurrency(bool showCurrency);

private:
    void requireWiderThanHigh() const;
    /// Returns the width that it takes.
    double showCurrencyMarker();

    Ref<DisplayObject> _bounds;
    Ref<TextField> _priceText;
    Ref<TextField> _currencyText;
    Ref<SpriteBase> _currencyIcon;
    CurrencyColors _currencyColors;
    Color _cannotPurchaseColor = white;
    int _maxWidth = 400;
    int _maxHeight = 100;
    bool _isDynamicColor = false;
    bool _showCurrency = false;
    double _price = 0;
    std::string _currency = "coins";
};

} // namespace zezuvuro
