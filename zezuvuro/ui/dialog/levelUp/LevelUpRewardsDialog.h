#pragma once

#include "zezuvuro/ui/dialog/rewards/RewardCardsDialog.h"

namespace zezuvuro {

class WaitingReward;

/// Announces a new level and its rewards. Closing it grants them and flies them from their cards. They arrive also if
/// the dialog cannot be opened or is taken away. What follows is up to the LevelUpQueue.
/// Layout "levelUpRewardsDialog", with the text "levelText" besides the items of the base.
class LevelUpRewardsDialog : public RewardCardsDialog {
public:
    struct Request {
        int level = 0;
        Callback<> onCollected = {}; ///< Called after the grant, while the dialog is still open.
    };
    /// The dialog waits behind all other confirmations.
    static void open(Request request);

private:
    void show(const Request& request);
    void onConfirmClick() override;
    std::vector<Ref<WaitingReward>> showFlights() const;
    void collect();
    void onDispose() override;

    Request _request;
    std::vector<Ref<AwardData>> _rewards;
    bool _isCollected = false;
};

} // namespace zezuvuro
