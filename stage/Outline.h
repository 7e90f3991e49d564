#pragma once

#include "stage/Geometry.h"

#include <vector>

namespace device {
struct Image;
}

namespace stage {

/// Where a picture has something to show: flat rectangles that share no pixel, from top to bottom. They are measured in
/// the picture, from 0, 0 at its top left to 1, 1 at its bottom right.
///
/// Half of the rectangle around a tree or a house is empty, and painting that costs as much as painting the rest.
class Outline {
public:
    struct Strip {
        float left, top, right, bottom;
    };

    /// Of this part of an image, in its pixels.
    Outline(const device::Image& image, const Rectangle& region);

    const std::vector<Strip>& strips() const { return _strips; }
    bool contains(Point point) const;

private:
    std::vector<Strip> _strips;
};

} // namespace stage
