#include "corvex/core/assets/cache/CacheCatalog.h"

#include "base/Fields.h"

namespace corvex {

std::string CacheCatalog::getCachedPath(const std::string& path) const
{
    const CacheItem* item = getCacheItem(path);
    return item ? item->cachedPath : "";
}

const CacheItem* CacheCatalog::getCacheItem(const std::string& path) const
{
    auto item = _items.find(path);
    return item == _items.end() ? nullptr : &item->second;
}

std::vector<CacheItem> CacheCatalog::getAllItems() const
{
    std::vector<CacheItem> items;
    for (const auto& [path, item] : _items)
        items.push_back(item);
    return items;
}

void CacheCatalog::updateCacheItem(const CacheItem& item)
{
    _items[item.path] = item;
    _isChanged = true;
}

void CacheCatalog::removeCacheItem(const CacheItem& item)
{
    if (_items.erase(item.path))
        _isChanged = true;
}

Value CacheCatalog::serialize() const
{
    Value list = Value::list();
    for (const auto& [path, item] : _items)
        list.push(writeFields(item));
    return list;
}

void CacheCatalog::deserialize(const Value& saved)
{
    if (!saved.isList())
        throw Error("A catalog of cached files is a list.");
    std::unordered_map<std::string, CacheItem> items;
    for (const Value& entry : saved.items()) {
        CacheItem item;
        readFields(item, entry);
        items[item.path] = std::move(item);
    }
    _items = std::move(items);
    _isChanged = false;
}

} // namespace corvex
