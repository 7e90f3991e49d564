#pragma once

#include "zezuvuro/core/dialogs/PopupDialogs.h"
#include "zezuvuro/ui/dialog/rewards/RewardCardsDialog.h"

namespace zezuvuro {

class RewardDelivery;

/// Hands over rewards from outside the usual play: messages, purchases, videos, tutorials. It shows them under a
/// message, and grants them when it is closed, whichever way, or at once if it cannot be opened.
///
/// Layout "rewardDialog". Items: those of a RewardCardsDialog, with "btnYes" for its button; "title", "content", and
/// "noTitle", an ornament for the place of an empty title.
///
/// To grant a list without the dialog, call awardAndCreateFloatingRewards().
class RewardDialog : public RewardCardsDialog {
public:
    struct Request {
        std::string title = {};
        std::string message = {};
        std::string button = "OK";
        Ref<RewardDelivery> delivery;
    };
    static void open(Request request);
    /// For the gift of a message.
    static void openGift(const PopupDialogs::Gift& gift);
    /// Grants and saves at once, and then only lists what has arrived. For credits that are reported a single time.
    static void openCredit(const PopupDialogs::Gift& gift);

    void init() override;

private:
    void show(const Request& request);
    void onConfirmClick() override;
    void onDispose() override;

    Ref<RewardDelivery> _delivery;
};

} // namespace zezuvuro
