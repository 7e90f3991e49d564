#pragma once

#include "corvex/ui/dialog/DialogBase.h"
#include "zezuvuro/core/backend/AccountDeletion.h"

namespace zezuvuro {

/// Tells that the account is gone. Its one button runs the completion.
class AccountDeleteDoneDialog : public DialogBase, public IDeletionNotice {
public:
    AccountDeleteDoneDialog() = default;

    void setupDialog(Callback<> completion) override
    {
        const auto text = AccountDeletion::getFirebaseRemoteString;
        setup({.titleStringId = text("ACCT_DELETION_DELETED_TITLE"),
            .contentStringId = text("ACCT_DELETION_DELETED_BODY"),
            .btnYesStringId = text("ACCT_DELETION_DELETED_OK_BUTTON"),
            .yesCallback = completion});
    }
};

} // namespace zezuvuro
