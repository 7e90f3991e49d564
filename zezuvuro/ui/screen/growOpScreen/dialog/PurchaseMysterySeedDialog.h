#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

/// Asks whether to buy a mystery seed. Layout "purchaseMysterySeedDialog"; its "confirmButton" is a PriceButton.
class PurchaseMysterySeedDialog : public Dialog {
public:
    /// `onConfirm` takes the zizazuvi.
    static void open(int cost, Callback<> onConfirm);
};

} // namespace zezuvuro
