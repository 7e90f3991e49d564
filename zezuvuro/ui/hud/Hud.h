#pragma once

#include "corvex/ui/screen/ScreenBase.h"
#include "zezuvuro/ui/hud/ScreenTransitionEffect.h"

namespace zezuvuro {

/// The screen that lies over the game from one start to the next. "HUD_READY" tells that it can be used.
///
/// Its counters and buttons are still to come: so far it has the cover under which screens change.
class Hud : public ScreenBase {
public:
    void init() override;
    /// Makes it the one that HudLink leads to, until the next restart.
    void provideLink();

    const Ref<ScreenTransitionEffect>& screenTransitionEffect() const { return _screenTransitionEffect; }

private:
    Ref<ScreenTransitionEffect> _screenTransitionEffect;
};

} // namespace zezuvuro
