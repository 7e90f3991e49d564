#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

struct PurchasableItemData;

/// Offers a golden pot for real money. It is gone while the purchase runs.
///
/// Layout "upgradePotDialog". Items: "title", "content", and the PriceButton "confirmButton".
class PurchasePotUpgradeDialog : public Dialog {
public:
    /// The product needs a price. `onEnded` is called when the dialog is closed, or the purchase has ended either way.
    static void open(const Ref<PurchasableItemData>& product, WeakCallback<> onEnded);

private:
    void setup(const Ref<PurchasableItemData>& product, const WeakCallback<>& onEnded);
};

} // namespace zezuvuro
