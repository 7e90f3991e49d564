#include "corvex/analytics/QuentaEvent.h"

namespace corvex {

Value QuentaEvent::eventData()
{
    if (_eventData.isAbsent()) {
        _eventData = Value::record();
        addEventData(_eventData);
    }
    return _eventData;
}

void QuentaEvent::addEventData(Value& data)
{
    data.set("event", _eventName);
    data.set("user", _user ? _user->userStats() : nullptr);
}

} // namespace corvex
