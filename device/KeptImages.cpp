#include "device/KeptImages.h"

#include <atomic>
#include <cstring>
#include <map>
#include <mutex>

namespace device {

namespace {

struct Store {
    std::mutex mutex;
    std::map<std::string, const Image, std::less<>> images[2]; // Whole and compact ones, by the bytes of their files.
};
std::atomic<Store*> store = nullptr; // Stays to the end of the process, and so does all that is in it.

/// A vector copies with memmove, which the address sanitizer does a byte at a time.
Image copyOf(const Image& image)
{
    Image copy{image.width, image.height, std::vector<std::uint8_t>(image.pixels.size()), image.isCompact};
    std::memcpy(copy.pixels.data(), image.pixels.data(), image.pixels.size());
    return copy;
}

} // namespace

void KeptImages::enable()
{
    if (!store)
        store = new Store;
}

Image KeptImages::find(std::string_view bytes, bool isCompact, const std::function<Image()>& decode)
{
    Store* kept = store;
    if (!kept)
        return decode();
    auto& images = kept->images[isCompact];
    std::unique_lock lock(kept->mutex);
    auto place = images.find(bytes);
    if (place == images.end()) {
        lock.unlock();
        Image image = decode();
        lock.lock();
        place = images.emplace(bytes, std::move(image)).first;
    }
    lock.unlock();
    return copyOf(place->second);
}

} // namespace device
