#include "stage/gpu/TextureData.h"

#include "base/Error.h"

#include <utility>

namespace stage {

TextureData::TextureData(device::Image image, bool hasMipmaps) : _hasMipmaps(hasMipmaps)
{
    _image.width = image.width;
    _image.height = image.height;
    upload(std::move(image));
}

void TextureData::enableMipmaps()
{
    if (!std::exchange(_hasMipmaps, true))
        _uploaded.reset();
}

void TextureData::upload(device::Image image)
{
    const std::size_t bytes =
        static_cast<std::size_t>(_image.width) * static_cast<std::size_t>(_image.height) * (image.isCompact ? 2 : 4);
    if (image.width != _image.width || image.height != _image.height || image.pixels.size() != bytes || bytes == 0)
        throw base::Error("A texture of ", _image.width, " by ", _image.height, " pixels cannot take a picture of ",
            image.width, " by ", image.height, ".");
    _image = std::move(image);
    _uploaded.reset();
}

void TextureData::setSource(std::function<device::Image()> source)
{
    _source = std::move(source);
    if (_uploaded && _source)
        freePixels();
}

void TextureData::drop()
{
    _source = nullptr;
    freePixels();
    _uploaded.reset();
}

void TextureData::renew(Gpu& gpu)
{
    _uploaded.reset();
    if (_image.pixels.empty() && _source) {
        const bool hasWorked = base::guard([this] {
            if (device::Image image = _source(); !image.pixels.empty())
                upload(std::move(image));
        });
        if (!hasWorked)
            _source = nullptr; // Or it would fail again for every frame.
    }
    if (_image.pixels.empty())
        return;
    _uploaded = gpu.upload(_image, _hasMipmaps);
    if (_source)
        freePixels();
}

void TextureData::freePixels()
{
    _image.pixels = std::vector<std::uint8_t>(); // Assigning {} would empty it, and keep its memory.
}

} // namespace stage
