#pragma once

#include "zezuvuro/ui/dialog/gachaChest/GachaChestBaseInfoDialog.h"

namespace zezuvuro {

/// Shows a chest from the gift box before it is opened. Layout "gachaChestClaimInfoDialog", with a "claimButton".
class GachaChestClaimInfoDialog : public GachaChestBaseInfoDialog {
public:
    /// `onClaim` is called at most once, and has the chest opened.
    static ScreenHandle open(std::string_view chestId, Callback<> onClaim);

    void init() override;

private:
    void enableButtons() override { _claimButton->setEnabled(true); }
    void onClaimButtonPressed();

    Ref<ButtonBase> _claimButton;
};

} // namespace zezuvuro
