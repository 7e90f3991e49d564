#pragma once

#include "corvex/data/StaticData.h"

#include <vector>

namespace corvex {

class Condition;

/// Something that a pool may give, and when.
struct PoolEntry {
    std::string id;
    std::vector<Ref<Condition>> conditions; ///< All have to hold.
    std::int32_t weight;                    ///< Its chance compared to the others'; 0 or less is never drawn.
};

/// The definition of a pool: a list of {"id", "weight", "conditions"}. Without a weight an entry has 1. One that cannot
/// be read, since it has a condition of a newer game, is reported and left out.
class PoolData : public StaticData {
public:
    PoolData(std::string key, const Value& data) : PoolData(std::move(key), data, data) {}

    /// Whether the first entry of this id in any pool has a weight. Only looks at records of this very class.
    static bool isEntryAvailable(std::string_view id);

    const std::vector<PoolEntry>& entries() const { return _entries; }
    /// Those with a weight other than 0, whatever their conditions say.
    int getNumAvailableEntries() const;

protected:
    /// For pools that keep their list somewhere in their record.
    PoolData(std::string key, const Value& data, const Value& entries);

private:
    std::vector<PoolEntry> _entries;
};

} // namespace corvex
