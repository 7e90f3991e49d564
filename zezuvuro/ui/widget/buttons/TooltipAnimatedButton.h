#pragma once

#include "zezuvuro/ui/widget/buttons/AnimatedButton.h"
#include "zezuvuro/ui/widget/tooltips/TooltipOrigin.h"

namespace zezuvuro {

using namespace corvex;

/// A button whose child "tooltipOrigin" is switched on only while it is disabled: a tap then explains why.
class TooltipAnimatedButton : public AnimatedButton {
public:
    void init() override;
    /// Decides anew about the tooltip, also when the value stays the same.
    void setEnabled(bool isEnabled) override;
    /// Asked when the button is disabled: false leaves the tooltip off.
    void setShouldEnableTooltipCallback(Callback<bool()> callback) { _shouldEnableTooltip = std::move(callback); }
    /// Null if the layout has none.
    const Ref<TooltipOrigin>& tooltipOrigin() const { return _tooltipOrigin; }

protected:
    void onDispose() override;

private:
    Ref<TooltipOrigin> _tooltipOrigin;
    Callback<bool()> _shouldEnableTooltip;
};

} // namespace zezuvuro
