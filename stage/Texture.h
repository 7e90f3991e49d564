#pragma once

#include "base/Callback.h"
#include "stage/Geometry.h"

#include <cstdint>
#include <functional>
#include <memory>

namespace device {
struct Image;
}

namespace stage {

using namespace base;

class Outline;
class TextureData;

/// How a texture is read between its pixels.
enum class Smoothing { none, bilinear, trilinear };

/// "none", "bilinear" or "trilinear"; nothing for any other text.
std::optional<Smoothing> smoothingNamed(std::string_view name);

/// A picture that can be drawn, or a part of one. It can be made before there is anything to draw on; the GPU gets it
/// when it is drawn first, and again after the GPU lost it.
class Texture : public Object {
public:
    struct Options {
        double scale = 1; ///< Pixels for each point.
        bool hasMipmaps = false;
    };

    explicit Texture(device::Image image);
    Texture(device::Image image, Options options);
    /// A part of another texture, in points of that one. `frame` is what it was cut out of when its empty edges were
    /// left away: the place of the frame's corner seen from the region's, and the frame's size.
    Texture(const Texture& whole, const Rectangle& region, std::optional<Rectangle> frame = {});
    ~Texture() override;

    /// In points, empty edges included.
    double width() const { return _frame.width; }
    double height() const { return _frame.height; }
    double scale() const { return _scale; }
    /// Where the picture's own pixels lie in the frame.
    Rectangle content() const { return {-_frame.x, -_frame.y, _region.width, _region.height}; }
    /// The same when the frame is stretched to this size.
    Rectangle contentIn(double width, double height) const
    {
        if (_region.width == _frame.width && _region.height == _frame.height)
            return {0, 0, width, height};
        const double scaleX = width / _frame.width;
        const double scaleY = height / _frame.height;
        return {-_frame.x * scaleX, -_frame.y * scaleY, _region.width * scaleX, _region.height * scaleY};
    }
    /// Whether coordinates beyond 0 to 1 repeat it. A part of another texture cannot.
    bool repeats() const { return _isWhole; }

    /// From now on images draw only where it has something to show, and are touched only there. Does nothing when the
    /// GPU alone has the pixels. Other pixels that are uploaded later keep this outline.
    void traceOutline();
    const Outline* outline() const { return _outline.get(); }

    /// Keeps smaller versions as well, for what is shown at less than half its size.
    void enableMipmaps();
    /// Puts other pixels into the texture, and so into all its parts. They must be as many as before.
    void upload(device::Image image);
    /// Where the pixels come from when the GPU has lost them. Without a source they are kept in memory. One that gives
    /// an empty image leaves it to upload() to bring them back.
    void setSource(std::function<device::Image()> source);

protected:
    /// Frees the GPU's memory, unless this is a part of another texture.
    void onDispose() override;

private:
    friend class Painter;

    void locate();

    std::shared_ptr<TextureData> _data;
    double _scale;
    bool _isWhole;
    Rectangle _region; // In points of the whole texture.
    Rectangle _frame;
    std::unique_ptr<const Outline> _outline;
    // The region in the whole texture's coordinates, 0 to 1.
    float _left = 0, _top = 0, _across = 0, _down = 0;
    std::uint64_t _texels = 0; // As a Vertex has them.
};

} // namespace stage
