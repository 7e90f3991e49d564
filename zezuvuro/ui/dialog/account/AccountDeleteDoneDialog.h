#pragma once

#include "corvex/ui/dialog/DialogBase.h"

namespace zezuvuro {

using namespace corvex;

/// Says that the account is gone. Layout "embededAccountDeletedDialog".
class AccountDeleteDoneDialog : public DialogBase {
public:
    /// Its one button runs `completion`.
    static void open(Callback<> completion);

    AccountDeleteDoneDialog() = default;
};

} // namespace zezuvuro
