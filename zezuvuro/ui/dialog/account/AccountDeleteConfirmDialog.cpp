#include "zezuvuro/ui/dialog/account/AccountDeleteConfirmDialog.h"

#include "base/Text.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/ui/widget/TextButtonBase.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/ui/widget/TextInput.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"

namespace zezuvuro {

void AccountDeleteConfirmDialog::init()
{
    GenericDialog::init();
    const auto text = AccountDeletion::getFirebaseRemoteString;
    setup({.titleStringId = text("ACCT_DELETION_CONFIRM_TITLE"),
        .contentStringId = text("ACCT_DELETION_CONFIRM_BODY_1"),
        .btnYesStringId = text("ACCT_DELETION_CONFIRM_CANCEL_BUTTON")});
    requireLayoutItem<TextField>("contentRed")->setText(text("ACCT_DELETION_CONFIRM_BODY_2"));
    requireLayoutItem<TextField>("deleteTitle")->setText(text("ACCT_DELETION_CONFIRM_INPUT_TITLE"));
    _referenceString = text("ACCT_DELETION_CONFIRM_INPUT_CHECK");

    _input = requireLayoutItem<TextInput>("deleteInputBox.deleteInput");
    _checkmark = requireLayoutItem<DisplayObject>("deleteInputBox.checkmark");
    const auto button = requireLayoutItem<TextButtonBase>("deleteButton");
    button->setTextId(text("ACCT_DELETION_CONFIRM_DELETE_BUTTON"));
    button->listen(ButtonBase::triggered, method<&AccountDeleteConfirmDialog::onDeleteClick>(this));
    _deleteButton = button;
    showWhetherWordIsTyped();
    TutorialManager::instance()->pauseAllActiveTutorials();
}

void AccountDeleteConfirmDialog::setupDeleteCallbacks(
    BackendBase::Reply onAccepted, BackendBase::Reply onFailed, Callback<> onDismissed)
{
    _deleteRequestSuccessCallback = onAccepted;
    _deleteRequestFailCallback = onFailed;
    _setup.yesCallback = _setup.noCallback = onDismissed;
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
    AccountDeletion::instance()->requestUserDeletion(
        thenLeave(_deleteRequestSuccessCallback), thenLeave(_deleteRequestFailCallback));
}

BackendBase::Reply AccountDeleteConfirmDialog::thenLeave(BackendBase::Reply tell)
{
    return {this, [this, tell](const Response& response) {
                if (tell)
                    tell(response);
                ScreenManager::instance()->popScreen(layerName(), this); // Unless the back key was quicker.
            }};
}

} // namespace zezuvuro
