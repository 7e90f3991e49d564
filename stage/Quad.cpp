#include "stage/Quad.h"

#include "base/Error.h"

namespace stage {

Quad::Quad(double width, double height, Color color) : _width(width), _height(height), _color(color) {}

Quad::Quad(const Ref<Texture>& texture)
    : _texture(texture), _width(texture->width()), _height(texture->height()), _color(white)
{
}

void Quad::setColor(Color color)
{
    _color = color;
    _cornerTints.reset();
    setRequiresRedraw();
}

void Quad::setCornerColor(int corner, Color color, double alpha)
{
    if (corner < 0 || corner > 3)
        throw ArgumentError("A quad has no corner ", corner, ".");
    if (!_cornerTints) {
        _cornerTints = std::make_unique<std::array<Tint, 4>>();
        _cornerTints->fill({_color, 1});
    }
    (*_cornerTints)[static_cast<std::size_t>(corner)] = {color, alpha};
    _color = _cornerTints->front().color;
    setRequiresRedraw();
}

void Quad::setUnscaledSize(double width, double height)
{
    _width = width;
    _height = height;
    setRequiresRedraw();
}

Rectangle Quad::getBounds(const Space& space) const
{
    return getTransformationMatrix(space).transform(Rectangle{0, 0, _width, _height});
}

void Quad::render(Painter& painter)
{
    if (!_cornerTints)
        return painter.drawRectangle(nullptr, {0, 0, _width, _height}, {_color, 1});
    const float width = static_cast<float>(_width);
    const float height = static_cast<float>(_height);
    const Corner corners[] = {{0, 0, 0, 0}, {width, 0, 1, 0}, {0, height, 0, 1}, {width, height, 1, 1}};
    drawQuads(painter, corners);
}

void Quad::drawQuads(Painter& painter, std::span<const Corner> corners) const
{
    if (_cornerTints && corners.size() == 4)
        painter.drawQuads(_texture.get(), corners, *_cornerTints, _smoothing);
    else
        painter.drawQuads(_texture.get(), corners, Tint{_color, 1}, _smoothing);
}

} // namespace stage
