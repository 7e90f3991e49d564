#pragma once

#include "corvex/core/assets/cache/CacheCatalog.h"
#include "device/FileLoader.h"

namespace corvex {

/// The callbacks of a download into the cache. It ends with onComplete or with onError.
struct CacheCallbacks {
    Callback<> onComplete = {}; ///< Called at once when there is nothing to fetch.
    Callback<void(const std::vector<device::FailedFile>&)> onError = {};
    Callback<void(double)> onProgress = {}; ///< From 0 to 1.
    /// All have arrived and will now replace the old ones, which the catalog lists no more: it has to be saved first.
    Callback<> beforeStoring = {};
};

/// Makes files that the server lists available, and files in the catalog where they are. CorvexProperties has the one
/// that the game uses.
class ICacher : public Object {
public:
    virtual void setCatalog(const Ref<CacheCatalog>& catalog) = 0;

    /// Gives the number of bytes that it has to fetch.
    virtual double cache(const std::vector<CacheItem>& items, CacheCallbacks callbacks) = 0;
    /// The same number, without doing anything.
    virtual double getNewCacheItemSize(const std::vector<CacheItem>& items) const = 0;
    virtual void uncache(const std::vector<CacheItem>& items) = 0;
    /// Stops the running download without calling back.
    virtual void clear() = 0;
};

} // namespace corvex
