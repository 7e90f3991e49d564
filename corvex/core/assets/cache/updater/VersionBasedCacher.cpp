#include "corvex/core/assets/cache/updater/VersionBasedCacher.h"

#include "corvex/core/GameLoop.h"
#include "corvex/utils/Debugger.h"
#include "device/Crypto.h"
#include "device/Device.h"

#include <filesystem>
#include <unordered_set>

namespace corvex {

namespace {

/// Lists come from servers: a path may not lead to anything but a file among the downloaded ones.
bool isSafe(const std::string& path)
{
    const std::filesystem::path name(path);
    return name.has_filename() && name.is_relative() && path.find('\0') == path.npos
        && std::none_of(name.begin(), name.end(), [](const auto& part) { return part == ".." || part == "."; });
}

/// False for a file that was deleted behind our back: the catalog and the files lie in different folders.
bool isOnDevice(const CacheItem& cached)
{
    std::error_code unreadable;
    return std::filesystem::exists(cached.cachedPath, unreadable);
}

bool hasArrived(const CacheItem& item)
{
    return Runtime::current().device().cache->has(VersionBasedCacher::tmpNameOf(item));
}

/// How many bytes are still to be downloaded.
double bytesToFetch(const std::vector<CacheItem>& items)
{
    double size = 0;
    for (const CacheItem& item : items)
        if (!hasArrived(item))
            size += item.size;
    return size;
}

std::string addressOf(const CacheItem& item)
{
    std::string address = concat({item.baseUrl, item.path, "?cb=", item.version});
    for (std::size_t blank = 0; (blank = address.find(' ', blank)) != address.npos;)
        address.replace(blank, 1, "%20");
    return address;
}

} // namespace

std::string VersionBasedCacher::tmpNameOf(const CacheItem& item)
{
    return concat({TMP_DIR, item.path, ".", device::toHex(device::hmacSha1("", item.version))});
}

std::vector<CacheItem> VersionBasedCacher::findNew(const std::vector<CacheItem>& items) const
{
    if (isLoading())
        throw Error("This cacher is currently caching. Wait till its finished to start another caching.");
    std::vector<CacheItem> found;
    std::unordered_set<std::string_view> paths;
    for (const CacheItem& item : items) {
        const CacheItem* cached = _catalog->getCacheItem(item.path);
        if ((cached && cached->version == item.version && isOnDevice(*cached)) || !paths.insert(item.path).second)
            continue;
        if (isSafe(item.path))
            found.push_back(item);
        else
            Debugger::logWarning(this, "Skipping a listed file with the path \"", item.path, "\".");
    }
    return found;
}

double VersionBasedCacher::getNewCacheItemSize(const std::vector<CacheItem>& items) const
{
    return bytesToFetch(findNew(items));
}

double VersionBasedCacher::cache(const std::vector<CacheItem>& items, CacheCallbacks callbacks)
{
    _items = findNew(items);
    if (_items.empty()) {
        if (callbacks.onComplete)
            callbacks.onComplete();
        return 0;
    }
    _callbacks = std::move(callbacks);
    const double size = bytesToFetch(_items);
    device::Device& device = Runtime::current().device();
    _loader = make<device::FileLoader>(device);
    _loader->progressed.listen(method<&VersionBasedCacher::onProgress>(this));
    _loader->failed.listen(method<&VersionBasedCacher::fail>(this));
    _loader->completed.listen(method<&VersionBasedCacher::beginStoring>(this));
    for (const CacheItem& item : _items)
        if (!hasArrived(item))
            _loader->add({.address = addressOf(item),
                .id = item.path,
                .kind = device::FileKind::bytes,
                .weight = std::max(item.size, 1.0),
                .saveTo = device.cache->address(tmpNameOf(item))});
    if (_loader->size())
        _loader->start();
    else
        beginStoring();
    return size;
}

void VersionBasedCacher::onProgress(double progress)
{
    if (_callbacks.onProgress)
        _callbacks.onProgress(progress);
}

/// A game that ends half-way must not take the new files for the old ones at its next start.
void VersionBasedCacher::beginStoring()
{
    for (const CacheItem& item : _items)
        _catalog->removeCacheItem(item);
    if (_callbacks.beforeStoring)
        _callbacks.beforeStoring();
    store();
}

void VersionBasedCacher::store()
{
    if (!_loader) // Cleared since.
        return;
    device::Device& device = Runtime::current().device();
    for (int i = 0; i < ITEMS_TO_PROCESS_PER_PASS && !_items.empty(); ++i) {
        CacheItem item = _items.back();
        const std::string name = FILES_DIR + item.path;
        try {
            device.cache->move(tmpNameOf(item), *device.storage, name);
            item.cachedPath = device.storage->address(name);
            item.size = device.storage->size(name);
        } catch (const Error& error) {
            return fail({{.id = item.path, .error = error.message(), .isWriteFailure = true}});
        }
        _catalog->updateCacheItem(item);
        _items.pop_back();
    }
    if (!_items.empty()) {
        GameLoop::instance()->queueForNextRunLoop(method<&VersionBasedCacher::store>(this));
        return;
    }
    removeTmpFiles(); // Of versions that are no longer listed.
    const Callback<> onComplete = _callbacks.onComplete;
    clear();
    if (onComplete)
        onComplete();
}

void VersionBasedCacher::fail(const std::vector<device::FailedFile>& failed)
{
    for (const device::FailedFile& file : failed)
        Debugger::logWarning(this, "Could not download ", file.id, ": ", file.error);
    _loader->clear();
    if (const CacheCallbacks callbacks = std::exchange(_callbacks, {}); callbacks.onError)
        callbacks.onError(failed);
}

void VersionBasedCacher::removeTmpFiles()
{
    try {
        Runtime::current().device().cache->remove(TMP_DIR);
    } catch (const Error& error) {
        Debugger::logWarning(this, error.message());
    }
}

void VersionBasedCacher::uncache(const std::vector<CacheItem>& items)
{
    removeTmpFiles();
    for (const CacheItem& item : items) {
        if (isSafe(item.path))
            Runtime::current().device().storage->remove(FILES_DIR + item.path);
        _catalog->removeCacheItem(item);
    }
}

void VersionBasedCacher::clear()
{
    if (Ref<device::FileLoader> loader = std::exchange(_loader, nullptr))
        loader->dispose();
    _callbacks = {};
    _items.clear();
}

void VersionBasedCacher::onDispose()
{
    clear();
    Object::onDispose();
}

} // namespace corvex
