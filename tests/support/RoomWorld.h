#pragma once

#include "tests/support/MapWorld.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/ui/screen/growOpScreen/GrowOpScreen.h"
#include "zezuvuro/ui/screen/growOpScreen/Plant.h"
#include "zezuvuro/ui/screen/growOpScreen/PlotContainer.h"
#include "zezuvuro/ui/screen/growOpScreen/PlotLock.h"
#include "zezuvuro/ui/screen/growOpScreen/PlotPanel.h"
#include "zezuvuro/ui/screen/growOpScreen/tending/TendingTool.h"

namespace zezuvuro {

/// A MapWorld with what a player does in the grow room. All of it is done to the panel in focus, by real touches.
class RoomWorld : public MapWorld {
public:
    using MapWorld::MapWorld;

    /// Takes away a mite that has come with the start, and lets none come for a day.
    void keepMitesAway();
    /// Taps the greenhouse, and returns when the room is uncovered.
    void enter();
    Ref<GrowOpScreen> room() const { return GrowOpScreen::current(); }
    int focus() const { return room()->plotContainer()->currentPanelIndex(); }
    Ref<PlotPanel> panel() const { return as<PlotPanel>(room()->plotContainer()->getPanelAtIndex(focus())); }
    Ref<PlotInfo> plot() const { return panel()->plotInfo(); }
    /// TOOL_NONE while none is offered.
    ToolId tool() const;
    /// Swipes from panel to panel.
    void goTo(int panelIndex);
    /// One panel far.
    void swipeTowards(int panelIndex);

    Point potPoint() const { return panel()->localToGlobal({400, 800}); }
    void tapPot() { tap(potPoint()); }
    /// It hides the plants' tools, and lies where fingers swipe. Does nothing if it is closed.
    void closeShelf();
    /// Opens the shelf and drags the seed with this name into the pot.
    void sow(std::string_view seedName);
    /// Drags the tool onto the plant, and waits until that has played out.
    void useTool();
    /// Taps the ripe plant, and closes its summary.
    void passSummary();
    /// Taps the ripe plant, and drags the shears out of its summary. Leaves the finger on them.
    void takeShears();
    void takeShearsFromSummary();
    /// Leaves the finger on the tool.
    void grabTool();
    /// Moves that finger to and fro over the plant, from the bottom up, until the drag ends or `isEnough`.
    void sweep(const std::function<bool()>& isEnough = [] { return false; });
    void harvest();
};

} // namespace zezuvuro
