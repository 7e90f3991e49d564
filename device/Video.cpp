#include "device/Video.h"

#include "base/Error.h"

#include <dlfcn.h>
#include <filesystem>

namespace device {

using namespace base;

std::unique_ptr<VideoReader> openVideo(const std::string& path)
{
    // It brings a hundred libraries along, so it is loaded with the first film, not with the game.
    std::error_code missing;
    const auto program = std::filesystem::read_symlink("/proc/self/exe", missing);
    void* module = ::dlopen((program.parent_path() / "libvideo.so").c_str(), RTLD_NOW | RTLD_LOCAL);
    void* function = module ? ::dlsym(module, openVideoName) : nullptr;
    if (!function)
        throw Error("This game has no video module: ", ::dlerror());
    try {
        return std::unique_ptr<VideoReader>(reinterpret_cast<OpenVideoFunction*>(function)(path.c_str()));
    } catch (const std::exception& failure) {
        throw Error("\"", path, "\" cannot be shown: ", failure.what());
    }
}

} // namespace device
