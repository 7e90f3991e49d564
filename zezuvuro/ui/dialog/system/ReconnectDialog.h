#pragma once

#include "corvex/ui/dialog/DialogBase.h"

namespace zezuvuro {

using namespace corvex;

/// Covers the game while a failed save is retried. It closes when a save succeeds or the retries are spent.
class ReconnectDialog : public DialogBase {
public:
    /// Does nothing while the blocker layer shows a dialog.
    static void open();
    /// For the last save, at whose end the program ends.
    static void openBeforeEnd();

    ReconnectDialog() = default;

    void init() override;
    void onInComplete() override;
};

} // namespace zezuvuro
