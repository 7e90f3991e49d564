#pragma once

#include "device/Folder.h"
#include "device/Http.h"
#include "device/Image.h"
#include "device/Signal.h"
#include "device/Sound.h"
#include "device/Workers.h"

namespace device {

class Device;

enum class FileKind {
    byExtension, ///< "png" and "jpg" are images, "mp3" sounds, all others bytes.
    bytes,       ///< XML and text too: the caller parses them.
    image,
    sound,
};

/// By its extension.
FileKind kindOf(std::string_view path);

struct FileToLoad {
    std::string address; ///< On the web, or a path. Relative paths lie in the files that the app carries.
    std::string id = {}; ///< What the content is asked for by; the address when empty.
    FileKind kind = FileKind::byExtension;
    double weight = 1; ///< Its share in the progress: its size, when that is known.
    int tries = 3;
    /// The bytes go into this file instead of memory. It appears only when it is complete.
    std::string saveTo = {};
};

struct FailedFile {
    std::string id;
    std::string error;
    bool isSecurityFailure = false;
    bool isWriteFailure = false; ///< The file arrived, but the disk did not take it.
};

/// Loads a list of files, several at a time, and decodes pictures and sounds on the way. Every file ends exactly once,
/// loaded or failed. A failed one is reported at once and the others go on, but then `completed` is never sent. Of two
/// files with the same id the later one counts.
class FileLoader : public Object {
public:
    /// Files of the device itself are not counted as connections.
    explicit FileLoader(const Device& device, int maxConnections = 3);
    ~FileLoader() override;

    /// Also while it runs.
    void add(FileToLoad file);
    void start();
    /// Cancels the running loads without reporting them. What was loaded stays.
    void stop();
    /// Like stop(), and drops what was loaded.
    void clear();

    std::size_t size() const { return _items.size(); }
    /// From 0 to 1, by weight.
    double progress() const;

    bool isLoaded(std::string_view id) const;
    /// Throws when no such file was loaded.
    const std::string& bytes(std::string_view id) const;
    /// As decodeTexture() gives it; nothing when the file is no picture. The caller may move the pixels out.
    Image* image(std::string_view id) const;
    /// Nothing when the file is no sound.
    Ref<Sound> sound(std::string_view id) const;
    /// Frees the memory of one file.
    void release(std::string_view id);

    Signal<double> progressed;
    /// One file, by its id.
    Signal<const std::string&> fileLoaded;
    /// All of them, and none failed.
    Signal<> completed;
    /// Sent after each failure, with all failed files so far.
    Signal<const std::vector<FailedFile>&> failed;

protected:
    void onDispose() override;

private:
    struct Item;
    using ItemRef = std::shared_ptr<Item>;

    const ItemRef& loadedItem(std::string_view id) const;
    void load(const ItemRef& item);
    void onFetched(const ItemRef& item, HttpReply& reply);
    void work(const ItemRef& item, std::function<struct LoadedContent()> work);
    void onTakenIn(const ItemRef& item, Workers::Outcome<LoadedContent>& outcome);
    void onFailed(const ItemRef& item, FailedFile failure);
    void sendProgress();
    void sendCompletion();

    Ref<HttpClient> _http;
    Ref<Workers> _workers;
    Ref<Folder> _resources;
    std::shared_ptr<HttpLimit> _connections;

    bool _isStarted = false;
    std::vector<ItemRef> _items;
    std::size_t _startedCount = 0;
    std::vector<ItemRef> _loading;
    std::unordered_map<std::string, ItemRef> _loaded;
    std::vector<FailedFile> _failed;
    std::size_t _endedCount = 0;
    double _allWeight = 0;
    double _loadedWeight = 0;
    double _sentProgress = 0;
};

} // namespace device
