#pragma once

#include "corvex/core/assets/cache/ICacher.h"

namespace corvex {

/// The files that the server lists, kept on the device: each start fetches only those that are new or have changed.
///
/// The catalog of what is there lies in the cache folder. If the system empties that, all files are fetched again.
class AssetCacheManager : public Object {
public:
    static constexpr const char* CATALOG_FILENAME = "cachecat.dat";

    AssetCacheManager();

    /// Brings the device up to date with the list. Gives the number of bytes to fetch. From now on until the next start
    /// the game keeps to the set of assets that it has chosen: others are not there.
    double updateCacheItems(const std::vector<CacheItem>& items, CacheCallbacks callbacks = {});
    double getNewCacheItemsSize(const std::vector<CacheItem>& items) const
    {
        return _cacher->getNewCacheItemSize(items);
    }

    void clearCache();
    void clearLayouts();
    void clearTutorials();

    /// Where the file is on the device; empty when it is not. Takes the cleaned path.
    std::string getAssetPathByName(const std::string& path) const { return _catalog->getCachedPath(path); }
    /// For a file that turned out to be missing or damaged: the next start fetches it again.
    void forget(const std::string& path);

private:
    void loadCatalog();
    void saveCatalog();
    /// Forgets the files whose path contains one of the texts.
    void clear(std::initializer_list<std::string_view> texts);

    Ref<CacheCatalog> _catalog = make<CacheCatalog>();
    Ref<ICacher> _cacher;
};

} // namespace corvex
