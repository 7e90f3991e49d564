#pragma once

#include "corvex/ui/widget/NineSliceBorder.h"

namespace stage {
class Tween;
}

namespace corvex {

class TextField;

struct TooltipData {
    std::string text;
    bool followMouse = false; ///< It is placed by the pointer instead of the target.
    std::string position = "up";
    Callback<std::string()> updateCallback = {}; ///< Gives a new text for every frame.
};

/// A small framed text that fits itself to what it says. The layout has a child "tooltipText", and the keys
/// "maxTooltipWidth", "maxTooltipHeight" and "padding".
class Tooltip : public NineSliceBorder {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// Fades in after a while. Times are in seconds.
    void setup(const TooltipData& tooltipData, double fadeTime, double fadeDelay);
    const TooltipData& tooltipData() const { return _tooltipData; }
    /// An empty text hides the tooltip.
    void updateText(const std::string& tooltip);

protected:
    void onDispose() override;

    double _maxTooltipWidth = 0;
    double _maxTooltipHeight = 0;
    double _padding = 0;
    Ref<TextField> _tooltipText;
    TooltipData _tooltipData;
    Ref<Tween> _fadeTween;
};

} // namespace corvex
