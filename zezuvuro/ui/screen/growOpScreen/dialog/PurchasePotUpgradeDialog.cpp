#include "zezuvuro/ui/screen/growOpScreen/dialog/PurchasePotUpgradeDialog.h"

#include "base/Text.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/ui/flow/openScreen.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"

namespace zezuvuro {

void PurchasePotUpgradeDialog::open(const Ref<PurchasableItemData>& product, WeakCallback<> onEnded)
{
    openScreen<PurchasePotUpgradeDialog>("upgradePotDialog", ScreenManager::SCREEN_LAYER_DIALOG,
        [=](PurchasePotUpgradeDialog& dialog) { dialog.setup(product, onEnded); }, {.onFailed = unowned(onEnded)});
}

void PurchasePotUpgradeDialog::setup(const Ref<PurchasableItemData>& product, const WeakCallback<>& onEnded)
{
    const auto buy = [product, onEnded] {
        PurchasableItemManager::instance()->startPurchaseFlow(product, unowned([onEnded](bool) { onEnded(); }));
    };
    setupDialog(product->clientData->description(), unowned(buy), unowned(onEnded));
    requireLayoutItem<TextField>("title")->setTextString(product->clientData->title());
    requireLayoutItem<PriceButton>("confirmButton")->setPrice(*product);
}

} // namespace zezuvuro
