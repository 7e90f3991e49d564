#pragma once

#include "stage/Geometry.h"

#include <span>
#include <vector>

namespace corvex {

using namespace stage;

/// For the rectangle around a transformed one there is Matrix::transform().
class GeometryUtils {
public:
    /// The smallest upright rectangle around all points; 0, 0, 0, 0 around none.
    static Rectangle getRectangle(std::span<const Point> points);
    /// A quarter turn onwards.
    static Point getPerpendicular(Point direction) { return {-direction.y, direction.x}; }
    /// Where two lines without ends cross, each through two points. Not finite for parallel and for vertical lines.
    static Point intersect(Point lineAStart, Point lineAEnd, Point lineBStart, Point lineBEnd);
    /// On a line without ends through two points; if these are the same, it is that point.
    static Point getClosestPointOnLine(Point source, Point lineStart, Point lineEnd);
};

/// Cuts polygons into triangles.
class Triangulate {
public:
    /// The corners' places in `contour`, three a triangle. The points go once around the polygon, in either direction.
    /// Nothing for fewer than three points and for a polygon whose edges cross.
    static std::vector<std::size_t> process(std::span<const Point> contour);
};

} // namespace corvex
