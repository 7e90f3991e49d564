#include "stage/text/ShownText.h"

#include "base/Error.h"
#include "device/Image.h"
#include "stage/Image.h"
#include "stage/Mesh.h"
#include "stage/text/BitmapFont.h"
#include "stage/text/OutlineFont.h"

#include <cmath>

namespace stage {

namespace {

constexpr int largestPicture = 4096; // What every GPU can take.

} // namespace

ShownText::ShownText() = default;

ShownText::~ShownText() = default;

void ShownText::set(Ref<Font> font, TextLayout layout, const TextFormat& format, const Rectangle& part)
{
    _font = std::move(font);
    _layout = std::move(layout);
    _format = format;
    _part = part;
    _pixelsPerPoint = 0;
    _shown = nullptr;
    if (Ref<BitmapFont> bitmapFont = as<BitmapFont>(_font)) {
        auto mesh = make<Mesh>();
        bitmapFont->fill(*mesh, _layout, _format);
        _shown = mesh;
    }
}

Rectangle ShownText::bounds() const
{
    Ref<Mesh> letters = as<Mesh>(_shown);
    return letters ? letters->getBounds(letters) : _layout.bounds;
}

void ShownText::render(Painter& painter, Point place)
{
    Point offset = place;
    if (auto font = as<OutlineFont>(_font)) {
        if (_pixelsPerPoint != painter.pixelsPerPoint())
            drawPicture(painter.pixelsPerPoint());
        offset = offset + Point{_part.x, _part.y};
    }
    if (!_shown)
        return;
    offset = painter.toWholePixel(offset);
    _shown->setX(offset.x);
    _shown->setY(offset.y);
    painter.draw(*_shown);
}

void ShownText::drawPicture(double pixelsPerPoint)
{
    _pixelsPerPoint = pixelsPerPoint;
    auto pixels = [&](double points) {
        return std::clamp(static_cast<int>(std::ceil(points * pixelsPerPoint)), 0, largestPicture);
    };
    int width = pixels(_part.width);
    int height = pixels(_part.height);
    _shown = nullptr;
    if (width == 0 || height == 0)
        return;
    device::Image picture =
        as<OutlineFont>(_font)->draw(_layout, _format, width, height, pixelsPerPoint, {-_part.x, -_part.y});
    _shown = make<Image>(make<Texture>(std::move(picture), Texture::Options{.scale = pixelsPerPoint}));
}

void drawFrame(Painter& painter, double width, double height, Color color)
{
    std::vector<Corner> corners;
    auto addLine = [&corners](double x, double y, double lineWidth, double lineHeight) {
        auto left = static_cast<float>(x), top = static_cast<float>(y);
        auto right = static_cast<float>(x + lineWidth), bottom = static_cast<float>(y + lineHeight);
        corners.insert(corners.end(), {{left, top}, {right, top}, {left, bottom}, {right, bottom}});
    };
    addLine(0, 0, width, 1);
    addLine(width - 1, 1, 1, height - 2);
    addLine(0, height - 1, width, 1);
    addLine(0, 1, 1, height - 2);
    painter.drawQuads(nullptr, corners, {color});
}

} // namespace stage
