#include "zezuvuro/ui/screen/growOpScreen/PlotContainer.h"

#include "corvex/core/Runtime.h"
#include "corvex/events/GameScrollEvent.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/plots.h"
#include "zezuvuro/ui/screen/growOpScreen/BasePanel.h"

#include <algorithm>
#include <cmath>

namespace zezuvuro {

namespace {

/// The part of a panel that has anything to show. Out of sight, the panel rests.
constexpr double PANEL_LEFT = 0;
constexpr double PANEL_RIGHT = 720;

} // namespace

void PlotContainer::init()
{
    ScrollingSwipeContainer::init();
    _backdropItems = numChildren();
}

void PlotContainer::onDispose()
{
    _panels.clear();
    ScrollingSwipeContainer::onDispose();
}

// Panels

Ref<BasePanel> PlotContainer::getPanelAtIndex(int index) const
{
    return index >= 0 && index < panelCount() ? _panels[static_cast<std::size_t>(index)] : nullptr;
}

void PlotContainer::addPanel(const Ref<BasePanel>& panel)
{
    panel->setPanelIndex(panelCount());
    panel->setX(panelCount() * itemSpacing());
    _panels.push_back(panel);
    addChildAt(panel, _backdropItems);
}

void PlotContainer::removePanels(int firstIndex)
{
    while (panelCount() > firstIndex) {
        const Ref<BasePanel> panel = _panels.back();
        _panels.pop_back();
        panel->removeFromParent(Then::dispose);
    }
}

void PlotContainer::refreshItems()
{
    for (const Ref<BasePanel>& panel : std::vector(_panels))
        panel->refresh();
}

// Scrolling

void PlotContainer::jumpToIndex(int index)
{
    stopScrolling();
    scrollTo(positionOf(index) + _paddingLeft, unchanged, false);
    settleOnIndex(currentPanelIndex()); // The next flick counts from here.
    if (const Ref<BasePanel> panel = getPanelAtIndex(currentPanelIndex()))
        panel->activate();
}

void PlotContainer::invalidate()
{
    ScrollingSwipeContainer::invalidate();
    updateLastPanelIndex();
}

void PlotContainer::updateLastPanelIndex()
{
    if (const Ref<BasePanel> last = getPanelAtIndex(_lastPanelIndex); last && _lastPanelIndex != _currentPanelIndex)
        last->deactivate();
    if (const Ref<BasePanel> current = getPanelAtIndex(_currentPanelIndex))
        current->activate();
    ScrollingSwipeContainer::updateLastPanelIndex();
    globalEvents()->dispatch(Events::PLOT_CONTAINER_FOCUS,
        Value::record(
            {{"panelIndex", _currentPanelIndex}, {"plotIndex", _currentPanelIndex - PLOT_PANEL_START_INDEX}}));
}

bool PlotContainer::checkAndEnforceBounds()
{
    const double leftmost = std::min(0.0, std::trunc(positionOf(scrollIndexMax()) - _paddingRight));
    const double rightmost = std::min(0.0, std::trunc(positionOf(scrollIndexMin()) + _paddingLeft));
    const double x = _panel->x();
    if (x >= leftmost && x <= rightmost)
        return false;
    _panel->setX(std::max(leftmost, std::min(x, rightmost)));
    _tweeningX = false;
    return true;
}

bool PlotContainer::checkBounds()
{
    if (!_panel || !checkAndEnforceBounds())
        return false;
    Event end(GameScrollEvent::SCROLL_COMPLETE);
    onSettleComplete(end);
    return true;
}

// Ticks and frames

bool PlotContainer::isInSight(const BasePanel& panel) const
{
    const double x = _panel->x() + panel.x();
    return x + PANEL_RIGHT > 0 && x + PANEL_LEFT < width();
}

void PlotContainer::onUpdateBeforeChildren(double millis)
{
    ScrollingSwipeContainer::onUpdateBeforeChildren(millis);
    for (const Ref<BasePanel>& panel : _panels)
        panel->setDoUpdate(isInSight(*panel) || panel->isAnimating());
}

void PlotContainer::onUpdateAfterChildren(double millis)
{
    ScrollingSwipeContainer::onUpdateAfterChildren(millis);
    if (isHeld() || _tweeningX)
        dispatch(PLANT_CONTAINER_SCROLLED);
}

void PlotContainer::render(Painter& painter)
{
    for (const Ref<BasePanel>& panel : _panels)
        panel->setHasVisibleArea(isInSight(*panel));
    ScrollingSwipeContainer::render(painter);
}

} // namespace zezuvuro
