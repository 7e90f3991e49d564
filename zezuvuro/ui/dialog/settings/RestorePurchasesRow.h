#pragma once

#include "corvex/ui/widget/ButtonBase.h"
#include "zezuvuro/ui/widget/timers/WaitingOverlay.h"

namespace zezuvuro {

using namespace corvex;

/// The row of the iOS settings that asks the store for earlier purchases. Its child is "restorePurchasesButton"; the
/// settings screen has the "waitingOverlay".
class RestorePurchasesRow : public SpriteBase {
public:
    void init() override;

private:
    void restore();
    void finish(bool isRestored);

    Ref<ButtonBase> _button;
    Ref<WaitingOverlay> _overlay;
    Ref<Object> _attempt; // Listens to the store while it is asked.
    Ref<Object> _timeOut;
};

} // namespace zezuvuro
