#pragma once

#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

/// Shows what a bundle of the store contains, and its price in the button. Layout "bundleDialog", whose cells are
/// "promoDialogListItem"s.
class BundleDialog : public Dialog {
protected:
    void showBundle(const Ref<PurchasableItemData>& product, WeakCallback<> onBuy);
};

/// Layout "promoDialog".
class PromoDialog : public BundleDialog {
public:
    /// `onBuy` starts the purchase; the dialog closes at once.
    static void open(const Ref<PurchasableItemData>& product, Callback<> onBuy);
};

/// Sells the starter pack, and stays open until it is bought or declined. Layout "starterPackPopup".
class StarterPackPopup : public BundleDialog {
public:
    /// Calls `onClosed` once. If the popup is closed during a purchase, that is when the purchase ends.
    static void open(const Ref<PurchasableItemData>& product, Callback<void(bool isBought)> onClosed);

protected:
    void onCloseClick() override;

private:
    void buy();

    Ref<PurchasableItemData> _product;
    std::shared_ptr<Callback<void(bool)>> _onClosed; // Shared with the purchase, which may outlive the popup.
    bool _isBuying = false;
};

} // namespace zezuvuro
