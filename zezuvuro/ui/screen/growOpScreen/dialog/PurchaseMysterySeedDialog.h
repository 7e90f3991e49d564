#pragma once

#include "zezuvuro/rules/tryPay.h"
#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

/// Asks whether to buy a mystery seed. Layout "purchaseMysterySeedDialog"; its "confirmButton" is a PriceButton.
class PurchaseMysterySeedDialog : public Dialog {
public:
    /// `onYes` takes the price.
    static void open(const Price& price, const Callback<>& onYes);
};

} // namespace zezuvuro
