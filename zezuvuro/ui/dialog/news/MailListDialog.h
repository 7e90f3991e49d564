#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

/// Invites the player to the mailing list: never, later, or yes, which opens the sign-up page. Layout "mailListDialog".
class MailListDialog : public Dialog {
public:
    /// Every answer calls `onClose`.
    static void open(Callback<> onClose);

    void init() override;

private:
    void decline();
    void postpone();
    void signUp();
};

} // namespace zezuvuro
