#include "zezuvuro/ui/widget/scrollers/ScrollingSettlingContainer.h"

#include "corvex/events/GameScrollEvent.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "stage/Touch.h"

#include <cmath>

namespace zezuvuro {

namespace {

/// A glide that has slowed to so many points for each 48th of a second gives way to settling.
constexpr double SETTLING_DISTANCE = 10;

} // namespace

void ScrollingSettlingContainer::getRequiredProps(std::vector<std::string>& requiredProps) const
{
    ScrollingContainer::getRequiredProps(requiredProps);
    requiredProps.insert(requiredProps.end(), {"itemSpacing", "settleSeconds"});
}

void ScrollingSettlingContainer::setupFromLayout(const Value& itemDescriptor)
{
    _itemSpacing = LayoutUtil::getNumberValue(itemDescriptor, "itemSpacing");
    _settleSeconds = LayoutUtil::getNumberValue(itemDescriptor, "settleSeconds", 1);
    _settleOffsetX = LayoutUtil::getNumberValue(itemDescriptor, "settleOffsetX");
    ScrollingContainer::setupFromLayout(itemDescriptor);
}

void ScrollingSettlingContainer::init()
{
    _defaultAnimatePixelsPerSecond = _animatePixelsPerSecond;
    _mouseWheelScroll = _scrollY = false;
    ScrollingContainer::init();
}

void ScrollingSettlingContainer::scrollTo(
    double toX, double toY, bool animate, bool update, double delay, Callback<> scrollToCallback)
{
    ScrollingContainer::scrollTo(toX, toY, animate, update, delay, std::move(scrollToCallback));
    updateIndex();
}

void ScrollingSettlingContainer::scrollBy(double byX, double byY, bool animate, bool update)
{
    ScrollingContainer::scrollBy(byX, byY, animate, update);
    updateIndex();
}

void ScrollingSettlingContainer::updateIndex()
{
    if (!_panel)
        return;
    const double offset = _panel->x() - _paddingLeft - _settleOffsetX;
    _currentPanelIndex = toInt32(std::abs(std::floor((offset + _itemSpacing / 2) / _itemSpacing)));
    if (_currentPanelIndex != _lastPanelIndex)
        updateLastPanelIndex();
}

void ScrollingSettlingContainer::settleOnIndex(int panelIndex)
{
    if (!_panel)
        return;
    const double target = panelIndex * -_itemSpacing + _paddingLeft + _settleOffsetX;
    _animatePixelsPerSecond = toInt32((_panel->x() - target) / _settleSeconds);
    scrollTo(target, unchanged, true);
    // Only now: a strip that is at its place already stays "settling", and so does not settle again with each tick.
    listen(GameScrollEvent::SCROLL_COMPLETE, method<&ScrollingSettlingContainer::onSettleComplete>(this));
    _settling = true;
    _distanceX = 0;
    _tweeningX = false;
}

void ScrollingSettlingContainer::onUpdateAfterChildren(double millis)
{
    ScrollingContainer::onUpdateAfterChildren(millis);
    updateIndex();
    if (isHeld()) {
        endSettling();
        stopTween();
    } else if (!_settling && std::abs(_distanceX) <= SETTLING_DISTANCE) {
        settleOnIndex(_currentPanelIndex);
    }
}

void ScrollingSettlingContainer::onTouch(Event& event)
{
    ScrollingContainer::onTouch(event);
    if (isHeld()) // A tap may be over before the next tick, and has stopped the settle by then.
        endSettling();
}

void ScrollingSettlingContainer::onScrollStart()
{
    ScrollingContainer::onScrollStart();
    listen(GameScrollEvent::SCROLL_COMPLETE, method<&ScrollingSettlingContainer::onSettleComplete>(this));
}

void ScrollingSettlingContainer::onSettleComplete(Event& /*event*/)
{
    endSettling();
    unlisten(GameScrollEvent::SCROLL_COMPLETE, method<&ScrollingSettlingContainer::onSettleComplete>(this));
    if (!isHeld() && !_tweeningX)
        _distanceX = 0; // An edge has ended the glide, and left its speed behind.
}

void ScrollingSettlingContainer::endSettling()
{
    _animatePixelsPerSecond = _defaultAnimatePixelsPerSecond;
    _settling = false;
}

} // namespace zezuvuro
