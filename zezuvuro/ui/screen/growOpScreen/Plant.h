#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/rules/tending.h"
#include "zezuvuro/ui/flow/openScreen.h"
#include "zezuvuro/ui/widget/Motion.h"

namespace corvex {
class ButtonBase;
}

namespace stage {
class Touch;
}

namespace zezuvuro {

using namespace corvex;

class GrownPlant;
class HappinessBar;
class PlantSigns;
class PlotInfo;
class Seedling;
class TendingTool;
class ToolDrag;

/// What grows in one pot, and the player's hand on it: taps, the drag of the tending tool, and the harvest. It is both
/// the source and the only target of its tool's drags. The rules are in rules/tending.h and rules/harvest.h. While it
/// is ripe, tutorials know it as "ripe_" with the plant's key.
///
/// Items: the button "pot" with "ripeGlow", "plantContainer" and the Seedling "seedlingContainer"; "happinessBar",
/// "signs" (PlantSigns), "tendingTool".
///
/// On itself it dispatches "triggered" for a tap on the empty pot, "PLANT_WATERED", and the events below.
class Plant : public SpriteBase {
public:
    static constexpr const char* TENDING_TOOL_START_DRAG = "TENDING_TOOL_START_DRAG";
    static constexpr const char* TENDING_TOOL_STOP_DRAG = "TENDING_TOOL_STOP_DRAG";
    static constexpr const char* TENDING_TOOL_TAPPED = "TENDING_TOOL_TAPPED"; ///< The player has not dragged it.

    void init() override;
    void setup(const Ref<PlotInfo>& plotInfo);
    void refresh();
    /// A harvested plant is gone at once.
    void endFading();
    /// Only the plant in focus takes touches and shows its tool.
    void activate();
    void deactivate();
    void setSuppressTendingTool(bool isSuppressed) { _isToolSuppressed = isSuppressed; }
    /// Reveals a mystery seed instead, if it is one.
    void showHarvestDialog();

    const Ref<PlotInfo>& plotInfo() const { return _plotInfo; }
    const Ref<TendingTool>& tendingTool() const { return _tendingTool; }
    const Ref<HappinessBar>& happinessBar() const { return _happinessBar; }
    const Ref<ButtonBase>& clayPot() const { return _pot; }
    /// Null until it is ripe.
    const Ref<GrownPlant>& grownPlant() const { return _grownPlant; }
    /// The harvested plant is still seen.
    bool plantFading() const { return _fadingPlant != nullptr; }
    /// True while its display has something to finish.
    bool isAnimating() const;

    void onUpdateAfterChildren(double millis) override;

protected:
    void onDispose() override;

private:
    bool hasLivePlot() const;
    void updatePlantVisual();
    void springUp();
    /// Empty if the plant is shown ripe.
    std::string seedlingAnimation() const;
    void showGrownPlant();
    void onRipe();
    void removeFadingPlant();
    void playTendingAnimation(std::string_view ending);
    void onTendingAnimationEnd();
    void onClick();
    void onSummaryClosed();
    void onShearsTaken(const Ref<Touch>& touch);

    // PlantTending.cpp
    void listenToTool();
    void updateTool(double seconds);
    ToolId wantedTool() const;
    void startDrag(const Ref<Touch>& touch);
    void onDragEnter(Event& event);
    void onDragComplete(Event& event);
    void cancelDrag();
    void highlight();
    void unHighlight();
    void useTool(ToolId tool);
    void showWatering();
    void onGuanoed(Event& event);
    void acceptHelp();
    void squashSpiderMite();
    void takeMiteReward(Point from);
    void sweep();
    void showEndOfHarvest();

    Ref<ButtonBase> _pot;
    Ref<Seedling> _seedling;
    Ref<SpriteBase> _plantContainer;
    Ref<SpriteBase> _ripeGlow;
    Ref<TendingTool> _tendingTool;
    Ref<HappinessBar> _happinessBar;
    Ref<PlantSigns> _signs;
    Motion _glowFade, _growth;

    Ref<PlotInfo> _plotInfo;
    Ref<GrownPlant> _grownPlant;
    Ref<GrownPlant> _fadingPlant;
    Ref<ToolDrag> _drag;
    ScreenHandle _dialog;
    std::string _stage; // Of the growth that is shown.
    double _seedlingScale = 1;
    bool _enabled = false;
    bool _wasEmpty = false;
    bool _hasRefreshed = false;
    bool _isToolSuppressed = false;
    double _secondsWithoutGuano = 0;
    bool _tendingAnimationPlaying = false;
    bool _harvestDialogDisplayed = false;
    bool _harvestDialogPending = false; // It opens when the tending animation ends.
};

} // namespace zezuvuro
