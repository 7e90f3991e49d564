#pragma once

#include "stage/DisplayObject.h"
#include "stage/Painter.h"

#include <array>
#include <memory>

namespace stage {

/// A rectangle of one colour, or with a colour for each corner.
class Quad : public DisplayObject {
public:
    Quad(double width, double height, Color color = white);

    /// Of the first corner, where they differ.
    virtual Color color() const { return _color; }
    virtual void setColor(Color color);
    /// Corners: 0 top left, 1 top right, 2 bottom left, 3 bottom right. Between them the colours flow into each other.
    void setCornerColor(int corner, Color color, double alpha = 1);

    /// The size before scaling. Other than setWidth() and setHeight() this leaves the scale alone.
    virtual void setUnscaledSize(double width, double height);

    Rectangle getBounds(const Space& space) const override;
    void render(Painter& painter) override;

private:
    friend class Image;

    explicit Quad(const Ref<Texture>& texture);
    void drawQuads(Painter& painter, std::span<const Corner> corners) const;

    Ref<Texture> _texture; // Images have one. It is here so that drawing finds all in one place.
    double _width;
    double _height;
    Color _color;
    Smoothing _smoothing = Smoothing::bilinear;
    std::unique_ptr<std::array<Tint, 4>> _cornerTints; // Most quads have one colour.
};

} // namespace stage
