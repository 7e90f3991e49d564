#pragma once

#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

/// Offers the zizazuvi that have collected in the pipe. It closes when the purchase starts, and only reports its end:
/// the balance is paid out when the purchase is settled. Layout "potbuckPipePurchaseDialog".
class PotbuckPipePurchaseDialog : public Dialog {
public:
    static void open(const Ref<PurchasableItemData>& product, Callback<void(bool isBought)> onPurchaseEnded);
};

} // namespace zezuvuro
