#include "zezuvuro/data/serialization/quests/SavedEntries.h"

#include "base/Convert.h"
#include "base/Text.h"
#include "corvex/utils/LogFailure.h"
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

} // namespace

bool CompletionCounts::has(std::string_view key) const
{
    return toInt(_counts[key]) > 0;
}

void CompletionCounts::add(std::string_view key)
{
    _counts.set(key, toInt(_counts[key]) + 1.0);
}

std::vector<std::string> CompletionCounts::keys() const
{
    std::vector<std::string> keys;
    for (const auto& [key, count] : _counts.entries())
        if (toInt(count) > 0)
            keys.emplace_back(key.text());
    return keys;
}

void CompletionCounts::deserialize(const Value& saved)
{
    _counts = copyWithoutNulls(saved);
}

void UnreadEntries::restoreEach(
    const Value& saved, const std::function<void(std::string_view key, const Value& entry)>& restore)
{
    for (const Value::Entry& entry : copyWithoutNulls(saved).entries())
        if (!corvex::logFailure("UnreadEntries", [&] { restore(entry.key.text(), entry.value.copy()); }))
            _entries.set(entry.key, entry.value);
}

void UnreadEntries::keepAll(const Value& saved)
{
    _entries = copyWithoutNulls(saved);
}

} // namespace zezuvuro
