#include "corvex/core/assets/cache/AssetCacheManager.h"

#include "base/Json.h"
#include "corvex/core/assets/cache/updater/DisabledCacher.h"
#include "corvex/core/GameLoop.h"
#include "corvex/Corvex.h"
#include "corvex/utils/Debugger.h"
#include "device/Device.h"

#include <algorithm>

namespace corvex {

AssetCacheManager::AssetCacheManager() : _cacher(Corvex::properties().assetCacher)
{
    if (!_cacher)
        _cacher = make<DisabledCacher>();
    loadCatalog();
    _cacher->setCatalog(_catalog);
    Corvex::properties().releaseContentScale();
}

void AssetCacheManager::loadCatalog()
{
    const Ref<device::Folder> folder = Runtime::current().device().cache;
    if (!folder->has(CATALOG_FILENAME))
        return;
    try {
        if (const std::string text = folder->read(CATALOG_FILENAME); !text.empty())
            _catalog->deserialize(parseJson(text));
    } catch (const Error& error) {
        folder->remove(CATALOG_FILENAME);
        if (Corvex::properties().extendedErrorsEnabled)
            throw;
        Debugger::logWarning(this, "All assets are downloaded again: ", error.message());
    }
}

void AssetCacheManager::saveCatalog()
{
    if (!_catalog->isChanged())
        return;
    try {
        Runtime::current().device().cache->write(CATALOG_FILENAME, toJson(_catalog->serialize()));
        _catalog->setSaved();
    } catch (const Error& error) { // The files are there all the same; at worst they are fetched once more.
        Debugger::logError(this, error.message());
    }
}

double AssetCacheManager::updateCacheItems(const std::vector<CacheItem>& items, CacheCallbacks callbacks)
{
    Corvex::properties().keepContentScale();
    callbacks.beforeStoring = method<&AssetCacheManager::saveCatalog>(this);
    // Saved before the callbacks run: one of them may end the game.
    callbacks.onComplete = {this, [this, onComplete = std::move(callbacks.onComplete)] {
                                saveCatalog();
                                if (onComplete)
                                    onComplete();
                            }};
    return _cacher->cache(items, std::move(callbacks));
}

void AssetCacheManager::clearCache()
{
    clear({""});
}

void AssetCacheManager::clearLayouts()
{
    clear({".layout"});
}

void AssetCacheManager::clearTutorials()
{
    clear({".tutorial", ".sequence"});
}

void AssetCacheManager::clear(std::initializer_list<std::string_view> texts)
{
    std::vector<CacheItem> items = _catalog->getAllItems();
    std::erase_if(items, [texts](const CacheItem& item) {
        return std::ranges::none_of(
            texts, [&](std::string_view text) { return item.path.find(text) != item.path.npos; });
    });
    for (const CacheItem& item : items)
        _catalog->removeCacheItem(item);
    saveCatalog(); // First: a file without an entry does no harm, an entry without its file does.
    _cacher->uncache(items);
}

void AssetCacheManager::forget(const std::string& path)
{
    if (const CacheItem* item = _catalog->getCacheItem(path)) {
        Debugger::logWarning(this, "The stored copy of ", path, " cannot be used. It will be downloaded again.");
        if (!_catalog->isChanged()) // Once for all that are found in this tick.
            GameLoop::instance()->queueForNextRunLoop(method<&AssetCacheManager::saveCatalog>(this));
        _catalog->removeCacheItem(CacheItem(*item));
    }
}

} // namespace corvex
