#include "zezuvuro/ui/dialog/offers/PotbuckPipePurchaseDialog.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"

namespace zezuvuro {

void PotbuckPipePurchaseDialog::open(const Ref<PurchasableItemData>& product, Callback<void(bool)> onPurchaseEnded)
{
    openScreen<PotbuckPipePurchaseDialog>(
        "potbuckPipePurchaseDialog", SCREEN_LAYER_CONFIRMATION, [=](PotbuckPipePurchaseDialog& dialog) {
            dialog.requireLayoutItem<TextField>("amountText")
                ->setTextString(CoreEngine::playerInfo()->getPotbuckPipeBalanceText());
            dialog.requireLayoutItem<PriceButton>("confirmButton")->setPrice(*product);
            dialog._confirmCallback =
                unowned([=] { PurchasableItemManager::instance()->startPurchaseFlow(product, onPurchaseEnded); });
        });
}

} // namespace zezuvuro
