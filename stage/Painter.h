#pragma once

#include "stage/Geometry.h"
#include "stage/Texture.h"

#include <span>

namespace stage {

class DisplayObject;
class Gpu;

/// One corner of something drawn: where it lies in the object's own space, and which point of the texture it shows,
/// from 0, 0 at the top left of the texture to 1, 1 at its bottom right.
struct Corner {
    float x = 0, y = 0;
    float u = 0, v = 0;
};

/// Colours are multiplied by it.
struct Tint {
    Color color = white;
    double alpha = 1;
};

/// Draws one frame. Display objects get it in their render() and draw themselves with it, in their own space:
/// transformation, alpha, colours and masks of the objects around them are applied here.
///
/// Four corners make a quad, in the order top left, top right, bottom left, bottom right. For a triangle the last one
/// stands twice. What uses up to eight textures in a row goes to the GPU in one draw.
class Painter {
public:
    Painter(const Painter&) = delete;

    /// Without a texture they are plain colour.
    void drawQuads(
        const Texture* texture, std::span<const Corner> corners, Tint tint, Smoothing smoothing = Smoothing::bilinear);
    /// With a tint for each corner.
    void drawQuads(const Texture* texture, std::span<const Corner> corners, std::span<const Tint> tints,
        Smoothing smoothing = Smoothing::bilinear);

    /// Draws an object with all that is in it, as a child of the one that is being drawn.
    void draw(DisplayObject& object);
};

} // namespace stage
