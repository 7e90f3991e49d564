#include "corvex/data/pool/PoolData.h"

#include "base/Convert.h"
#include "base/Error.h"
#include "base/inside.h"
#include "corvex/core/ObjectConstructor.h"
#include "corvex/data/condition/Condition.h"
#include "corvex/data/StaticDataManager.h"

#include <algorithm>

namespace corvex {

namespace {

PoolEntry readEntry(const Value& item)
{
    PoolEntry entry{textOr(item, "id", ""), {}, intOr(item, "weight", 1)};
    inside(entry.id, [&] {
        for (const Value& descriptor : item["conditions"].items())
            entry.conditions.push_back(ObjectConstructor::instance()->create<Condition>(descriptor));
    });
    return entry;
}

} // namespace

PoolData::PoolData(std::string key, const Value& data, const Value& entries) : StaticData(std::move(key), data)
{
    for (const Value& item : entries.items())
        guard([&] { _entries.push_back(readEntry(item)); });
}

bool PoolData::isEntryAvailable(std::string_view id)
{
    for (const Ref<PoolData>& pool : StaticDataManager::instance()->getAll<PoolData>())
        for (const PoolEntry& entry : pool->entries())
            if (entry.id == id)
                return entry.weight != 0;
    return false;
}

int PoolData::getNumAvailableEntries() const
{
    return static_cast<int>(std::ranges::count_if(_entries, [](const PoolEntry& entry) { return entry.weight != 0; }));
}

} // namespace corvex
