#pragma once

#include "base/Callback.h"
#include "corvex/ui/screen/ScreenBase.h"

namespace zezuvuro {

using namespace corvex;

/// The first thing that players see. A tap cuts it short.
class LogoScreen : public ScreenBase {
public:
    LogoScreen() { _isModal = true; }

    void init() override;
    /// Calls once, after so many seconds or at a tap.
    void waitFor(double seconds, Callback<> onDone);

private:
    void onTouch(Event& event);

    Callback<> _onDone;
};

} // namespace zezuvuro
