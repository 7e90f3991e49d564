#include "corvex/core/assets/cache/updater/DisabledCacher.h"

namespace corvex {

double DisabledCacher::cache(const std::vector<CacheItem>& items, CacheCallbacks callbacks)
{
    for (CacheItem item : items) {
        item.cachedPath = item.baseUrl + item.path;
        _catalog->updateCacheItem(item);
    }
    if (callbacks.onComplete)
        callbacks.onComplete();
    return getNewCacheItemSize(items);
}

double DisabledCacher::getNewCacheItemSize(const std::vector<CacheItem>& items) const
{
    double size = 0;
    for (const CacheItem& item : items)
        size += item.size;
    return size;
}

void DisabledCacher::uncache(const std::vector<CacheItem>& items)
{
    for (const CacheItem& item : items)
        _catalog->removeCacheItem(item);
}

} // namespace corvex
