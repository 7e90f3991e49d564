// The round through the greenhouse. After each step the room goes on by itself: from a harvested pot to the next ripe
// one, and then, with the seed shelf open, from one empty pot to the next. A swipe or a tap elsewhere stops it.

#include "stage/DragDrop.h"
#include "stage/Stage.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/harvest.h"
#include "zezuvuro/rules/sowing.h"
#include "zezuvuro/rules/tending.h"
#include "zezuvuro/ui/action/TutorialHint.h"
#include "zezuvuro/ui/flow/openScreen.h"
#include "zezuvuro/ui/screen/growOpScreen/GrowOpScreen.h"
#include "zezuvuro/ui/screen/growOpScreen/growRoom.h"
#include "zezuvuro/ui/screen/growOpScreen/Plant.h"
#include "zezuvuro/ui/screen/growOpScreen/planting/PlantingPanel.h"
#include "zezuvuro/ui/screen/growOpScreen/PlotContainer.h"
#include "zezuvuro/ui/screen/growOpScreen/PlotPanel.h"
#include "zezuvuro/ui/screen/growOpScreen/tending/TendingTool.h"

namespace zezuvuro {

namespace {

/// The seed falls into its pot meanwhile.
constexpr double SECONDS_AFTER_SOWING = 0.4;

} // namespace

/// Lessons lead the player themselves.
bool GrowOpScreen::mayGoOn() const
{
    return !CoreEngine::isVisiting() && !_build && !_shelfDelay && !TutorialManager::instance()->hasActiveTutorials()
        && !TutorialHint::isAnyOnScreen() && !stage()->dragDrop()->isDragging();
}

bool GrowOpScreen::isInRound() const
{
    const Ref<PlotPanel> panel = currentPlot();
    const bool isHarvesting = panel && panel->pot()->tendingTool()->tool() == TOOL_HARVEST;
    return !TutorialManager::instance()->hasActiveTutorials()
        && (isHarvesting || _secondsToNextPot > 0 || _shelfDelay || _plantingPanel->isOpen());
}

/// The nearest ripe plant that the stash has room for, or else the nearest empty pot.
std::optional<int> GrowOpScreen::nextPanelOfRound() const
{
    const int focus = _plotContainer->currentPanelIndex();
    const auto nearest = [&](bool (*isWanted)(const PlotInfo&)) -> std::optional<int> {
        for (int distance = 0; distance < _plotContainer->panelCount(); ++distance)
            for (const int index : {focus + distance, focus - distance}) {
                const Ref<PlotPanel> panel = plotPanelAt(index);
                if (panel && panel->plotInfo() && isWanted(*panel->plotInfo())
                    && index >= _plotContainer->scrollIndexMin() && index <= _plotContainer->scrollIndexMax())
                    return index;
            }
        return {};
    };
    const std::optional<int> ripe =
        nearest([](const PlotInfo& plot) { return plot.canHarvestPlant() && canPickBud(plot); });
    return ripe ? ripe : nearest([](const PlotInfo& plot) { return sowingObstacle(plot) == SowingObstacle::none; });
}

void GrowOpScreen::goOnWhenDue(double seconds)
{
    if (_secondsToNextPot <= 0 || topScreen() != this)
        return;
    _secondsToNextPot -= seconds;
    const bool isSowing = _plantingPanel->isDragging(); // A quick hand has the next seed by now.
    if (_secondsToNextPot > 0 || !(mayGoOn() || isSowing))
        return;
    if (const std::optional<int> next = nextPanelOfRound())
        goOnTo(*next);
}

void GrowOpScreen::onSown()
{
    if (_plantingPanel->isOpen()) {
        countRoomAction("plant_seed");
        globalEvents()->dispatch(Events::PLANT_PLANTED);
    }
    const std::optional<int> next = mayGoOn() ? nextPanelOfRound() : std::nullopt;
    _secondsToNextPot = next ? SECONDS_AFTER_SOWING : 0;
    if (const Ref<PlotPanel> panel = next ? plotPanelAt(*next) : nullptr; panel && !panel->plotInfo()->hasPlant())
        _plantingPanel->setPlotPanel(panel);
    else
        closeShelf(true);
}

void GrowOpScreen::goOnTo(int index)
{
    settleOnPanel(index); // Keeps an open shelf for an empty pot, and closes it otherwise.
    const Ref<PlotPanel> panel = plotPanelAt(index);
    const PlotInfo& plot = *panel->plotInfo();
    // The lesson about mystery seeds begins with their offer, which the shelf would hide.
    const bool isOfferTaught = TutorialManager::instance()->isTutorialRunning("mysterySeedTutorial")
        && chooseTool(plot, false) == TOOL_MYSTERY_SEED && mysterySeedPrice() == 0;
    if (!plot.hasPlant() && !_plantingPanel->isOpen() && !isOfferTaught)
        openShelf(panel);
}

} // namespace zezuvuro
