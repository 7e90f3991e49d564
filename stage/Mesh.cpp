/*
 * Collects triangles and quads as corners and tints, in two arrays that run in step, and hands
 * both to the painter in one call. Each shape takes four entries, a triangle repeating its last
 * corner, so that drawing and hit tests can go in steps of four. Whatever adds or removes corners
 * must do the same to the tints and ask for a redraw.
 */
#include "stage/Mesh.h"

#include <algorithm>
#include <numbers>

namespace stage {

namespace {

// A point is inside when it lies on the same side of the three edges, whichever way round they go;
// the edges themselves count. For (0, 0), (10, 0), (0, 10) the point (2, 3) gives 30, 50 and 20.
bool isInTriangle(Point point, const Corner& a, const Corner& b, const Corner& c)
{
    const auto side = [&](const Corner& from, const Corner& to) {
        return (to.x - from.x) * (point.y - from.y) - (to.y - from.y) * (point.x - from.x);
    };
    const double sides[] = {side(a, b), side(b, c), side(c, a)};
    // Without area, points on the line through the corners would pass, even far beyond them. The
    // second half of a triangle that is stored as a quad is such a case.
    const bool hasArea = (b.x - a.x) * (c.y - a.y) != (b.y - a.y) * (c.x - a.x);
    return hasArea && (std::ranges::all_of(sides, [](double s) {
        return s >= 0;
    }) || std::ranges::all_of(sides, [](double s) { return s <= 0; }));
}

} // namespace

void Mesh::addTriangle(Point a, Point b, Point c, Tint tint)
{
    const auto corner = [](Point point) {
        return Corner{static_cast<float>(point.x), static_cast<float>(point.y), 0, 0};
    };
    addQuad({corner(a), corner(b), corner(c), corner(c)}, tint);
}

void Mesh::addQuad(const Corner (&corners)[4], Tint tint)
{
    addQuad(corners, {tint, tint, tint, tint});
}

void Mesh::addQuad(const Corner (&corners)[4], const Tint (&tints)[4])
{
    _corners.insert(_corners.end(), std::begin(corners), std::end(corners));
    _tints.insert(_tints.end(), std::begin(tints), std::end(tints));
    setRequiresRedraw();
}

void Mesh::addRoundedRectangle(const Rectangle& place, double radius, Tint tint)
{
    // Its outline, and one half a point farther out where the colour has faded: that makes the edge smooth.
    constexpr double softness = 0.5;
    constexpr int stepsOfCorner = 8;

    // The width and height must not be negative, as clamp() needs its limits in order.
    radius = std::clamp(radius, 0.0, std::min(place.width, place.height) / 2);
    std::vector<Corner> inner, outer;
    for (int step = 0; step < 4 * (stepsOfCorner + 1); ++step) {
        const int corner = step / (stepsOfCorner + 1); // Clockwise from the bottom right.
        const Point center{corner == 0 || corner == 3 ? place.right() - radius : place.x + radius,
            corner < 2 ? place.bottom() - radius : place.y + radius};
        // Nine directions for each corner, both ends included: step 13 is corner 1, halfway, so
        // 135 degrees.
        const Turn turn((corner + step % (stepsOfCorner + 1) / double(stepsOfCorner)) * std::numbers::pi / 2);
        const auto at = [&](double distance) {
            return Corner{static_cast<float>(center.x + turn.cosine * distance),
                static_cast<float>(center.y + turn.sine * distance), 0, 0};
        };
        inner.push_back(at(std::max(0.0, radius - softness)));
        outer.push_back(at(radius + softness));
    }
    const Corner middle{static_cast<float>(place.center().x), static_cast<float>(place.center().y), 0, 0};
    const Tint faded{tint.color, 0};
    for (std::size_t i = 0; i < inner.size(); ++i) {
        const std::size_t next = (i + 1) % inner.size();
        addQuad({middle, inner[i], inner[next], inner[next]}, tint);
        // This faded ring counts for hitTest() too, which does not look at tints.
        addQuad({inner[i], outer[i], inner[next], outer[next]}, {tint, faded, tint, faded});
    }
}

void Mesh::clear()
{
    _corners.clear();
    _tints.clear();
    setRequiresRedraw();
}

void Mesh::setTexture(Ref<Texture> texture)
{
    _texture = std::move(texture);
    setRequiresRedraw();
}

Rectangle Mesh::getBounds(const Space& space) const
{
    const Matrix matrix = getTransformationMatrix(space);
    const auto place = [&](const Corner& corner) {
        const Point point = matrix.transform(Point{corner.x, corner.y});
        return Rectangle{point.x, point.y, 0, 0};
    };
    // Starts from a real corner, as an empty rectangle at 0, 0 could draw the origin in.
    Rectangle all = place(_corners.empty() ? Corner() : _corners.front());
    for (const Corner& corner : _corners)
        all = all.united(place(corner));
    return all;
}

Ref<DisplayObject> Mesh::hitTest(Point local)
{
    // Each quad is tested as two triangles that share the edge from top right to bottom left.
    if (takesTouchesAt(local))
        for (std::size_t i = 0; i + 4 <= _corners.size(); i += 4)
            if (isInTriangle(local, _corners[i], _corners[i + 1], _corners[i + 2])
                || isInTriangle(local, _corners[i + 1], _corners[i + 3], _corners[i + 2]))
                return this;
    return nullptr;
}

void Mesh::render(Painter& painter)
{
    painter.drawQuads(_texture.get(), _corners, _tints, _smoothing);
}

} // namespace stage
