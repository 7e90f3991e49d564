#pragma once

#include "zezuvuro/ui/dialog/gachaChest/GachaChestBaseInfoDialog.h"

namespace zezuvuro {

struct PurchasableItemData;

/// Offers a chest of the store: for its price, for free, or for free after a wait. Layout
/// "gachaChestPurchaseInfoDialog". Tutorials know it as "gachaChestInfoDialog".
///
/// Further items: "buyButton" (see showPrice()), "claimButton", and "timerBackground" with "timerText".
class GachaChestPurchaseInfoDialog : public GachaChestBaseInfoDialog {
public:
    struct Request {
        std::string chestId;
        Ref<PurchasableItemData> product;
        /// Starts the purchase or the free claim. The player can try again after it has called `onRefused`.
        Callback<void(Callback<> onRefused)> onPurchase;
    };
    static void open(Request request);

    void init() override;
    void onUpdateAfterChildren(double millis) override;

    const Ref<ButtonBase>& claimButton() const { return _claimButton; }
    const Ref<ButtonBase>& closeButton() const { return _closeButton; }

private:
    void setupPurchase(const Request& request);
    void showWaitForFreeChest();
    void enableButtons() override;
    void onBuyButtonPressed();

    Ref<PurchasableItemData> _product;
    Callback<void(Callback<> onRefused)> _onPurchase;
    Ref<ButtonBase> _claimButton;
    Ref<ButtonBase> _button; // The one that gets this chest.
    Ref<SpriteBase> _timer;
};

} // namespace zezuvuro
