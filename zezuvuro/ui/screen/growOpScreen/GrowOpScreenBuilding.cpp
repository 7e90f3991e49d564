// How the grow room's strip is built.

#include "zezuvuro/ui/screen/growOpScreen/GrowOpScreen.h"

#include "corvex/core/Runtime.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/utils/LogFailure.h"
#include "zezuvuro/analytics/FirebaseTraces.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/growOp/GrowOpFloorInfo.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/UpgradeData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/plots.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/growOpScreen/Background.h"
#include "zezuvuro/ui/screen/growOpScreen/GeneratorPanel.h"
#include "zezuvuro/ui/screen/growOpScreen/PlotContainer.h"
#include "zezuvuro/ui/screen/growOpScreen/PlotPanel.h"
#include "zezuvuro/ui/screen/growOpScreen/StairsPanel.h"

#include <algorithm>
#include <cmath>

namespace zezuvuro {

namespace {

constexpr double DESIGN_WIDTH = 800;
constexpr double DESIGN_HEIGHT = 1280;
/// In one tick. Behind the cover nothing moves, so a long tick costs nothing there, and each one is a frame of waiting.
constexpr int PANELS_BEHIND_COVER = 10, PANELS_IN_VIEW = 1;
constexpr const char* OPEN_TRACE = "growop_open_trace";

/// Up to the last one that the generator's next level would power.
int shownPositions(const GrowOpFloorInfo& floor)
{
    const int number = FloorNumber(floor.floorIndex()).value;
    const int plots = static_cast<int>(floor.plotList().size());
    Ref<UpgradeData> generator = UpgradeData::getData("generator", floor.generatorLevel() + 1, number);
    if (!generator)
        generator = floor.generator();
    return generator->generator ? std::max(generator->generator->plotEnd, plots) : plots;
}

void countPlot(const PlotInfo& plot)
{
    const Ref<FirebaseTraces> traces = FirebaseTraces::instance();
    traces->increment(OPEN_TRACE, "available_plot");
    if (plot.hasPlant())
        traces->increment(OPEN_TRACE, "plot_with_plant");
    if (plot.plantId() == PlotInfo::PLANT_TYPE_MYSTERY_SEED)
        traces->increment(OPEN_TRACE, "plot_with_mysterySeed");
    if (plot.finalYield() > 0)
        traces->increment(OPEN_TRACE, "plot_with_grown_plant");
}

} // namespace

void GrowOpScreen::startBuild(Rebuild scope)
{
    cancelDrag();
    _shownFarm->growOpPlotsRequireUpdate = false;
    _plotContainer->enabled = false;
    if (scope == Rebuild::everything) {
        closeShelf(false);
        _plotContainer->removePanels(0);
        _plotContainer->addPanel(buildLayout<StairsPanel>("stairsPanel"));
        const auto generator = buildLayout<GeneratorPanel>("generatorPanel");
        generator->setup(_floor);
        _plotContainer->addPanel(generator);
    }

    const Ref<GrowOpFloorInfo> floor = _shownFarm->getGrowOpFloor(_floor);
    _build = Build{.scope = scope};
    if (floor) // A friend's room shows only the plots that it has.
        _build->positions =
            CoreEngine::isVisiting() ? static_cast<int>(floor->plotList().size()) : shownPositions(*floor);
    fitToStage();
}

void GrowOpScreen::buildStep()
{
    if (_build->nextPosition == _build->positions)
        return completeBuild();
    for (int panels = Hud::isScreenTransitionInProgress() ? PANELS_BEHIND_COVER : PANELS_IN_VIEW;
        panels > 0 && _build && _build->nextPosition < _build->positions; --panels) {
        const int position = _build->nextPosition++;
        logFailure(this, [&] { buildPlotPanel(position); }); // The player must not stay behind the cover.
    }
}

void GrowOpScreen::buildPlotPanel(int position)
{
    Ref<PlotPanel> panel = plotPanelAt(position + PLOT_PANEL_START_INDEX);
    if (!panel) {
        panel = buildLayout<PlotPanel>("plotPanel");
        _plotContainer->addPanel(panel);
        panel->listen(Events::PLOT_PANEL_UNLOCKED, method<&GrowOpScreen::onPlotUnlocked>(this));
    }
    showPosition(*panel, position);
    if (panel->plotInfo())
        countPlot(*panel->plotInfo());
}

void GrowOpScreen::showPosition(PlotPanel& panel, int position)
{
    if (const Ref<PlotInfo> plot = _shownFarm->getPlotInfo(_floor.index(), position))
        return panel.plotInfo() == plot ? panel.refresh() : panel.setup(plot, _floor);
    const Ref<GrowOpFloorInfo> floor = _shownFarm->getGrowOpFloor(_floor);
    const std::string_view state = floor->getUnlockState(position);
    panel.lock(state == PlotInfo::PLOT_FIRST_NEEDS_UNLOCK ? floor->plotForSale() : nullptr, _floor,
        state == PlotInfo::PLOT_NEEDS_GENERATOR_UPGRADE);
}

void GrowOpScreen::completeBuild()
{
    const Rebuild scope = std::exchange(_build, {})->scope;
    _plotContainer->enabled = true;
    FirebaseTraces::instance()->stop(OPEN_TRACE);
    if (Hud::isScreenTransitionInProgress()) // Not when a generator is ready while the player is here.
        liftCover();
    _plotContainer->invalidate();
    if (scope == Rebuild::everything)
        gotoFirstAvailableNotification();
    invalidateArrows();
}

/// On a stage that is wider than the design, the panel with the focus stands in the middle. A taller one shows more of
/// the roof, whose windows the counters leave free, and of the floor; a lower one less of the roof.
void GrowOpScreen::fitToStage()
{
    constexpr double roofShare = 0.6;
    const double stageWidth = ScreenManager::instance()->bounds().width;
    const double spareHeight = ScreenManager::instance()->bounds().height - DESIGN_HEIGHT;
    _plotContainer->scrollTo(
        ScrollingContainer::unchanged, std::floor(spareHeight > 0 ? spareHeight * roofShare : spareHeight), false);
    const int panels = _build ? PLOT_PANEL_START_INDEX + _build->positions : _plotContainer->panelCount();
    _plotContainer->setSettleOffsetX(std::floor((stageWidth - DESIGN_WIDTH) / 2));
    _plotContainer->requireLayoutItem<Background>("background")
        ->setWidth(
            std::max(0, panels - 1) * _plotContainer->itemSpacing() + stageWidth - _plotContainer->settleOffsetX());
}

void GrowOpScreen::liftCover()
{
    globalEvents()->listen(Events::STE_OUT_COMPLETE, method<&GrowOpScreen::onCoverLifted>(this));
    Hud::finishScreenTransition();
}

void GrowOpScreen::onCoverLifted()
{
    globalEvents()->unlisten(Events::STE_OUT_COMPLETE, method<&GrowOpScreen::onCoverLifted>(this));
    if (current() == this)
        globalEvents()->dispatch(Events::GROW_OP_PLOTS_SETUP_COMPLETE);
}

void GrowOpScreen::onPlotUnlocked(Event& event)
{
    const int index = event.data().as<PlotPanel>()->panelIndex();
    if (const Ref<PlotPanel> next = plotPanelAt(index + 1))
        showPosition(*next, next->panelIndex() - PLOT_PANEL_START_INDEX);
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    player->updateEmeraldPotStatus(0, player->emeraldPotSecondsLeft());
    if (current() == this)
        onFocusChanged();
}

} // namespace zezuvuro
