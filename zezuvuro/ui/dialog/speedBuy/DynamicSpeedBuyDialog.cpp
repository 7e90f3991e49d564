#include "zezuvuro/ui/dialog/speedBuy/DynamicSpeedBuyDialog.h"

#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/rules/Shortfall.h"
#include "zezuvuro/rules/tryPay.h"
#include "zezuvuro/ui/dialog/speedBuy/costCells.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"

namespace zezuvuro {

void DynamicSpeedBuyDialog::open(MissingItemsOffer offer, std::string_view layer)
{
    if (!Shortfall(offer.costs).hasSomethingToBuy())
        return offer.skip();
    ZeZuvuroSounds::refuse();
    openScreen<DynamicSpeedBuyDialog>("dynamicSpeedBuyDialog", layer,
        [offer = std::move(offer)](DynamicSpeedBuyDialog& dialog) { dialog.show(offer); });
}

void DynamicSpeedBuyDialog::init()
{
    Dialog::init();
    _rows = DialogRows(*this, {"content", "materialGrid", "currencyGrid"});
    onTap("btnYes", method<&DynamicSpeedBuyDialog::buy>(this));
}

void DynamicSpeedBuyDialog::onDispose()
{
    _offer = {};
    Dialog::onDispose();
}

void DynamicSpeedBuyDialog::show(MissingItemsOffer offer)
{
    _offer = std::move(offer);
    const Shortfall shortfall(_offer.costs);
    std::vector<InputResourceData> lacking = shortfall.costs();
    std::erase_if(lacking, [&](const InputResourceData& cost) {
        return !std::ranges::count(shortfall.missing(), cost.item, &InputResourceData::item);
    });
    showCostCells(*this, lacking, {"inputResourceMissingMaterialDisplay", "inputResourceMissingCurrencyDisplay"});
    _contentText->setTextId(_offer.content.empty() ? "BUY_MISSING_RESOURCES_CONTENT" : _offer.content);
    _shownPrice = shortfall.price();
    requireLayoutItem<PriceButton>("btnYes")->setPrice(_shownPrice, PlayerWallet::CURRENCY_ZIZAZUVI);
    _rows.fit();
}

void DynamicSpeedBuyDialog::buy()
{
    answer(unowned([offer = _offer, price = _shownPrice] { offer.accept(price, StarterPack::skip); }));
}

} // namespace zezuvuro
