#include "zezuvuro/data/serialization/quests/CompletionCounts.h"

#include "base/Convert.h"
#include "base/Text.h"
#include "zezuvuro/data/serialization/asMap.h"

namespace zezuvuro {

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
    _counts = Value::record();
    for (const auto& [key, count] : asMap(saved).entries())
        if (!count.isNothing())
            _counts.set(key, count.copy());
}

} // namespace zezuvuro
