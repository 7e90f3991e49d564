#pragma once

#include "corvex/ui/screen/ScreenBase.h"
#include "zezuvuro/ui/flow/LevelUpQueue.h"

namespace zezuvuro {

/// Shows a new level with its rewards. Closing it grants them, and lets the game save again.
///
/// Items: "levelText", "confirmButton", and "rewardsList", in whose middle each reward is a "rewardListItem" with
/// "icon", "amountText" and "rewardText". What the level unlocks is not shown yet.
class LevelUpRewardsDialog : public ScreenBase, public ILevelUpDialog {
public:
    LevelUpRewardsDialog() { _isModal = true; }

    void init() override;
    void setLevel(int level, Callback<> onClose) override;

protected:
    void onDispose() override;

private:
    void displayRewards();
    void onBackKey();
    void close();

    int _level = 0;
    Callback<> _onClose; // Gone once the rewards are granted.
};

} // namespace zezuvuro
