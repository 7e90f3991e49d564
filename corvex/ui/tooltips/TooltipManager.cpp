#include "corvex/ui/tooltips/TooltipManager.h"

#include "corvex/core/LayoutManager.h"
#include "corvex/Corvex.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/screen/ScreenLayer.h"
#include "corvex/utils/Debugger.h"
#include "stage/Stage.h"
#include "stage/Touch.h"

#include <algorithm>

namespace corvex {

namespace {

/// Where a length goes beside an interval: before it, after it, or in its middle.
Point placeBeside(const Rectangle& anchor, const std::string& position, double width, double height, double padding)
{
    const Point middle{anchor.x + (anchor.width - width) / 2, anchor.y + (anchor.height - height) / 2};
    if (position == LayoutUtil::DIR_UP)
        return {middle.x, anchor.y - height - padding};
    if (position == LayoutUtil::DIR_DOWN)
        return {middle.x, anchor.bottom() + padding};
    if (position == LayoutUtil::DIR_LEFT)
        return {anchor.x - width - padding, middle.y};
    if (position == LayoutUtil::DIR_RIGHT)
        return {anchor.right() + padding, middle.y};
    return {anchor.x, anchor.y};
}

double heldInside(double place, double length, double screen, double padding)
{
    return std::max(std::min(place, screen - length - padding), padding);
}

} // namespace

void TooltipManager::init(const Ref<ScreenLayer>& screenLayer, const std::string& tooltipLayoutName)
{
    _screenLayer = screenLayer;
    _tooltipLayoutName = tooltipLayoutName;
}

void TooltipManager::onDispose()
{
    hide();
    _tooltips.clear();
    _screenLayer = nullptr;
    Object::onDispose();
}

void TooltipManager::registerTooltip(const Ref<DisplayObject>& target, const TooltipData& tooltip)
{
    if (!_isAvailable)
        return;
    if (_tooltipLayoutName.empty()) {
        Debugger::logWarning(this, "TooltipManager.instance.init() must be called before registering any tooltips");
        return;
    }
    std::erase_if(_tooltips, [](const Entry& entry) { return !entry.target || entry.target->isDisposed(); });
    unRegisterTooltip(target);
    if (!target)
        return;
    _tooltips.push_back({target, tooltip});
    target->listen(TouchEvent::touched, method<&TooltipManager::onTouch>(this));
}

void TooltipManager::unRegisterTooltip(const Ref<DisplayObject>& target)
{
    if (!target || !std::erase_if(_tooltips, [&](const Entry& entry) { return entry.target.lock() == target; }))
        return;
    target->unlisten(TouchEvent::touched, method<&TooltipManager::onTouch>(this));
    if (_currentTarget.lock() == target)
        hide();
}

void TooltipManager::onTouch(Event& event)
{
    const auto target = as<DisplayObject>(event.currentTarget());
    const Ref<Touch> touch = static_cast<TouchEvent&>(event).touch(*target);
    if (!enabled || !touch || touch->phase() != TouchPhase::hover)
        return hide();
    _touchCoords = touch->stagePosition();
    if (_currentTooltip)
        return;
    const auto entry = std::ranges::find_if(_tooltips, [&](const Entry& each) { return each.target.lock() == target; });
    if (entry != _tooltips.end())
        show(Entry(*entry));
}

void TooltipManager::show(const Entry& entry)
{
    _currentTooltip = as<Tooltip>(LayoutManager::instance()->createLayout(_tooltipLayoutName));
    if (!_currentTooltip)
        throw Error("The layout \"", _tooltipLayoutName, "\" has to be a Tooltip.");
    _currentTarget = entry.target;
    _currentTooltip->setTouchable(false); // Else the mouse would be over it, and no longer over the target.
    _currentTooltip->setup(entry.data, fadeTime, fadeDelay);
    _currentTooltip->updateText(entry.data.text);
    _screenLayer->addChild(_currentTooltip);
    _currentTooltip->listen(DisplayObject::enterFrame, method<&TooltipManager::onFrame>(this));
    place();
}

void TooltipManager::hide()
{
    _currentTarget = nullptr;
    if (const Ref<Tooltip> tooltip = std::exchange(_currentTooltip, nullptr))
        tooltip->removeFromParent(Then::dispose);
}

void TooltipManager::onFrame()
{
    const Ref<DisplayObject> target = _currentTarget.lock();
    if (!target || target->isDisposed() || !target->stage())
        return hide();
    if (!enabled)
        return;
    if (const auto update = _currentTooltip->tooltipData().updateCallback)
        _currentTooltip->updateText(update());
    if (_currentTooltip && _currentTooltip->tooltipData().followMouse)
        place();
}

void TooltipManager::place()
{
    const Ref<DisplayObject> target = _currentTarget.lock();
    const TooltipData& data = _currentTooltip->tooltipData();
    Rectangle anchor{_touchCoords.x, _touchCoords.y, 0, 0};
    if (!data.followMouse) {
        const Point origin = target->localToGlobal({0, 0});
        anchor = {origin.x, origin.y, target->width(), target->height()};
    }
    const double width = _currentTooltip->width();
    const double height = _currentTooltip->height();
    const Point place = placeBeside(anchor, data.position, width, height, padding);
    const CorvexProperties& screen = Corvex::properties();
    _currentTooltip->setX(heldInside(place.x, width, screen.stageWidth(), padding));
    _currentTooltip->setY(heldInside(place.y, height, screen.stageHeight(), padding));
}

} // namespace corvex
