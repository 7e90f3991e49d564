/*
 * Finds the visible parts of a picture by reading its alpha in rows a few pixels high. In each row
 * the constructor walks from left to right, opens a strip at the first visible column or after a
 * wide enough gap, and extends it with each further one. contains() looks a point up in the same
 * strips.
 */
#include "stage/Outline.h"

#include "device/Image.h"

#include <algorithm>
#include <utility>

namespace stage {

namespace {

// In pixels.
constexpr int stripHeight = 6;
constexpr int leastGap = 8; // A narrower one is not worth another quad.
constexpr int margin = 1;   // Smoothing spreads a pixel into its neighbours.

constexpr int unseenAlpha = 3; // Of 255: the outermost edge of a shadow.

} // namespace

Outline::Outline(const device::Image& image, const Rectangle& region)
{
    const auto whole = [](double pixels) { return static_cast<int>(std::lround(pixels)); };
    const int width = whole(region.right()) - whole(region.x);
    const int height = whole(region.bottom()) - whole(region.y);
    const auto isSeen = [&, corner = image.pixels.data() + (whole(region.y) * image.width + whole(region.x)) * 4](
                            int x, int top, int bottom) {
        for (int y = std::max(top - margin, 0), end = std::min(bottom + margin, height); y < end; ++y)
            if (corner[(y * image.width + x) * 4 + 3] > unseenAlpha)
                return true;
        return false;
    };
    const auto part = [](int at, int size) {
        return static_cast<float>(std::clamp(at, 0, size)) / static_cast<float>(size);
    };

    for (int top = 0; top < height; top += stripHeight) {
        const int bottom = top + stripHeight;
        // Far enough back that the first visible column, even 0, opens a strip. So back() below is
        // one of this row.
        int lastSeen = -leastGap - 1;
        for (int x = 0; x < width; ++x) {
            if (!isSeen(x, top, bottom))
                continue;
            // With column 3 seen last, column 11 extends the strip and column 12 opens another.
            if (x - std::exchange(lastSeen, x) > leastGap)
                _strips.push_back({part(x - margin, width), part(top, height), 0, part(bottom, height)});
            _strips.back().right = part(x + 1 + margin, width);
        }
    }
}

bool Outline::contains(Point point) const
{
    // The right and bottom edges are outside, so of two strips that touch only one contains the
    // point.
    return std::ranges::any_of(_strips, [&](const Strip& strip) {
        return point.x >= strip.left && point.x < strip.right && point.y >= strip.top && point.y < strip.bottom;
    });
}

} // namespace stage
