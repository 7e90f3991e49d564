#include "tests/support/RoomWorld.h"

#include "stage/DragDrop.h"
#include "zezuvuro/data/serialization/growOp/SpiderMiteInfo.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/HarvestPlantDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/planting/PlantingPanel.h"

namespace zezuvuro {

void RoomWorld::keepMitesAway()
{
    const Ref<SpiderMiteInfo> mites = player()->homeSpiderMites();
    if (const Ref<PlotInfo> infested = player()->getPlotInfo(mites->growOpFloor, mites->plotInfoIndex))
        infested->spiderMiteSpawned = false;
    mites->removeSpiderMite();
    mites->nextIntervalTime->setCountdownInSeconds(86400);
}

void RoomWorld::enter()
{
    tapTile(tile("growOp"));
    waitUntil([&] { return room() && !Hud::isScreenTransitionInProgress(); });
    pass(settleSeconds);
}

ToolId RoomWorld::tool() const
{
    if (!panel() || !plot())
        return TOOL_NONE;
    const Ref<TendingTool> button = panel()->pot()->tendingTool();
    return button->isShowing() ? button->tool() : TOOL_NONE;
}

void RoomWorld::goTo(int panelIndex)
{
    for (int swipes = std::abs(panelIndex - focus()); swipes > 0; --swipes)
        swipeTowards(panelIndex);
    if (focus() != panelIndex)
        throw Error("The strip stands at ", focus(), " and not at ", panelIndex, ".");
}

void RoomWorld::swipeTowards(int panelIndex)
{
    closeShelf();
    const double way = panelIndex < focus() ? 300 : -300;
    drag({400 - way / 2, 1110}, {400 + way / 2, 1110});
    pass(settleSeconds);
}

void RoomWorld::closeShelf()
{
    if (shown<PlantingPanel>()->isOpen())
        tap({400, 560});
}

void RoomWorld::sow(std::string_view seedName)
{
    for (int taps = 0; taps < 5 && !shown<PlantingPanel>()->isOpen();
        ++taps) // The last harvest may still bounce about.
        tapPot();
    pass(settleSeconds);
    const auto place = [&] { return pointOf(withText(seedName)); };
    for (int swipes = 0; swipes < 5 && std::abs(place().x - 400) > 360; ++swipes) { // The shelf stays as it was left.
        const double way = place().x > 400 ? -200 : 200;
        drag({400 - way, place().y}, {400 + way, place().y});
        pass(settleSeconds);
    }
    const Point card = place();
    hand().press(card);
    pass(0.1);
    for (const double share : {0.1, 0.3, 0.6, 1.0}) {
        hand().moveTo(card + (potPoint() - card) * share);
        pass(0.05);
    }
    hand().release();
    pass(1.5);
}

void RoomWorld::grabTool()
{
    const Point button = pointOf(panel()->pot()->tendingTool());
    hand().press(button);
    hand().moveTo(button + Point{0, -20});
}

void RoomWorld::useTool()
{
    grabTool();
    hand().moveTo(potPoint());
    hand().release();
    pass(2);
}

void RoomWorld::passSummary()
{
    tapPot();
    waitFor<HarvestPlantDialog>();
    tap("confirmButton");
}

void RoomWorld::takeShears()
{
    tapPot();
    waitFor<HarvestPlantDialog>();
    takeShearsFromSummary();
}

void RoomWorld::takeShearsFromSummary()
{
    const Point button = pointOf("confirmButton");
    hand().press(button);
    hand().moveTo(button + Point{0, -40});
    pass(0.1);
}

void RoomWorld::sweep(const std::function<bool()>& isEnough)
{
    for (int step = 0; step < 600 && stage()->dragDrop()->isDragging() && !isEnough(); ++step) {
        const int round = step / 56, row = step / 8 % 7, column = row % 2 ? 7 - step % 8 : step % 8;
        const Point between{11.0 * (round % 4), 14.0 * (round / 2 % 4)}; // For a head that the last round has missed.
        hand().moveTo(panel()->localToGlobal(Point{246 + 44.0 * column, 790 - 56.0 * row} - between));
        pass(0.02);
    }
}

void RoomWorld::harvest()
{
    takeShears();
    sweep();
    hand().release();
    pass(4);
}

} // namespace zezuvuro
