#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

/// Asks the player to accept the terms of service and the privacy policy. Accepting is the only way out, and tutorials
/// stand still until then. Layout "privacyDialog".
class PrivacyDialog : public Dialog {
public:
    /// Calls `onClose` after the dialog is dismissed.
    static void open(Callback<> onClose);

    void init() override;

private:
    void accept();

    Callback<> _callbackOnClose;
};

} // namespace zezuvuro
