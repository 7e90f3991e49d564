#pragma once

#include "corvex/data/pool/PoolData.h"

namespace corvex {

/// Draws from a pool, by weight, among the entries whose conditions hold now.
class Pool : public Object {
public:
    explicit Pool(Ref<PoolData> data) : _data(std::move(data)) {}

    /// One roll of the game's own. An empty text, and no roll, when nothing is available.
    std::string getRandomEntryId() const;
    std::vector<std::string> getAllAvailableEntryIds() const;
    /// Whether available or not.
    std::vector<std::string> getAllEntryIds() const;

protected:
    virtual double getEntryWeight(const PoolEntry& entry) const { return entry.weight; }
    virtual bool areConditionsMet(const PoolEntry& entry) const;

    Ref<PoolData> _data;

private:
    std::vector<const PoolEntry*> availableEntries() const;
};

} // namespace corvex
