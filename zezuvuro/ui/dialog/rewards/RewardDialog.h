#pragma once

#include "zezuvuro/core/dialogs/PopupDialogs.h"
#include "zezuvuro/ui/dialog/GenericDialog.h"

#include <vector>

namespace zezuvuro {

struct AwardData;

/// Hands over rewards from outside the usual play: messages, purchases, videos, tutorials. It lists their names under a
/// message, and grants them when it is closed, whichever way. Layout "rewardDialog".
///
/// To grant a list without the dialog, call awardAndCreateFloatingRewards().
class RewardDialog : public GenericDialog {
public:
    struct Request {
        std::string title = {};
        std::string message = {};
        std::string button = "OK";
        std::vector<Ref<AwardData>> rewards = {};
        std::string source = {}; ///< Rewards from "credit" and "global" go to the gift box.
        std::string subSource = {};
        Ref<PurchasableItemData> purchasableItem = nullptr; ///< Its purchase is counted with the grant.
        bool isGranted = false;
        Callback<> onGranted = {}; ///< In the same save as the rewards.
        Callback<> onCollected = {};
    };
    static void open(Request request);
    /// For the gift of a message. A reward that cannot be read is logged and left out.
    static void openGift(const PopupDialogs::Gift& gift);
    /// Grants and saves at once, and then only lists what has arrived. For credits that are reported a single time.
    static void openCredit(const PopupDialogs::Gift& gift);

private:
    void show(const Request& request);
    void okay() override { answer(method<&RewardDialog::giveRewards>(this)); }
    void close() override { okay(); } // Paid goods must not be declined by accident.
    void giveRewards();
    void onDispose() override;

    Request _request;
};

} // namespace zezuvuro
