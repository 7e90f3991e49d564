#include "corvex/data/condition/EventCondition.h"

#include "base/Convert.h"
#include "corvex/core/Runtime.h"

namespace corvex {

void EventCondition::addEventListeners(WeakCallback<> onEventFunction)
{
    _eventCallback = std::move(onEventFunction);
    listenForEvent();
}

void EventCondition::removeEventListeners()
{
    unlistenForEvent();
    _eventCallback = {};
}

void EventCondition::onEvent(Event&)
{
    callEventFunction();
}

void EventCondition::listenForEvent()
{
    if (std::string type = textOr(_data, "eventId", ""); !type.empty())
        globalEvents()->listen(type, method<&EventCondition::onEvent>(this));
}

void EventCondition::unlistenForEvent()
{
    if (std::string type = textOr(_data, "eventId", ""); !type.empty())
        globalEvents()->unlisten(type, method<&EventCondition::onEvent>(this));
}

} // namespace corvex
