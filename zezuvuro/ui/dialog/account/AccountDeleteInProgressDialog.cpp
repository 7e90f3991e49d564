#include "zezuvuro/ui/dialog/account/AccountDeleteInProgressDialog.h"

#include "base/Convert.h"
#include "corvex/remote/http/Response.h"
#include "corvex/ui/widget/TextField.h"
#include "device/Device.h"
#include "zezuvuro/ui/dialog/account/AccountDeleteDoneDialog.h"
#include "zezuvuro/ui/dialog/Spinner.h"
#include "zezuvuro/ui/flow/openScreen.h"

namespace zezuvuro {

void AccountDeleteInProgressDialog::open(Callback<> completion)
{
    openScreen<AccountDeleteInProgressDialog>("embededDeletionInProgressDialog", SCREEN_LAYER_CONFIRMATION,
        [completion](AccountDeleteInProgressDialog& dialog) { dialog.setupDialog(completion); });
}

void AccountDeleteInProgressDialog::setupDialog(Callback<> completion)
{
    _deleteDoneDialogCallback = completion;
    const auto text = AccountDeletion::getFirebaseRemoteString;
    const auto content2 = findLayoutItem<TextField>("content2");
    setup({.titleStringId = text("ACCT_DELETION_IN_PROGRESS_TITLE"),
        .contentStringId = text(content2 ? "ACCT_DELETION_IN_PROGRESS_BODY_1" : "ACCT_DELETION_IN_PROGRESS_BODY")});
    if (content2)
        content2->setText(text("ACCT_DELETION_IN_PROGRESS_BODY_2"));
    if (const auto spinner = findLayoutItem<SpriteBase>("spinner"))
        spin(spinner);
    askAfter(secondsToFirstCheck);
}

void AccountDeleteInProgressDialog::onDispose()
{
    _deleteDoneDialogCallback = nullptr;
    DialogBase::onDispose();
}

void AccountDeleteInProgressDialog::askAfter(double seconds)
{
    // No Countdown: at the start there is no game clock yet.
    own(Runtime::current().device().timers->after(seconds * 1000, method<&AccountDeleteInProgressDialog::ask>(this)));
}

void AccountDeleteInProgressDialog::ask()
{
    AccountDeletion::instance()->requestDeletionStatus(
        method<&AccountDeleteInProgressDialog::onStatus>(this), {this, [this](const Response&) { askAgain(); }});
}

void AccountDeleteInProgressDialog::onStatus(const Response& response)
{
    if (isDisposed())
        return;
    const std::string status = textOr(response.params(), "status", "");
    if (status == AccountDeletion::DELETION_STATUS_DONE) {
        const Callback<> completion = _deleteDoneDialogCallback;
        close();
        AccountDeleteDoneDialog::open(completion);
    } else if (status == AccountDeletion::DELETION_STATUS_IN_PROGRESS
        || status == AccountDeletion::DELETION_STATUS_ERROR) {
        askAgain();
    }
}

} // namespace zezuvuro
