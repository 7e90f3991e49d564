#include "corvex/core/action/EventActions.h"

#include "base/Error.h"
#include "corvex/core/ObjectConstructor.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/events/Events.h"
#include "corvex/utils/Debugger.h"

namespace corvex {

void SendEventAction::start()
{
    Action::start();
    Event event(_eventId, _data, _bubbles ? Event::Reach::ancestors : Event::Reach::target);
    globalEvents()->dispatch(event);
    complete();
}

Value SendEventAction::serialize() const
{
    return Value::record({{"eventId", _eventId}, {"bubbles", _bubbles}, {"data", _data}});
}

void SendEventAction::deserialize(const Value& saved)
{
    _eventId = textOr(saved, "eventId", "");
    _bubbles = flagOr(saved, "bubbles", false);
    _data = saved["data"];
}

void ScrollToAction::start()
{
    Action::start();
    GameScrollEvent event(_type, _x, _y, _animate);
    globalEvents()->dispatch(event);
    complete();
}

void EventDelayAction::start()
{
    Action::start();
    yield();
    _target->listen(_type, method<&EventDelayAction::onEvent>(this));
}

void EventDelayAction::onEvent()
{
    unyield();
    _target->unlisten(_type, method<&EventDelayAction::onEvent>(this));
    complete();
}

void EventDelayAction::onDispose()
{
    _target->unlisten(_type, method<&EventDelayAction::onEvent>(this));
    Action::onDispose();
}

WaitForEventAction::WaitForEventAction(std::string eventId, const Value& conditions)
    : _eventId(std::move(eventId)), _conditions(conditions.isNothing() ? Value::record() : conditions)
{
}

void WaitForEventAction::start()
{
    Action::start();
    globalEvents()->listen(_eventId, method<&WaitForEventAction::onEvent>(this));
}

void WaitForEventAction::onEvent(Event& event)
{
    if (matches(event.data()))
        completeWait();
}

void WaitForEventAction::completeWait()
{
    globalEvents()->unlisten(_eventId, method<&WaitForEventAction::onEvent>(this));
    complete();
}

bool WaitForEventAction::matches(const Value& data) const
{
    for (const auto& [key, expected] : _conditions.entries()) {
        Value actual;
        try {
            actual = ObjectConstructor::instance()->get(data, key);
        } catch (const Error& error) { // Missing data or a missing member counts as null.
            if (data.isObject())
                Debugger::logWarning(this, "Cannot read \"", key.text(), "\" of \"", _eventId, "\": ", error.message());
        }
        if (!looseEquals(expected, actual))
            return false;
    }
    return true;
}

Value WaitForEventAction::serialize() const
{
    return Value::record({{"eventId", _eventId}, {"conditions", _conditions}});
}

void WaitForEventAction::deserialize(const Value& saved)
{
    _eventId = textOr(saved, "eventId", "");
    _conditions = saved["conditions"];
}

void WaitForEventAction::onDispose()
{
    globalEvents()->unlisten(_eventId, method<&WaitForEventAction::onEvent>(this));
    Action::onDispose();
}

WaitForScreenRevealedAction::WaitForScreenRevealedAction(std::string layerName)
    : WaitForEventAction(std::string(Events::SCREEN_LAYER_REVEALED)), _layerName(std::move(layerName))
{
}

void WaitForScreenRevealedAction::start()
{
    WaitForEventAction::start();
    if (ScreenManager::instance()->getTopLayerName() == _layerName)
        completeWait();
}

bool WaitForScreenRevealedAction::matches(const Value& data) const
{
    return textOr(data, "layerName", "") == _layerName;
}

} // namespace corvex
