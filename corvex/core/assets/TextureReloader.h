#pragma once

#include "corvex/core/Runtime.h"
#include "device/FileLoader.h"

#include <vector>

namespace stage {
class Texture;
}

namespace corvex {

/// Loads textures from their files again when the GPU has lost them: for devices on which the display does not keep
/// their pixels. Dispatches an event when it begins and when it is done. It needs no game loop, which rests meanwhile.
class TextureReloader final : public Object {
public:
    TextureReloader();

    void add(const Ref<stage::Texture>& texture, const std::string& address);

protected:
    void onDispose() override;

private:
    struct Source {
        WeakRef<stage::Texture> texture;
        std::string address;
    };

    void onContextCreated();
    void onFileLoaded(const std::string& address);
    void onFailed(const std::vector<device::FailedFile>& failed);
    void endIfDone();

    std::vector<Source> _sources;
    Ref<device::FileLoader> _loader;
    std::size_t _filesLeft = 0;
};

} // namespace corvex
