#pragma once

#include "zezuvuro/core/backend/AccountDeletion.h"
#include "zezuvuro/ui/dialog/GenericDialog.h"

namespace corvex {
class TextInput;
}

namespace zezuvuro {

/// Warns, and asks the backend to delete the account once the player has typed the word for that. Its "btnYes" cancels.
/// From the request on nothing is saved: whoever hears that it has failed lifts that block.
class AccountDeleteConfirmDialog : public GenericDialog, public IDeletionQuestion {
public:
    void init() override;
    void setupDeleteCallbacks(
        BackendBase::Reply onAccepted, BackendBase::Reply onFailed, Callback<> onDismissed) override;

    void onUpdateBeforeChildren(double millis) override;

protected:
    void checkResize() override {} // The layout has room for all of its texts.

private:
    bool isWordTyped() const;
    void showWhetherWordIsTyped();
    void onDeleteClick();
    BackendBase::Reply thenLeave(BackendBase::Reply tell);

    Ref<TextInput> _input;
    Ref<DisplayObject> _checkmark;
    Ref<ButtonBase> _deleteButton;
    std::string _referenceString;
    bool _waitingForResponse = false;
    BackendBase::Reply _deleteRequestSuccessCallback;
    BackendBase::Reply _deleteRequestFailCallback;
};

} // namespace zezuvuro
