#include "zezuvuro/ui/action/ScrollActions.h"

#include "corvex/core/ObjectConstructor.h"
#include "corvex/events/GameScrollEvent.h"
#include "corvex/utils/IsometricUtils.h"
#include "zezuvuro/ui/screen/growOpScreen/PlotContainer.h"
#include "zezuvuro/ui/screen/homeScreen/HomeScreen.h"

namespace zezuvuro {

SetScrollableAction::SetScrollableAction(std::string scrollerName, bool enabled)
    : _scrollerName(std::move(scrollerName)), _enabled(enabled)
{
    saves("enabled", _enabled);
}

void SetScrollableAction::perform()
{
    ObjectConstructor::instance()->set(*require(_scrollerName), "enabled", _enabled);
}

void ScrollToTileAction::begin()
{
    const Ref<HomeScreen> home = HomeScreen::current();
    const Ref<ZeIsometricTile> tile = home ? home->grid()->getTileByKey(_tileKey) : nullptr;
    if (!tile)
        throw Error("No tile \"", _tileKey, "\" is on screen.");
    const Point cells{tile->isoBounds().width / 2, tile->isoBounds().height / 2};
    const Point middle = IsometricUtils::isoToScreen(cells, home->grid()->tileWidth(), home->grid()->tileHeight());
    const auto arrive = method<&ScrollToTileAction::complete>(this);
    home->scroller()->stopScrolling();
    home->scroller()->listen(GameScrollEvent::SCROLL_INTERRUPTED, arrive);
    home->scroller()->listen(GameScrollEvent::SCROLL_COMPLETE, arrive);
    home->scroller()->centerOnPoint(middle, tile, _animated, false, false, 0, arrive);
}

ForceScrollToPlotAction::ForceScrollToPlotAction(std::string plotName) : _plotName(std::move(plotName))
{
    saves("plotName", _plotName);
}

void ForceScrollToPlotAction::perform()
{
    const Ref<BasePanel> panel = require<BasePanel>(_plotName);
    as<PlotContainer>(panel->parent()->parent())->scrollToPlot(panel);
}

LockPlotContainerScrollAction::LockPlotContainerScrollAction(std::string name, int minIndex, int maxIndex)
    : _name(std::move(name)), _min(minIndex), _max(maxIndex)
{
    saves("min", _min);
    saves("max", _max);
    saves("name", _name);
}

void LockPlotContainerScrollAction::perform()
{
    const Ref<PlotContainer> strip = require<PlotContainer>(_name);
    const int current = strip->currentPanelIndex();
    strip->setScrollIndexMin(_min == LOCK_TO_CURRENT ? current : _min);
    strip->setScrollIndexMax(_max == LOCK_TO_CURRENT ? current : _max);
}

} // namespace zezuvuro
