#include "zezuvuro/ui/dialog/account/AccountDeleteConfirmDialog.h"

#include "base/Text.h"
#include "corvex/ui/widget/TextButtonBase.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/ui/widget/TextInput.h"
#include "zezuvuro/core/backend/AccountDeletion.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/ui/dialog/account/AccountDeleteInProgressDialog.h"

namespace zezuvuro {

namespace {

void resumeTutorials()
{
    TutorialManager::instance()->resumeAllActiveTutorials();
}

} // namespace

void AccountDeleteConfirmDialog::open()
{
    openScreen<AccountDeleteConfirmDialog>("deleteConfirmationDialog", SCREEN_LAYER_CONFIRMATION);
}

void AccountDeleteConfirmDialog::init()
{
    GenericDialog::init();
    const auto text = AccountDeletion::getFirebaseRemoteString;
    setup({.titleStringId = text("ACCT_DELETION_CONFIRM_TITLE"),
        .contentStringId = text("ACCT_DELETION_CONFIRM_BODY_1"),
        .btnYesStringId = text("ACCT_DELETION_CONFIRM_CANCEL_BUTTON"),
        .yesCallback = [] { resumeTutorials(); },
        .noCallback = [] { resumeTutorials(); }});
    requireLayoutItem<TextField>("contentRed")->setText(text("ACCT_DELETION_CONFIRM_BODY_2"));
    requireLayoutItem<TextField>("deleteTitle")->setText(text("ACCT_DELETION_CONFIRM_INPUT_TITLE"));
    _referenceString = text("ACCT_DELETION_CONFIRM_INPUT_CHECK");

    _input = requireLayoutItem<TextInput>("deleteInputBox.deleteInput");
    _checkmark = requireLayoutItem<DisplayObject>("deleteInputBox.checkmark");
    const auto button = onTap<TextButtonBase>("deleteButton", method<&AccountDeleteConfirmDialog::onDeleteClick>(this));
    button->setTextId(text("ACCT_DELETION_CONFIRM_DELETE_BUTTON"));
    _deleteButton = button;
    showWhetherWordIsTyped();
    TutorialManager::instance()->pauseAllActiveTutorials();
}

void AccountDeleteConfirmDialog::onUpdateBeforeChildren(double millis)
{
    GenericDialog::onUpdateBeforeChildren(millis);
    showWhetherWordIsTyped();
}

bool AccountDeleteConfirmDialog::isWordTyped() const
{
    return toUpperCase(_input->getText()) == toUpperCase(_referenceString);
}

void AccountDeleteConfirmDialog::showWhetherWordIsTyped()
{
    const bool isTyped = isWordTyped();
    _checkmark->setVisible(isTyped);
    if (const bool canDelete = isTyped && !_waitingForResponse; canDelete != _deleteButton->enabled())
        _deleteButton->setEnabled(canDelete);
}

void AccountDeleteConfirmDialog::onDeleteClick()
{
    if (_waitingForResponse || !isWordTyped())
        return;
    _waitingForResponse = true;
    for (const Ref<ButtonBase>& button : {_btnYes, _btnNo, _deleteButton})
        if (button)
            button->setEnabled(false);
    AccountDeletion::instance()->requestUserDeletion(method<&AccountDeleteConfirmDialog::onDeletionAccepted>(this),
        method<&AccountDeleteConfirmDialog::onDeletionFailed>(this));
}

void AccountDeleteConfirmDialog::onDeletionAccepted()
{
    dismiss();
    AccountDeleteInProgressDialog::open(method<&AccountDeletion::restartAfterDeleteCheck>(AccountDeletion::instance()));
}

void AccountDeleteConfirmDialog::onDeletionFailed()
{
    dismiss();
    resumeTutorials();
    // Without a notice, the player would believe that the account is gone.
    if (const Ref<DialogUtil> dialogs = DialogUtil::instance(); !dialogs->isFatalDialogShowing())
        dialogs->oneButtonConfirmation(
            {.title = "DIALOG_ERROR", .message = "ACCT_DELETION_FAILED_BODY", .options = {.picture = "dialog_oops"}});
}

} // namespace zezuvuro
