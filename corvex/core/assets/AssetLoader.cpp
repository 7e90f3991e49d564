#include "corvex/core/assets/AssetLoader.h"

#include "corvex/core/GameLoop.h"
#include "corvex/utils/Debugger.h"
#include "device/Device.h"

#include <algorithm>

namespace corvex {

namespace {

/// False when another load, which shares the file, has made something of it.
bool hasContent(const device::FileLoader& source, const std::string& name)
{
    if (!source.isLoaded(name))
        return false;
    const device::Image* image = source.image(name);
    return !image || !image->pixels.empty();
}

} // namespace

AssetLoader::AssetLoader(
    const Ref<AssetManager>& manager, const WeakRef<Object>& caller, std::vector<Asset> assets, LoadCallbacks callbacks)
    : _manager(manager), _caller(caller), _callbacks(std::move(callbacks))
{
    for (Asset& asset : assets)
        _files.push_back({std::move(asset)});
}

void AssetLoader::gather()
{
    for (File& file : _files) {
        if (file.state != State::wanted)
            continue;
        if ((file.isKept = isStored(file)) || file.asset.path.empty())
            file.state = State::ready;
        else if ((file.awaitedLoad = _manager->olderLoadOf(file.asset.name, *this)))
            file.state = State::awaited;
        else
            fetch(file);
    }
    if (_fileLoader)
        _fileLoader->start();
    goOn();
}

bool AssetLoader::isStored(const File& file) const
{
    // Static data is never here to stay: loading it again files its records again.
    return !file.asset.staticData && _manager->isAssetLoaded(file.asset.name);
}

void AssetLoader::fetch(File& file)
{
    if (!_fileLoader) {
        _fileLoader = make<device::FileLoader>(Runtime::current().device(), _callbacks.maxConnections);
        _fileLoader->progressed.listen(method<&AssetLoader::onProgress>(this));
        _fileLoader->fileLoaded.listen(method<&AssetLoader::onFetched>(this));
        _fileLoader->failed.listen(method<&AssetLoader::onFailed>(this));
    }
    if (!isAny(State::fetching, file.asset.name)) // Two assets may share a file: different records of its data.
        _fileLoader->add({.address = file.asset.path, .id = file.asset.name, .kind = file.asset.kind});
    file.state = State::fetching;
    file.source = _fileLoader;
}

bool AssetLoader::isAny(State state, std::string_view name) const
{
    return std::ranges::any_of(
        _files, [&](const File& file) { return file.state == state && (name.empty() || file.asset.name == name); });
}

void AssetLoader::onProgress(double progress)
{
    _progress = std::max(_progress, progress);
    if (_callbacks.onProgress)
        _callbacks.onProgress(_progress);
}

void AssetLoader::onFetched(const std::string& name)
{
    for (File& file : _files)
        if (file.state == State::fetching && file.asset.name == name)
            file.state = State::fetched;
    goOn();
}

void AssetLoader::onFailed(const std::vector<device::FailedFile>& failed)
{
    for (File& file : _files)
        if (file.state == State::fetching && file.asset.name == failed.back().id)
            fail(file, failed.back());
    goOn();
}

std::vector<device::FailedFile> AssetLoader::failures() const
{
    std::vector<device::FailedFile> failures;
    for (const File& file : _files)
        if (file.state == State::failed)
            failures.push_back(file.failure);
    return failures;
}

void AssetLoader::goOn()
{
    if (isDisposed() || _isHandling || isAny(State::awaited) || isAny(State::fetching))
        return;
    if (isAny(State::fetched)) {
        _isHandling = true;
        const auto count = std::ranges::count(_files, State::fetched, &File::state);
        if (count > AssetManager::ASSETS_TO_PROCESS_PER_PASS)
            GameLoop::instance()->queueForNextRunLoop(method<&AssetLoader::handlePass>(this));
        else
            handlePass();
        return;
    }
    // What was in the store when the load began may have left it.
    for (File& file : _files)
        if (file.state == State::ready && file.isKept && !isStored(file))
            file.state = State::wanted;
    if (isAny(State::wanted))
        gather();
    else
        _manager->end(this);
}

void AssetLoader::fail(File& file, const device::FailedFile& failure)
{
    _manager->cacheManager()->forget(file.asset.cacheKey); // The copy on the device may be the damaged one.
    file.state = State::failed;
    file.failure = failure;
}

void AssetLoader::handlePass()
{
    int left = AssetManager::ASSETS_TO_PROCESS_PER_PASS;
    for (std::size_t i = 0; i < _files.size() && left > 0; ++i)
        if (!isDisposed() && _files[i].state == State::fetched) {
            handle(_files[i]);
            --left;
        }
    if (isDisposed()) // By something that one of the files set off.
        return;
    if (isAny(State::fetched)) {
        GameLoop::instance()->queueForNextRunLoop(method<&AssetLoader::handlePass>(this));
        if (_callbacks.onProgress)
            _callbacks.onProgress(_progress);
        return;
    }
    _isHandling = false;
    goOn();
}

void AssetLoader::handle(File& file)
{
    const std::string& name = file.asset.name;
    const Ref<device::FileLoader> source = std::exchange(file.source, nullptr);
    if (!isStored(file) && !hasContent(*source, name)) {
        file.state = State::wanted;
        return;
    }
    file.state = State::ready;
    try {
        if (!isStored(file))
            _manager->handleLoadedAsset(file.asset, {source->bytes(name), source->image(name), source->sound(name)});
        file.isKept = isStored(file);
    } catch (const std::exception& error) {
        fail(file, {.id = name, .error = error.what()});
    }
    // The file may complete what came before it, and show that to be damaged.
    for (const device::FailedFile& failure : _manager->processDescriptions()) {
        auto theirs = std::ranges::find(_files, failure.id, [](const File& each) { return each.asset.name; });
        if (theirs == _files.end()) {
            Debugger::logError(this, "Could not use ", failure.id, ": ", failure.error);
            continue;
        }
        fail(*theirs, failure);
    }
    if (!isAny(State::fetched, name))
        source->release(name);
}

bool AssetLoader::brings(std::string_view name) const
{
    return std::ranges::any_of(_files, [name](const File& file) {
        return file.asset.name == name && file.state != State::awaited && file.state != State::failed;
    });
}

void AssetLoader::takeOver(const AssetLoader& ended)
{
    bool isConcerned = false;
    for (File& file : _files) {
        if (file.state != State::awaited || file.awaitedLoad != &ended)
            continue;
        isConcerned = true;
        file.awaitedLoad = nullptr;
        file.state = State::wanted;
        for (const File& theirs : ended._files)
            if (theirs.asset.name == file.asset.name
                && (theirs.state == State::ready || theirs.state == State::fetched)) {
                file.state = theirs.state;
                file.isKept = theirs.isKept;
                file.source = theirs.source;
            }
    }
    if (isConcerned)
        gather();
}

void AssetLoader::onDispose()
{
    if (_fileLoader)
        _fileLoader->stop(); // Not clear(): another load may go on with what has arrived.
    _callbacks = {};
    _manager->cancel(this);
    Object::onDispose();
}

} // namespace corvex
