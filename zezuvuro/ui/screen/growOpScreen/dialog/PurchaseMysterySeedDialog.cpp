#include "zezuvuro/ui/screen/growOpScreen/dialog/PurchaseMysterySeedDialog.h"

#include "corvex/core/ScreenManager.h"
#include "corvex/utils/Localization.h"
#include "zezuvuro/data/serialization/player/PlayerWallet.h"
#include "zezuvuro/ui/flow/openScreen.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"

namespace zezuvuro {

void PurchaseMysterySeedDialog::open(int cost, Callback<> onConfirm)
{
    openScreen<PurchaseMysterySeedDialog>(
        "purchaseMysterySeedDialog", ScreenManager::SCREEN_LAYER_DIALOG, [=](PurchaseMysterySeedDialog& dialog) {
            dialog.setupDialog(Localization::translate("MYSTERY_SEED_PURCHASE_CONTENT"), onConfirm);
            dialog.requireLayoutItem<PriceButton>("confirmButton")->setPrice(cost, PlayerWallet::CURRENCY_ZIZAZUVI);
        });
}

} // namespace zezuvuro
