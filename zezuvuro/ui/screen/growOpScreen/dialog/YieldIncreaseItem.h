#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/ui/widget/Motion.h"

#include <array>

namespace zezuvuro {

using namespace corvex;

class PlotInfo;
class Smileys;

/// One thing that adds to a plant's yield. Layout "yieldIncreaseItem".
///
/// Items, each about its own middle: "picture" with the AwardIcon "icon", and the text "increaseText".
class YieldIncreaseItem : public SpriteBase {
public:
    /// Fills a dialog's items for happiness, light and pump, named in this order, and returns them.
    static std::array<Ref<YieldIncreaseItem>, 3> setupAll(
        SpriteBase& dialog, const std::array<std::string_view, 3>& ids, const PlotInfo& plot, const Smileys& smileys);

    void setup(int increase, const std::string& icon);
    int increase() const { return _increase; }

    void hideParts();
    /// Lets the icon and then the number pop in, and calls back when the number is at its largest.
    void runAnimation(WeakCallback<> onTextDisplayed);
    /// Drops the callback.
    void showFinalState();

private:
    Ref<SpriteBase> picture() const { return requireLayoutItem<SpriteBase>("picture"); }
    Ref<SpriteBase> number() const { return requireLayoutItem<SpriteBase>("increaseText"); }

    int _increase = 0;
    Motion _picturePop, _numberPop;
};

} // namespace zezuvuro
