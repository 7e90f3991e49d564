#include "zezuvuro/ui/dialog/account/AccountDeleteDoneDialog.h"

#include "zezuvuro/core/backend/AccountDeletion.h"
#include "zezuvuro/ui/flow/openScreen.h"

namespace zezuvuro {

void AccountDeleteDoneDialog::open(Callback<> completion)
{
    const auto fill = [completion](AccountDeleteDoneDialog& dialog) {
        const auto text = AccountDeletion::getFirebaseRemoteString;
        dialog.setup({.titleStringId = text("ACCT_DELETION_DELETED_TITLE"),
            .contentStringId = text("ACCT_DELETION_DELETED_BODY"),
            .btnYesStringId = text("ACCT_DELETION_DELETED_OK_BUTTON"),
            .yesCallback = completion});
    };
    openScreen<AccountDeleteDoneDialog>("embededAccountDeletedDialog", SCREEN_LAYER_CONFIRMATION, fill);
}

} // namespace zezuvuro
