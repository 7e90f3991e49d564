#pragma once

#include "corvex/ui/dialog/DialogBase.h"
#include "zezuvuro/core/backend/AccountDeletion.h"

namespace zezuvuro {

/// Stays, without a button, while the backend deletes the account. Asks now and then, and gives way to the notice that
/// it is done. The layout may have a second text "content2" and a "spinner".
class AccountDeleteInProgressDialog : public DialogBase {
public:
    static constexpr double DELETION_STATUS_RECHECK_TIME_IN_SEC = 260;
    static constexpr double secondsToFirstCheck = 3; ///< A backend for few players is done by then.

    AccountDeleteInProgressDialog() = default;

    /// `completion` runs when the player has read that the deletion is done.
    static void open(Callback<> completion);

protected:
    void onDispose() override;

private:
    void setupDialog(Callback<> completion);
    void askAfter(double seconds);
    void askAgain() { askAfter(DELETION_STATUS_RECHECK_TIME_IN_SEC); }
    void ask();
    void onStatus(const Response& response);

    Callback<> _deleteDoneDialogCallback;
};

} // namespace zezuvuro
