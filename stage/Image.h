#pragma once

#include "stage/Quad.h"

#include <vector>

namespace stage {

/// A rectangle that shows a texture, at the texture's size until it is given another. Its colour tints the texture.
class Image : public Quad {
public:
    explicit Image(const Ref<Texture>& texture);

    const Ref<Texture>& texture() const { return _texture; }
    /// Keeps the size.
    virtual void setTexture(const Ref<Texture>& texture);
    /// Takes the texture's size.
    void readjustSize();

    /// Which point of the texture a corner shows, from 0, 0 to 1, 1 within the texture's own picture. Corners as for
    /// colours. Beyond 1 the texture repeats, if it can.
    Point textureCoords(int corner) const;
    void setTextureCoords(int corner, Point coords);

    Smoothing textureSmoothing() const { return _smoothing; }
    void setTextureSmoothing(Smoothing smoothing) { _smoothing = smoothing; }

    /// The part of the texture, in points, that stretches with the image. What is around it keeps its size: corners
    /// wholly, edges across. One that spans the texture in one direction makes an image of three slices.
    const std::optional<Rectangle>& scaleGrid() const { return _scaleGrid; }
    void setScaleGrid(std::optional<Rectangle> grid);
    /// Repeats the texture instead of stretching it, from this place and in this size; the last column and row are cut.
    /// A width or height of 0 stands for the texture's own.
    const std::optional<Rectangle>& tileGrid() const { return _tileGrid; }
    void setTileGrid(std::optional<Rectangle> grid);

    void setUnscaledSize(double width, double height) override;
    void render(Painter& painter) override;

private:
    struct Slices;

    void updateCorners();
    std::vector<Corner> sliced() const;
    std::vector<Corner> tiled() const;

    Ref<Texture> _texture;
    std::array<Corner, 4> _corners{{{0, 0, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}, {0, 0, 1, 1}}};
    Smoothing _smoothing = Smoothing::bilinear;
    std::optional<Rectangle> _scaleGrid;
    std::optional<Rectangle> _tileGrid;
};

} // namespace stage
