#include "stage/Texture.h"

#include "stage/gpu/TextureData.h"
#include "stage/Outline.h"

#include "base/Error.h"

#include <algorithm>
#include <cmath>

namespace stage {

std::optional<Smoothing> smoothingNamed(std::string_view name)
{
    if (name == "none")
        return Smoothing::none;
    if (name == "bilinear")
        return Smoothing::bilinear;
    if (name == "trilinear")
        return Smoothing::trilinear;
    return {};
}

Texture::Texture(device::Image image) : Texture(std::move(image), Options()) {}

Texture::Texture(device::Image image, Options options)
    : _data(std::make_shared<TextureData>(std::move(image), options.hasMipmaps)), _scale(options.scale), _isWhole(true)
{
    if (!(_scale > 0))
        throw ArgumentError("A texture cannot have ", _scale, " pixels for each point.");
    _region = _frame = {0, 0, _data->width() / _scale, _data->height() / _scale};
    locate();
}

Texture::Texture(const Texture& whole, const Rectangle& region, std::optional<Rectangle> frame)
    : _data(whole._data)
    , _scale(whole._scale)
    , _isWhole(false)
    , _region{whole._region.x + region.x, whole._region.y + region.y, region.width, region.height}
    , _frame(frame.value_or(Rectangle{0, 0, region.width, region.height}))
{
    locate();
}

Texture::~Texture() = default;

void Texture::locate()
{
    const double width = _data->width() / _scale;
    const double height = _data->height() / _scale;
    _left = static_cast<float>(_region.x / width);
    _top = static_cast<float>(_region.y / height);
    _across = static_cast<float>(_region.width / width);
    _down = static_cast<float>(_region.height / height);

    // From the middle of the first pixel to the middle of the last one.
    const double halfAcross = std::min(0.5 / _data->width(), _region.width / width / 2);
    const double halfDown = std::min(0.5 / _data->height(), _region.height / height / 2);
    _texels = 0;
    for (const double place : {_region.bottom() / height - halfDown, _region.right() / width - halfAcross,
             _region.y / height + halfDown, _region.x / width + halfAcross})
        _texels = _texels << 16 | static_cast<std::uint64_t>(std::lround(std::clamp(place, 0.0, 1.0) * 0xFFFF));
}

void Texture::traceOutline()
{
    const device::Image& image = _data->image();
    const Rectangle pixels{_region.x * _scale, _region.y * _scale, _region.width * _scale, _region.height * _scale};
    if (!image.pixels.empty() && !image.isCompact
        && Rectangle{0, 0, double(image.width), double(image.height)}.contains(pixels))
        _outline = std::make_unique<const Outline>(image, pixels);
}

void Texture::enableMipmaps()
{
    _data->enableMipmaps();
}

void Texture::upload(device::Image image)
{
    _data->upload(std::move(image));
}

void Texture::setSource(std::function<device::Image()> source)
{
    _data->setSource(std::move(source));
}

void Texture::onDispose()
{
    if (_isWhole)
        _data->drop();
    Object::onDispose();
}

} // namespace stage
