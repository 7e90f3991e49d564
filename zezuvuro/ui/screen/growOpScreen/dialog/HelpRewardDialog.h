#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

struct PendingSpiderMiteRewardData;

/// Shows what the player got on a friend's farm, or that a mite's reward has no room at home. It grants nothing.
///
/// Layout "helpRewardDialog". Items: "title", "subTitle", the AwardIcon "icon", "content", and the buttons
/// "confirmButton", "closeButton", "upgradeButton" and "denyButton".
class HelpRewardDialog : public Dialog {
public:
    enum State { STATE_HELP_PLANT, STATE_VISIT, STATE_NO_ROOM };

    /// `reward` may be null: then the dialog only thanks.
    static void open(const Ref<PendingSpiderMiteRewardData>& reward, State state);
    /// Leads to the upgrade of the store that is full, or throws the reward away.
    static void openNoRoom(const Ref<PendingSpiderMiteRewardData>& reward, Callback<> onDiscard);

private:
    void setupReward(const Ref<PendingSpiderMiteRewardData>& reward, State state);
};

} // namespace zezuvuro
