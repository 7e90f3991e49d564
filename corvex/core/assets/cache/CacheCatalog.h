#pragma once

#include "base/Value.h"
#include "corvex/core/assets/cache/CacheItem.h"

#include <unordered_map>
#include <vector>

namespace corvex {

using namespace base;

/// Which downloaded files are on the device, in which version.
class CacheCatalog : public Object {
public:
    /// Empty when there is no such file.
    std::string getCachedPath(const std::string& path) const;
    const CacheItem* getCacheItem(const std::string& path) const;
    std::vector<CacheItem> getAllItems() const;

    /// In place of an earlier one with the same path.
    void updateCacheItem(const CacheItem& item);
    void removeCacheItem(const CacheItem& item);

    Value serialize() const;
    /// A catalog that cannot be read to its end leaves this one as it is.
    void deserialize(const Value& saved);

    /// Whether it differs from what was saved last.
    bool isChanged() const { return _isChanged; }
    void setSaved() { _isChanged = false; }

private:
    std::unordered_map<std::string, CacheItem> _items;
    bool _isChanged = false;
};

} // namespace corvex
