#include "device/FileLoader.h"

#include "device/Device.h"

namespace device {

/// The decoded content of a file. Made by a worker, so plain data.
struct LoadedContent {
    std::string bytes;
    std::optional<Image> image;
    std::shared_ptr<const SoundData> sound;
};

struct FileLoader::Item {
    FileToLoad file;
    Ref<HttpTransfer> transfer;
    Ref<WorkerTask> task;
    LoadedContent content;
    Ref<Sound> sound;
};

namespace {

bool isOnWeb(std::string_view address)
{
    return address.starts_with("http://") || address.starts_with("https://");
}

/// On a worker.
LoadedContent takeIn(std::string bytes, const FileToLoad& file)
{
    LoadedContent content;
    if (file.kind == FileKind::image)
        content.image = decodeTexture(bytes, file.address);
    else if (file.kind == FileKind::sound)
        content.sound = decodeSound(bytes, file.address);
    if (file.saveTo.empty())
        content.bytes = std::move(bytes);
    else
        writeFile(file.saveTo, bytes);
    return content;
}

} // namespace

FileKind kindOf(std::string_view path)
{
    const std::string extension = extensionOf(path);
    if (extension == "png" || extension == "jpg" || extension == "jpeg")
        return FileKind::image;
    return extension == "mp3" ? FileKind::sound : FileKind::bytes;
}

FileLoader::FileLoader(const Device& device, int maxConnections)
    : _http(device.http)
    , _workers(device.workers)
    , _resources(device.resources)
    , _connections(std::make_shared<HttpLimit>(maxConnections))
{
}

FileLoader::~FileLoader() = default;

void FileLoader::add(FileToLoad file)
{
    if (file.id.empty())
        file.id = file.address;
    if (file.kind == FileKind::byExtension)
        file.kind = kindOf(file.address);
    _allWeight += file.weight;
    _items.push_back(std::make_shared<Item>());
    _items.back()->file = std::move(file);
    if (_isStarted)
        start();
}

void FileLoader::start()
{
    _isStarted = true;
    while (_startedCount < _items.size()) {
        const ItemRef item = _items[_startedCount++];
        _loading.push_back(item);
        load(item);
    }
}

void FileLoader::load(const ItemRef& item)
{
    --item->file.tries;
    const std::string& address = item->file.address;
    if (isOnWeb(address)) {
        item->transfer = _http->send({.url = address, .limit = _connections},
            {this, [this, item](HttpReply& reply) { onFetched(item, reply); }});
        item->transfer->progressed.listen(method<&FileLoader::sendProgress>(this));
        return;
    }
    work(item, [file = item->file, folder = _resources->path()] {
        const std::string& path = file.address;
        return takeIn(readFile(path.starts_with('/') ? path : filePath(folder, path)), file);
    });
}

void FileLoader::onFetched(const ItemRef& item, HttpReply& reply)
{
    if (!reply.isComplete()) {
        onFailed(item,
            {.id = item->file.id,
                .error = reply.error,
                .isSecurityFailure = reply.outcome == HttpReply::Outcome::refused});
        return;
    }
    work(item, [bytes = std::move(reply.body), file = item->file]() mutable { return takeIn(std::move(bytes), file); });
}

void FileLoader::work(const ItemRef& item, std::function<LoadedContent()> work)
{
    item->task = _workers->run<LoadedContent>(
        std::move(work), {this, [this, item](auto& outcome) { onTakenIn(item, outcome); }});
}

void FileLoader::onTakenIn(const ItemRef& item, Workers::Outcome<LoadedContent>& outcome)
{
    if (!outcome.result) {
        const FileToLoad& file = item->file;
        const bool wasOnlyWritten = isOnWeb(file.address) && file.kind == FileKind::bytes; // Neither read nor decoded.
        onFailed(item, {.id = file.id, .error = outcome.error, .isWriteFailure = wasOnlyWritten});
        return;
    }
    item->content = std::move(*outcome.result);
    if (item->content.sound)
        item->sound = make<Sound>(item->content.sound);
    _loaded[item->file.id] = item;
    _loadedWeight += item->file.weight;
    std::erase(_loading, item);
    ++_endedCount;

    sendProgress();
    if (const auto place = _loaded.find(item->file.id); place == _loaded.end() || place->second != item)
        return; // Cleared by a listener.
    fileLoaded.send(item->file.id);
    sendCompletion();
}

void FileLoader::onFailed(const ItemRef& item, FailedFile failure)
{
    if (item->file.tries > 0 && !failure.isSecurityFailure) {
        load(item);
        return;
    }
    _failed.push_back(std::move(failure));
    std::erase(_loading, item);
    ++_endedCount;
    failed.send(std::vector(_failed)); // A copy: a listener may clear the list.
}

void FileLoader::sendProgress()
{
    const double now = progress();
    if (now < 1 && now - _sentProgress < 0.001) // Many small steps would only keep the listeners busy.
        return;
    _sentProgress = now;
    progressed.send(now);
}

void FileLoader::sendCompletion()
{
    if (_items.empty() || _endedCount < _items.size() || !_failed.empty()) // A listener may have changed the list.
        return;
    _isStarted = false;
    completed.send();
}

void FileLoader::stop()
{
    for (const ItemRef& item : std::exchange(_loading, {})) {
        if (item->transfer)
            item->transfer->dispose();
        if (item->task)
            item->task->dispose();
    }
    _isStarted = false;
    _startedCount = _items.size();
}

void FileLoader::clear()
{
    stop();
    _items.clear();
    _loaded.clear();
    _failed.clear();
    _startedCount = _endedCount = 0;
    _allWeight = _loadedWeight = _sentProgress = 0;
}

double FileLoader::progress() const
{
    double done = _loadedWeight;
    for (const ItemRef& item : _loading)
        if (item->transfer && item->transfer->expectedBytes > 0)
            done += item->file.weight * std::min(1.0, item->transfer->receivedBytes / item->transfer->expectedBytes);
    return _allWeight > 0 ? std::min(1.0, done / _allWeight) : 0;
}

const FileLoader::ItemRef& FileLoader::loadedItem(std::string_view id) const
{
    const auto place = _loaded.find(std::string(id));
    if (place == _loaded.end())
        throw Error("The file \"", id, "\" was not loaded.");
    return place->second;
}

bool FileLoader::isLoaded(std::string_view id) const
{
    return _loaded.contains(std::string(id));
}

const std::string& FileLoader::bytes(std::string_view id) const
{
    return loadedItem(id)->content.bytes;
}

Image* FileLoader::image(std::string_view id) const
{
    std::optional<Image>& image = loadedItem(id)->content.image;
    return image ? &*image : nullptr;
}

Ref<Sound> FileLoader::sound(std::string_view id) const
{
    return loadedItem(id)->sound;
}

void FileLoader::release(std::string_view id)
{
    const auto place = _loaded.find(std::string(id));
    if (place == _loaded.end())
        return;
    place->second->content = {}; // The list of all files still counts it.
    place->second->sound = nullptr;
    _loaded.erase(place);
}

void FileLoader::onDispose()
{
    clear();
    Object::onDispose();
}

} // namespace device
