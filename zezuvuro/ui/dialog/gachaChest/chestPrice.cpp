#include "zezuvuro/ui/dialog/gachaChest/chestPrice.h"

#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"

namespace zezuvuro {

bool hasPrice(const PurchasableItemData& product)
{
    return product.vendorData || as<PurchasableSoftCurrencyData>(product.clientData);
}

Ref<ButtonBase> showPrice(SpriteBase& buttons, const PurchasableItemData& product)
{
    const auto inGame = as<PurchasableSoftCurrencyData>(product.clientData);
    const auto button =
        buttons.requireLayoutItem<PriceButton>(inGame && inGame->currency == "zizazuvi" ? "premium" : "plain");
    if (hasPrice(product))
        button->setPrice(product);
    button->setEnabled(hasPrice(product));
    button->setVisible(true);
    return button;
}

} // namespace zezuvuro
