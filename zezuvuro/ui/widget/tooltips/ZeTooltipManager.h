#pragma once

#include "corvex/core/Runtime.h"
#include "zezuvuro/ui/widget/tooltips/TooltipBubble.h"

namespace stage {
class TouchEvent;
}

namespace zezuvuro {

using namespace corvex;

/// Owns the one tooltip bubble, on the effects layer. Any other tap, or the back key, hides it at once.
class ZeTooltipManager : public Object {
public:
    static constexpr Life life = Life::untilAnyRestart;
    static Ref<ZeTooltipManager> instance() { return Runtime::current().service<ZeTooltipManager>(); }

    /// `tap` is the touch that asks for it, and so does not hide it. Another tap on the same target only keeps the
    /// bubble longer.
    void showTooltip(const Ref<SpriteBase>& target, const TooltipDataSource& dataSource, const TouchEvent& tap);

protected:
    void onDispose() override;

private:
    void onStageTouched(Event& event);
    void hideBubble();

    Ref<TooltipBubble> _bubble; // Null before the first tooltip.
    WeakRef<SpriteBase> _lastTarget;
    double _lastShowMillis = 0;
};

} // namespace zezuvuro
