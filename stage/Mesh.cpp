#include "stage/Mesh.h"

#include <algorithm>

namespace stage {

namespace {

bool isInTriangle(Point point, const Corner& a, const Corner& b, const Corner& c)
{
    const auto side = [&](const Corner& from, const Corner& to) {
        return (to.x - from.x) * (point.y - from.y) - (to.y - from.y) * (point.x - from.x);
    };
    const double sides[] = {side(a, b), side(b, c), side(c, a)};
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
    _corners.insert(_corners.end(), std::begin(corners), std::end(corners));
    _tints.insert(_tints.end(), 4, tint);
    setRequiresRedraw();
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
    Rectangle all = place(_corners.empty() ? Corner() : _corners.front());
    for (const Corner& corner : _corners)
        all = all.united(place(corner));
    return all;
}

Ref<DisplayObject> Mesh::hitTest(Point local)
{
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
