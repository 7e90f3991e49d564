#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/data/tooltips/TooltipDataSource.h"

namespace zezuvuro {

using namespace corvex;

/// A title and a few words that grow in beside their target, stay for a moment and shrink away. Taps pass through it.
/// Layout "tooltipBubble".
///
/// Children: "background" with "tooltipTitle" and "tooltipBody", "tailTop", "tailBottom".
/// Layout keys: it hangs below a target that is higher than "topThreshold"; within "sideThreshold" of a side its body
/// moves inwards by "sideOffset"; "tailPivotX" and "tailPivotY" are the tip in the lower tail's picture.
class TooltipBubble : public SpriteBase {
public:
    static constexpr double SHOWN_SECONDS = 2.5;
    static constexpr double SCALE_SECONDS = 0.3;

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    void setDataSource(const TooltipDataSource& source);
    void show(const DisplayObject& target, Callback<> onHide = {});
    /// Starts the time anew, at full size.
    void extendDuration();
    /// At once, without shrinking.
    void hide();

protected:
    void onDispose() override;

private:
    void pointAt(const Rectangle& target);
    void planShrinking();
    void stopTweens();

    Ref<SpriteBase> _tailTop;
    Ref<SpriteBase> _tailBottom;
    int _topThreshold = 0;
    int _sideThreshold = 0;
    int _sideOffset = 0;
    Point _tailTip;
    std::vector<Ref<Animatable>> _tweens;
    Callback<> _onHide;
};

} // namespace zezuvuro
