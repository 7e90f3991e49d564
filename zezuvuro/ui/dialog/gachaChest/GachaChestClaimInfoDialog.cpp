#include "zezuvuro/ui/dialog/gachaChest/GachaChestClaimInfoDialog.h"

namespace zezuvuro {

ScreenHandle GachaChestClaimInfoDialog::open(std::string_view chestId, Callback<> onClaim)
{
    const auto setupClaim = [id = std::string(chestId), onClaim](GachaChestClaimInfoDialog& dialog) {
        dialog._confirmCallback = onClaim;
        dialog.setupBase(id);
    };
    return openScreen<GachaChestClaimInfoDialog>("gachaChestClaimInfoDialog", SCREEN_LAYER_CONFIRMATION, setupClaim);
}

void GachaChestClaimInfoDialog::init()
{
    GachaChestBaseInfoDialog::init();
    _claimButton = onTap("claimButton", method<&GachaChestClaimInfoDialog::onClaimButtonPressed>(this));
    _claimButton->setEnabled(false);
}

void GachaChestClaimInfoDialog::onClaimButtonPressed()
{
    _claimButton->setEnabled(false);
    _confirmCallback.callOnce();
}

} // namespace zezuvuro
