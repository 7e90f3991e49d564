#pragma once

#include "corvex/ui/dialog/DialogBase.h"

namespace zezuvuro {

using namespace corvex;

/// Covers the game while saving is tried again and again. Only the end of that closes it, whether good or bad.
class ReconnectDialog : public DialogBase {
public:
    /// Does nothing while the blocker layer shows a dialog.
    static void open();

    ReconnectDialog() = default;

    void init() override;
};

} // namespace zezuvuro
