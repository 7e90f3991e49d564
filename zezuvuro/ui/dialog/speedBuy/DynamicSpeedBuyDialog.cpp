#include "zezuvuro/ui/dialog/speedBuy/DynamicSpeedBuyDialog.h"

#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/rules/Shortfall.h"
#include "zezuvuro/ui/dialog/speedBuy/costCells.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"

namespace zezuvuro {

void DynamicSpeedBuyDialog::open(MissingItemsOffer offer, std::string_view layer)
{
    askToPay(offer.deal(StarterPack::skip), [=](const Price& price, const Callback<>& onYes) {
        ZeZuvuroSounds::refuse();
        openScreen<DynamicSpeedBuyDialog>("dynamicSpeedBuyDialog", layer, [=](DynamicSpeedBuyDialog& dialog) {
            dialog._confirmCallback = onYes;
            dialog.show(offer, price);
        });
    });
}

void DynamicSpeedBuyDialog::init()
{
    Dialog::init();
    _rows = DialogRows(*this, {"content", "materialGrid", "currencyGrid"});
    bindConfirmButton("btnYes");
}

void DynamicSpeedBuyDialog::show(const MissingItemsOffer& offer, const Price& price)
{
    const Shortfall shortfall(offer.costs);
    std::vector<InputResourceData> lacking = shortfall.costs();
    std::erase_if(lacking, [&](const InputResourceData& cost) {
        return !std::ranges::count(shortfall.missing(), cost.item, &InputResourceData::item);
    });
    showCostCells(*this, lacking, {"inputResourceMissingMaterialDisplay", "inputResourceMissingCurrencyDisplay"});
    _contentText->setTextId(offer.content.empty() ? "BUY_MISSING_RESOURCES_CONTENT" : offer.content);
    requireLayoutItem<PriceButton>("btnYes")->setPrice(price.amount, price.currency);
    _rows.fit();
}

} // namespace zezuvuro
