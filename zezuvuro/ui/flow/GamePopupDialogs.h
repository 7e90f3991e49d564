#pragma once

#include "zezuvuro/core/dialogs/PopupDialogs.h"

namespace zezuvuro {

/// Forwards each of the model's calls to the open() of its screen.
class GamePopupDialogs : public PopupDialogs {
public:
    bool isHomeScreenOpen() override;
    void rewardDialog(const Gift& gift) override;
    void suitcaseDialog(const Gift& gift) override;
    void open(std::string_view layout, Callback<> onClose) override;
    void ratingsDialog(std::string_view message, Callback<> onShown) override;
    void starterPackPopup(const Ref<PurchasableItemData>& pack, Callback<void(bool isBought)> onClosed) override;
    void purchaseFlow(const Ref<PurchasableItemData>& item, Callback<void(bool)> onEnd) override;
    void openStore(std::string_view focusElement) override;
    void showUpgradeDialog(std::string_view building) override;
    bool canShowChest() override;
    void gachaChestAwardDialog(const OpenedChest& opened, Callback<void(bool isShown)> onReady) override;
    void vehicleExpiryDialog(const Ref<VehicleData>& vehicle, int coins, int experience) override;
    void helpRewardDialog(const Ref<PendingSpiderMiteRewardData>& reward, bool hasHelped) override;
    void chooseAccountDialog(const Value& inserts, Callback<> onDeviceChosen, Callback<> onAccountChosen) override;
    void reconnectDialog() override;
};

} // namespace zezuvuro
