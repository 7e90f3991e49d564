#include "zezuvuro/ui/screen/growOpScreen/dialog/PurchaseMysterySeedDialog.h"

#include "corvex/core/ScreenManager.h"
#include "corvex/utils/Localization.h"
#include "zezuvuro/ui/flow/openScreen.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"

namespace zezuvuro {

void PurchaseMysterySeedDialog::open(const Price& price, const Callback<>& onYes)
{
    openScreen<PurchaseMysterySeedDialog>(
        "purchaseMysterySeedDialog", ScreenManager::SCREEN_LAYER_DIALOG, [=](PurchaseMysterySeedDialog& dialog) {
            dialog.setupDialog(Localization::translate("MYSTERY_SEED_PURCHASE_CONTENT"), onYes);
            dialog.requireLayoutItem<PriceButton>("confirmButton")->setPrice(price.amount, price.currency);
        });
}

} // namespace zezuvuro
