#pragma once

#include "corvex/core/assets/cache/ICacher.h"

namespace corvex {

/// Downloads the files that are not on the device in the listed version.
///
/// They replace the old ones only when all of them have arrived; the next caching goes on where an interrupted one has
/// stopped. After a failure it stays busy until clear(): the game has to deal with the failure first.
class VersionBasedCacher final : public ICacher {
public:
    static constexpr const char* TMP_DIR = ".cacheTmp/";   ///< In the cache folder: what has arrived so far.
    static constexpr const char* FILES_DIR = "downloads/"; ///< In the storage: the files themselves.
    static constexpr int ITEMS_TO_PROCESS_PER_PASS = 25;

    /// Where a file waits for the others, in the cache folder. The version is part of the name, so that the next
    /// caching finds it only as long as the same version is listed.
    static std::string tmpNameOf(const CacheItem& item);

    void setCatalog(const Ref<CacheCatalog>& catalog) override { _catalog = catalog; }
    double cache(const std::vector<CacheItem>& items, CacheCallbacks callbacks) override;
    double getNewCacheItemSize(const std::vector<CacheItem>& items) const override;
    void uncache(const std::vector<CacheItem>& items) override;
    void clear() override;
    bool isLoading() const { return !_items.empty(); }

protected:
    void onDispose() override;

private:
    std::vector<CacheItem> findNew(const std::vector<CacheItem>& items) const;
    void onProgress(double progress);
    void beginStoring();
    void store();
    void removeTmpFiles();
    void fail(const std::vector<device::FailedFile>& failed);

    Ref<CacheCatalog> _catalog;
    std::vector<CacheItem> _items; // Still to be stored.
    CacheCallbacks _callbacks;
    Ref<device::FileLoader> _loader;
};

} // namespace corvex
