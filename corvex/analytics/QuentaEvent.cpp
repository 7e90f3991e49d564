#include "corvex/analytics/QuentaEvent.h"

#include <cmath>

namespace corvex {

QuentaEvent::QuentaEvent(std::string_view eventName, std::initializer_list<Value::Entry> members, Audience audience)
    : _eventName(eventName), _audience(audience), _members(Value::record(members))
{
}

Value QuentaEvent::makeEntry(const CurrencyEntry& entry)
{
    return Value::record({{"currencyName", entry.currency}, {"amount", std::trunc(entry.amount)},
        {"source", entry.source}, {"subsource", entry.subSource}, {"itemType", entry.itemType},
        {"itemSubtype", entry.itemSubType}, {"itemName", entry.itemName}, {"itemAmount", entry.itemAmount},
        {"itemCount", entry.itemCount}, {"currencyBalance", std::trunc(entry.balance)},
        {"itemDisplayName", entry.displayName.value_or(entry.itemName)}});
}

void QuentaEvent::addEntry(std::string_view list, const Value& entry)
{
    if (!_currencies.has(list))
        _currencies.set(list, Value::list());
    _currencies[list].push(entry);
}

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
    for (const Value& more : {_currencies, _members})
        for (auto [key, value] : more.entries())
            if (!data.has(key))
                data.set(key, value);
}

} // namespace corvex
