#pragma once

#include "stage/Quad.h"

#include <vector>

namespace stage {

class Outline;

/// A rectangle that shows a texture, at the texture's size until it is given another. Its colour tints the texture.
class Image : public Quad {
public:
    explicit Image(const Ref<Texture>& texture);

    const Ref<Texture>& texture() const { return _texture; }
    /// Keeps the size.
    virtual void setTexture(const Ref<Texture>& texture);

    /// Which point of the texture a corner shows, from 0, 0 to 1, 1 within the texture's own picture. Corners as for
    /// colours. Beyond 1 the texture repeats, if it can.
    Point textureCoords(int corner) const;
    void setTextureCoords(int corner, Point coords);

    Smoothing textureSmoothing() const { return _smoothing; }
    void setTextureSmoothing(Smoothing smoothing) { _smoothing = smoothing; }

    /// The part of the texture, in points, that stretches with the image. What is around it keeps its size: corners
    /// wholly, edges across. One that spans the texture in one direction makes an image of three slices.
    std::optional<Rectangle> scaleGrid() const { return _mapping ? _mapping->scaleGrid : std::nullopt; }
    void setScaleGrid(std::optional<Rectangle> grid);
    /// Repeats the texture instead of stretching it, from this place and in this size; the last column and row are cut.
    /// A width or height of 0 stands for the texture's own.
    std::optional<Rectangle> tileGrid() const { return _mapping ? _mapping->tileGrid : std::nullopt; }
    void setTileGrid(std::optional<Rectangle> grid);

    void render(Painter& painter) override;
    Ref<DisplayObject> hitTest(Point local) override;

private:
    /// What most images do without: they just show their texture.
    struct Mapping {
        std::array<Point, 4> coords{{{0, 0}, {1, 0}, {0, 1}, {1, 1}}};
        std::optional<Rectangle> scaleGrid;
        std::optional<Rectangle> tileGrid;
    };

    /// The texture's, as long as the image just shows it.
    const Outline* outline() const;
    Mapping& changeMapping();
    std::vector<Corner> sliced(const Rectangle& grid) const;
    std::vector<Corner> tiled(const Rectangle& grid) const;

    std::unique_ptr<Mapping> _mapping;
};

} // namespace stage
