#include "corvex/data/pool/Pool.h"

#include "base/Text.h"
#include "corvex/data/condition/Condition.h"
#include "corvex/utils/Rndm.h"

#include <algorithm>

namespace corvex {

bool Pool::areConditionsMet(const PoolEntry& entry) const
{
    return entry.weight > 0 && std::ranges::all_of(entry.conditions, [](const Ref<Condition>& condition) {
        return condition->isSatisfied();
    });
}

std::vector<const PoolEntry*> Pool::availableEntries() const
{
    std::vector<const PoolEntry*> available;
    for (const PoolEntry& entry : _data->entries())
        if (areConditionsMet(entry))
            available.push_back(&entry);
    return available;
}

std::string Pool::getRandomEntryId() const
{
    std::vector<const PoolEntry*> entries = availableEntries();
    if (entries.empty())
        return "";
    // The same roll gives the same entry in whatever order the data lists them.
    std::ranges::stable_sort(entries, {}, [](const PoolEntry* entry) { return toUtf16(entry->id); });
    double total = 0;
    for (const PoolEntry* entry : entries)
        total += getEntryWeight(*entry);
    double left = Rndm::instance()->random() * total;
    for (const PoolEntry* entry : entries)
        if ((left -= getEntryWeight(*entry)) < 0)
            return entry->id;
    return entries.back()->id;
}

std::vector<std::string> Pool::getAllAvailableEntryIds() const
{
    std::vector<std::string> ids;
    for (const PoolEntry* entry : availableEntries())
        ids.push_back(entry->id);
    return ids;
}

std::vector<std::string> Pool::getAllEntryIds() const
{
    std::vector<std::string> ids;
    for (const PoolEntry& entry : _data->entries())
        ids.push_back(entry.id);
    return ids;
}

} // namespace corvex
