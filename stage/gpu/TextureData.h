#pragma once

#include "stage/gpu/Gpu.h"

#include "device/Image.h"

#include <functional>

namespace stage {

/// The pixels that a texture and its parts share, and their copy on the GPU.
class TextureData {
public:
    TextureData(device::Image image, bool hasMipmaps);

    int width() const { return _image.width; }
    int height() const { return _image.height; }
    /// May be without its pixels once it was drawn.
    const device::Image& image() const { return _image; }

    void enableMipmaps();
    void upload(device::Image image);
    void setSource(std::function<device::Image()> source);
    void drop();

    /// The texture on this GPU, brought there if needed. Nothing when there is nothing to bring.
    const GpuTexture* on(Gpu& gpu)
    {
        if (!_uploaded || !gpu.owns(*_uploaded))
            renew(gpu);
        return _uploaded.get();
    }

private:
    void renew(Gpu& gpu);
    void freePixels();

    device::Image _image; // Without pixels once the GPU has them and `_source` can bring them back.
    bool _hasMipmaps;
    std::function<device::Image()> _source;
    std::shared_ptr<GpuTexture> _uploaded;
};

} // namespace stage
