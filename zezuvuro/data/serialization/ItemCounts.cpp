#include "zezuvuro/data/serialization/ItemCounts.h"

#include "base/Convert.h"
#include "base/Text.h"

#include <algorithm>

namespace zezuvuro {

int ItemCounts::count(std::string_view id) const
{
    const SecureNumber* count = _counts.find(id);
    return count ? toInt32(count->value()) : 0;
}

int ItemCounts::total() const
{
    double total = 0;
    for (const auto& entry : _counts.entries())
        total += entry.value.value();
    return toInt32(total);
}

void ItemCounts::remove(std::string_view id, int amount)
{
    set(id, std::max(0, count(id) - amount));
}

std::vector<std::string> ItemCounts::ids() const
{
    std::vector<std::string> ids;
    for (const auto& entry : _counts.entries())
        ids.emplace_back(entry.key.text());
    return ids;
}

Value ItemCounts::serialize(Empty empty) const
{
    Value list = Value::list();
    for (const auto& entry : _counts.entries())
        if (double count = entry.value.value(); count > 0 || empty == Empty::isSaved)
            list.push(Value::record({{"id", entry.key}, {"quantity", count}}));
    return list;
}

void ItemCounts::deserialize(const Value& saved)
{
    clear();
    for (const Value& item : saved.items())
        if (item.isRecord())
            set(toText(item["id"]), toInt(item["quantity"]));
}

} // namespace zezuvuro
