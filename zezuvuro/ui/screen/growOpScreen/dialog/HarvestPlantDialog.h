#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/rules/plots.h"
#include "zezuvuro/ui/dialog/Dialog.h"
#include "zezuvuro/ui/flow/NextTouch.h"
#include "zezuvuro/ui/flow/openScreen.h"
#include "zezuvuro/ui/screen/growOpScreen/growRoom.h"
#include "zezuvuro/ui/widget/Motion.h"

#include <array>
#include <vector>

namespace corvex {
class AnimatedNumber;
class TextField;
} // namespace corvex

namespace stage {
class Touch;
}

namespace zezuvuro {

class PlotInfo;
class YieldIncreaseItem;

/// The summary before a harvest. It counts the yield up from the base roll, the tending, the light and the pump, and
/// shows the mastery star that it earns. A tap or the back key skips the build-up, and a plant that the player knows
/// well has none. It grants nothing: the buds do.
///
/// Its button holds the shears: a tap closes the summary, and a drag also takes them along to the plant. Tutorials know
/// it as "harvestShears_" with the plant's key.
///
/// Layout "harvestPlantDialog". Items: "title", "icon", "randomYieldText", the AnimatedNumber "yieldText"; the
/// YieldIncreaseItems "happinessIncreaseItem", "growLightLevelItem" and "waterPumpLevelItem"; "goalText",
/// "totalBudsProgressBarContainer" with "totalBudsProgressBar", "masteryProgressBarContainer" with "masteryProgressBar"
/// and "count", "masteryStarContainer" with "masteryLevelText", "animatedMasteryStar", "yieldCaption", "confirmButton",
/// and "sparkles", which lies under the texts.
/// What swells has its origin in its middle. Keys: "sparklePosition", and those of Smileys.
class HarvestPlantDialog : public Dialog {
public:
    /// One of them is called, or none if the dialog is dismissed.
    struct Answers {
        Callback<> onConfirm;
        Callback<void(const Ref<Touch>&)> onShearsTaken; ///< With the touch that drags them.
    };
    static ScreenHandle open(const Ref<PlotInfo>& plot, const Answers& answers);

    void setupFromLayout(const Value& itemDescriptor) override;
    void onInComplete() override;
    void onUpdateAfterChildren(double millis) override;

private:
    void setup(const Ref<PlotInfo>& plot, const Answers& answers);
    void onButtonTouched(Event& event);
    Ref<SpriteBase> item(std::string_view id) const { return requireLayoutItem<SpriteBase>(id); }
    void after(double seconds, Callback<> step);
    void sparkle(std::string_view animation, Point place);
    void showMasteryProgress(int reached);
    double share(int yield) const;
    void fillBudBar(double seconds);

    void endRoll();
    void addRow(std::size_t index);
    void skipHarvestInfoAnimation();
    void endBuildUp();
    void showMasteryIncrease();
    void onStarLanded();
    void showMasteryLevelUp();
    void onBack();

    Smileys _smileys;
    Point _sparklePosition;
    Ref<AnimatedNumber> _yieldText;
    Ref<TextField> _randomYieldText;
    std::array<Ref<YieldIncreaseItem>, 3> _rows;

    Ref<PlotInfo> _plotInfo;
    Callback<void(const Ref<Touch>&)> _onShearsTaken;
    Point _pressStart;    // On the stage.
    MasteryGoal _mastery; // Before the last bud books this harvest.
    double _rollSeconds = 0;
    int _shownYield = 0;
    bool _isBuildingUp = false;
    std::vector<WeakRef<Animatable>> _tweens; // Of the build-up; a skip stops them.
    NextTouch _skipTouch;
    Motion _yieldPop, _barBounce, _masteryFade, _badgePop, _buttonPop;
};

} // namespace zezuvuro
