#include "corvex/ui/widget/ScrollBar.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ButtonBase.h"

#include <algorithm>

namespace corvex {

void ScrollBar::setupFromLayout(const Value& itemDescriptor)
{
    _orientation = LayoutUtil::getStringValue(itemDescriptor, "orientation", LayoutUtil::ORIENTATION_VERTICAL);
    SpriteBase::setupFromLayout(itemDescriptor);
}

void ScrollBar::init()
{
    SpriteBase::init();
    _enabled = true;
    _track = requireLayoutItem<SpriteBase>("track");
    _button = requireLayoutItem<ButtonBase>("button");
    _track->listen(TouchEvent::touched, method<&ScrollBar::onTouch>(this));
    _button->listen(TouchEvent::touched, method<&ScrollBar::onTouch>(this));
}

void ScrollBar::onDispose()
{
    _track = nullptr;
    _button = nullptr;
    SpriteBase::onDispose();
}

bool ScrollBar::isVertical() const
{
    return _orientation == LayoutUtil::ORIENTATION_VERTICAL;
}

double ScrollBar::way() const
{
    return isVertical() ? _track->height() - _button->height() : _track->width() - _button->width();
}

void ScrollBar::setEnabled(bool isEnabled)
{
    _enabled = isEnabled;
    _button->setEnabled(isEnabled);
}

double ScrollBar::scrollPercentage() const
{
    return (isVertical() ? _button->y() : _button->x()) / std::max(way(), 1.0);
}

void ScrollBar::scrollTo(double value, bool doUpdate)
{
    const double place = std::isnan(value) ? 0 : value * way();
    _scrollPos = {place, place};
    positionButton(doUpdate);
}

void ScrollBar::onTouch(Event& event)
{
    const Ref<Touch> touch = static_cast<TouchEvent&>(event).touch(*this);
    if (!touch || !_button)
        return;
    _scrollPos = touch->position(this) - Point{_button->width() / 2, _button->height() / 2};
    if (_enabled && touch->phase() == TouchPhase::ended && !touch->isCancelled() && event.currentTarget() == _track)
        positionButton();
}

void ScrollBar::onUpdateAfterChildren(double millis)
{
    if (!isCulled() && _button && _button->isMouseDown())
        positionButton();
    SpriteBase::onUpdateAfterChildren(millis);
}

void ScrollBar::positionButton(bool dispatch)
{
    const double end = std::max(way(), 0.0);
    const double place = std::clamp(isVertical() ? _scrollPos.y : _scrollPos.x, 0.0, end);
    if (isVertical())
        _button->setY(place);
    else
        _button->setX(place);
    if (dispatch)
        bubble(scrolled, end > 0 ? place / end : 0);
}

} // namespace corvex
