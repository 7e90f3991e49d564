#pragma once

#include "zezuvuro/ui/dialog/GenericDialog.h"

namespace corvex {
class TextInput;
}

namespace zezuvuro {

/// Warns, and asks the backend to delete the account once the player has typed the word for that. Its "btnYes" cancels.
/// Tutorials pause while it is open. Layout "deleteConfirmationDialog".
class AccountDeleteConfirmDialog : public GenericDialog {
public:
    static void open();

    void init() override;
    void onUpdateBeforeChildren(double millis) override;

protected:
    void checkResize() override {} // The layout has room for all of its texts.

private:
    bool isWordTyped() const;
    void showWhetherWordIsTyped();
    void onDeleteClick();
    // They also run if the back key has closed the dialog meanwhile.
    void onDeletionAccepted();
    void onDeletionFailed();

    Ref<TextInput> _input;
    Ref<DisplayObject> _checkmark;
    Ref<ButtonBase> _deleteButton;
    std::string _referenceString;
    bool _waitingForResponse = false;
};

} // namespace zezuvuro
