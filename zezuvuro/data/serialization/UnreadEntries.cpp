#include "zezuvuro/data/serialization/UnreadEntries.h"

#include "base/Error.h"
#include "corvex/utils/Debugger.h"
#include "zezuvuro/data/serialization/asMap.h"

namespace zezuvuro {

namespace {

Value copyWithoutNulls(const Value& saved)
{
    Value map = Value::record();
    for (const auto& [key, entry] : asMap(saved).entries())
        if (!entry.isNothing())
            map.set(key, entry.copy());
    return map;
}

/// Returns false if it throws.
template <class Restore> bool restoreOne(TextPart name, Restore&& restore)
{
    try {
        restore();
        return true;
    } catch (const Error& error) {
        corvex::Debugger::logWarning("UnreadEntries", name, " is kept as it was saved: ", error.message());
        return false;
    }
}

} // namespace

void UnreadEntries::restoreEach(
    const Value& saved, const std::function<void(std::string_view key, const Value& entry)>& restore)
{
    for (const auto& [key, entry] : copyWithoutNulls(saved).entries())
        if (!restoreOne(key.text(), [&] { restore(key.text(), entry.copy()); }))
            _entries.set(key, entry);
}

void UnreadEntries::keepAll(const Value& saved)
{
    _entries = copyWithoutNulls(saved);
}

void UnreadRecords::restoreEach(const Value& saved, const std::function<void(const Value& record)>& restore)
{
    for (const Value& record : saved.items())
        if (record.isRecord() && !restoreOne("A record", [&] { restore(record.copy()); }))
            _records.push_back(record.copy());
}

void UnreadRecords::addTo(const Value& savedList) const
{
    for (const Value& record : _records)
        Value(savedList).push(record.copy());
}

} // namespace zezuvuro
