#pragma once

#include "stage/DisplayObject.h"
#include "stage/Painter.h"

#include <vector>

namespace stage {

/// Any number of coloured or textured triangles and quads. It is touched where one of them is.
class Mesh : public DisplayObject {
public:
    explicit Mesh(Ref<Texture> texture = nullptr) : _texture(std::move(texture)) {}

    void addTriangle(Point a, Point b, Point c, Tint tint = {});
    /// In the order top left, top right, bottom left, bottom right.
    void addQuad(const Corner (&corners)[4], Tint tint = {});
    /// With a tint for each corner, and smooth transitions between them.
    void addQuad(const Corner (&corners)[4], const Tint (&tints)[4]);
    void addRoundedRectangle(const Rectangle& place, double radius, Tint tint = {});
    /// Empties it, to be filled again.
    void clear();
    bool isEmpty() const { return _corners.empty(); }

    const Ref<Texture>& texture() const { return _texture; }
    void setTexture(Ref<Texture> texture);
    void setTextureSmoothing(Smoothing smoothing) { _smoothing = smoothing; }

    Rectangle getBounds(const Space& space) const override;
    Ref<DisplayObject> hitTest(Point local) override;
    void render(Painter& painter) override;

private:
    Ref<Texture> _texture;
    Smoothing _smoothing = Smoothing::bilinear;
    std::vector<Corner> _corners; // Four for each quad or triangle.
    std::vector<Tint> _tints;
};

} // namespace stage
