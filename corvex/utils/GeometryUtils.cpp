#include "corvex/utils/GeometryUtils.h"

#include <algorithm>
#include <numeric>

namespace corvex {

namespace {

/// Twice the area of the triangle 0, a, b; above 0 when b lies clockwise of a on the screen.
double cross(Point a, Point b)
{
    return a.x * b.y - a.y * b.x;
}

bool isInside(Point point, Point a, Point b, Point c)
{
    return cross(c - b, point - b) >= 0 && cross(a - c, point - c) >= 0 && cross(b - a, point - a) >= 0;
}

} // namespace

Rectangle GeometryUtils::getRectangle(std::span<const Point> points)
{
    if (points.empty())
        return {};
    const auto [left, right] = std::ranges::minmax(points, {}, &Point::x);
    const auto [top, bottom] = std::ranges::minmax(points, {}, &Point::y);
    return {left.x, top.y, right.x - left.x, bottom.y - top.y};
}

Point GeometryUtils::intersect(Point lineAStart, Point lineAEnd, Point lineBStart, Point lineBEnd)
{
    const Point a = lineAEnd - lineAStart, b = lineBEnd - lineBStart;
    const double slopeA = a.y / a.x, slopeB = b.y / b.x;
    const double heightA = lineAStart.y - slopeA * lineAStart.x, heightB = lineBStart.y - slopeB * lineBStart.x;
    return {(heightB - heightA) / (slopeA - slopeB), (slopeA * heightB - slopeB * heightA) / (slopeA - slopeB)};
}

Point GeometryUtils::getClosestPointOnLine(Point source, Point lineStart, Point lineEnd)
{
    const Point line = lineEnd - lineStart, way = source - lineStart;
    const double squaredLength = line.x * line.x + line.y * line.y;
    return squaredLength > 0 ? lineStart + line * ((way.x * line.x + way.y * line.y) / squaredLength) : lineStart;
}

std::vector<std::size_t> Triangulate::process(std::span<const Point> contour)
{
    constexpr double epsilon = 1e-10; // Twice the area of the thinnest triangle that is cut off.
    if (contour.size() < 3)
        return {};

    // What is left of the polygon, always in the same direction.
    std::vector<std::size_t> left(contour.size());
    std::iota(left.begin(), left.end(), 0u);
    double area = 0;
    for (std::size_t i = 0; i < contour.size(); ++i)
        area += cross(contour[i], contour[(i + 1) % contour.size()]);
    if (!(area > 0))
        std::ranges::reverse(left);

    auto isEar = [&](std::size_t before, std::size_t tip, std::size_t after) {
        const Point a = contour[left[before]], b = contour[left[tip]], c = contour[left[after]];
        if (!(cross(b - a, c - a) >= epsilon))
            return false;
        for (std::size_t i = 0; i < left.size(); ++i)
            if (i != before && i != tip && i != after && isInside(contour[left[i]], a, b, c))
                return false;
        return true;
    };

    // Corners are cut off in turn, as long as one is found within two rounds.
    std::vector<std::size_t> corners;
    std::size_t tip = left.size() - 1;
    for (std::size_t tries = 2 * left.size(); left.size() > 2; --tries) {
        if (tries == 0)
            return {};
        const std::size_t before = tip < left.size() ? tip : 0;
        tip = (before + 1) % left.size();
        const std::size_t after = (tip + 1) % left.size();
        if (isEar(before, tip, after)) {
            corners.insert(corners.end(), {left[before], left[tip], left[after]});
            left.erase(left.begin() + static_cast<std::ptrdiff_t>(tip));
            tries = 2 * left.size() + 1;
        }
    }
    return corners;
}

} // namespace corvex
