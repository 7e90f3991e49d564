#pragma once

#include "base/Error.h"
#include "base/Hold.h"
#include "base/Value.h"
#include "corvex/core/Runtime.h"

#include <string>
#include <string_view>

namespace zezuvuro {

using namespace corvex;

class ConsolidatedAwards;
struct GachaChestData;
struct PendingSpiderMiteRewardData;
struct PurchasableItemData;
struct VehicleData;

/// The screens that the model opens. The model includes nothing of `ui`, so it calls them through this interface, which
/// GamePopupDialogs in `ui/flow` implements. Code in `ui` calls a screen's own open() instead.
///
/// Titles, messages and buttons are text ids or finished texts.
class PopupDialogs : public Object {
public:
    static constexpr Life life = Life::process;
    /// Throws if none was provided to the runtime.
    static Ref<PopupDialogs> instance()
    {
        if (Ref<PopupDialogs> provided = Runtime::current().serviceIfMade<PopupDialogs>())
            return provided;
        throw Error("No PopupDialogs were provided to the runtime.");
    }

    /// True if the home map is the current screen of the game layer.
    virtual bool isHomeScreenOpen() = 0;

    // Messages

    /// Rewards that a dialog shows, and grants when it is closed.
    struct Gift {
        std::string title = {};
        std::string message = {};
        std::string button = "OK";
        Value rewards = {}; ///< A list of {"type", "item", "quantity"}.
        std::string source = {};
        std::string subSource = {};
        std::string productKey = {}; ///< Of the purchase that brought the rewards, if any.
        Callback<> onGranted =
            {}; ///< In the same save as the rewards: here the message that brought them is ticked off.
        Callback<> onClose = {};
    };
    virtual void rewardDialog(const Gift& gift) = 0;
    /// For a gift of zizazuvi only.
    virtual void suitcaseDialog(const Gift& gift) = 0;
    /// For dialogs without arguments: "mailListDialog", "dailyRewardDialog", "newsDialog", "privacyDialog".
    virtual void open(std::string_view layout, Callback<> onClose) = 0;
    /// Asks for one to five stars.
    virtual void ratingsDialog(std::string_view message, Callback<> onShown) = 0;

    // Buying

    virtual void starterPackPopup(const Ref<PurchasableItemData>& pack, Callback<void(bool isBought)> onClosed) = 0;
    virtual void purchaseFlow(const Ref<PurchasableItemData>& item, Callback<void(bool isBought)> onEnd) = 0;
    /// Opens the corner store at an element such as "STORE_ELEMENT_COINS".
    virtual void openStore(std::string_view focusElement) = 0;
    /// Offers the next level of a building such as "storage", or to speed up the work on it.
    virtual void showUpgradeDialog(std::string_view building) = 0;

    // Chests and vehicles

    /// True if a chest may open over what is on screen: the farm, the grow room, the store, the gift box, or a dialog
    /// about chests.
    virtual bool canShowChest() = 0;
    struct OpenedChest {
        Ref<GachaChestData> chest;
        Ref<ConsolidatedAwards> awards; ///< Granted already.
        std::string productKey;         ///< Empty for a chest that was not bought.
        Callback<void(std::string_view productKey)> buyAgain;
        Ref<Hold> levelUpBlock; ///< The dialogs keep it until the player has seen all rewards.
    };
    /// Shows the awards one by one and then their summary. Calls `onReady` once.
    virtual void gachaChestAwardDialog(const OpenedChest& opened, Callback<void(bool isShown)> onReady) = 0;
    /// Shows what the jobs of an expired rental have paid, when it has its turn: see Turns.
    virtual void vehicleExpiryDialog(const Ref<VehicleData>& vehicle, int coins, int experience) = 0;

    // The grow room

    /// Thanks the player for helping on a friend's farm, or for the visit. `reward` is granted already, and may be
    /// null.
    virtual void helpRewardDialog(const Ref<PendingSpiderMiteRewardData>& reward, bool hasHelped) = 0;

    // Accounts

    /// Asks which of two farms to keep: the device's, or the social account's. There is no way around the question.
    virtual void chooseAccountDialog(const Value& inserts, Callback<> onDeviceChosen, Callback<> onAccountChosen) = 0;

    // Saving

    /// Covers the game while a save is retried, until it succeeds or fails for good. Does nothing if it shows already.
    virtual void reconnectDialog() = 0;
};

} // namespace zezuvuro
