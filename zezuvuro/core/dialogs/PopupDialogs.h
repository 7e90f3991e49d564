#pragma once

#include "base/Callback.h"
#include "base/Value.h"
#include "corvex/core/Runtime.h"
#include "zezuvuro/core/NotBuilt.h"

#include <string>
#include <string_view>

namespace zezuvuro {

using namespace corvex;

struct PurchasableItemData;

/// The dialogs that come by themselves, and those that other dialogs lead to. Titles, messages and buttons are ids of
/// texts, or finished texts. One that is still to be written keeps its message from being shown, and the message comes
/// back with the next start.
class PopupDialogs : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<PopupDialogs> instance() { return Runtime::current().service<PopupDialogs>(); }

    /// Some messages wait for the farm: nothing else may be on the game's layer.
    virtual bool isHomeScreenOpen();

    /// What the player gets when they close it: the dialog grants it.
    struct Gift {
        std::string title = {};
        std::string message = {};
        std::string button = "OK";
        Value rewards = {}; ///< A list of {"type", "item", "quantity"}.
        std::string source = {};
        std::string subSource = {};
        std::string productKey = {}; ///< Of what was bought.
        Callback<> onClose = {};
    };
    virtual void rewardDialog(const Gift& /*gift*/) { notBuilt(); }
    /// For zizazuvi alone.
    virtual void suitcaseDialog(const Gift& /*gift*/) { notBuilt(); }
    /// A layout that needs nothing but itself: "mailListDialog", "dailyRewardDialog", "newsDialog", "privacyDialog".
    virtual void open(std::string_view /*layout*/, Callback<> /*onClose*/) { notBuilt(); }

    /// Asks for one to five stars.
    virtual void ratingsDialog(std::string_view /*message*/, Callback<> /*onShown*/) { notBuilt(); }

    /// The layout "starterPackPopup". Calls when it has closed.
    virtual void starterPackPopup(const Ref<PurchasableItemData>& /*pack*/, Callback<void(bool isBought)> /*onClosed*/)
    {
        notBuilt();
    }
    /// The CornerStore, at an element such as "STORE_ELEMENT_COINS".
    virtual void openStore(std::string_view /*focusElement*/) { notBuilt(); }
    /// The UpgradeDialog for the next level of a building, such as "storage".
    virtual void showUpgradeDialog(std::string_view /*building*/) { notBuilt(); }

    /// Covers the game while saving is tried again and again, until SaveManager tells how that ended. Nothing when it
    /// is there already.
    virtual void reconnectDialog();
};

} // namespace zezuvuro
