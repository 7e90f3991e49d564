#include "stage/Geometry.h"

#include <algorithm>

namespace stage {

double Point::length() const
{
    return std::hypot(x, y);
}

Point Point::normalized(double length) const
{
    const double current = this->length();
    return current > 0 ? *this * (length / current) : *this;
}

Rectangle Rectangle::intersection(const Rectangle& other) const
{
    const double left = std::max(x, other.x);
    const double top = std::max(y, other.y);
    const Rectangle common{
        left, top, std::min(right(), other.right()) - left, std::min(bottom(), other.bottom()) - top};
    return common.isEmpty() ? Rectangle() : common;
}

Rectangle Rectangle::united(const Rectangle& other) const
{
    const double left = std::min(x, other.x);
    const double top = std::min(y, other.y);
    return {left, top, std::max(right(), other.right()) - left, std::max(bottom(), other.bottom()) - top};
}

void Matrix::translate(double x, double y)
{
    tx += x;
    ty += y;
}

void Matrix::scale(double x, double y)
{
    append({x, 0, 0, y, 0, 0});
}

void Matrix::rotate(double radians)
{
    const Turn turn(radians);
    append({turn.cosine, turn.sine, -turn.sine, turn.cosine, 0, 0});
}

Rectangle Matrix::transform(const Rectangle& rectangle) const
{
    const Point corner = transform(Point{rectangle.x, rectangle.y});
    const Point across{a * rectangle.width, b * rectangle.width};
    const Point down{c * rectangle.height, d * rectangle.height};
    return {corner.x + std::min(across.x, 0.0) + std::min(down.x, 0.0),
        corner.y + std::min(across.y, 0.0) + std::min(down.y, 0.0), std::abs(across.x) + std::abs(down.x),
        std::abs(across.y) + std::abs(down.y)};
}

bool Matrix::isUpright() const
{
    constexpr double nothing = 1e-9; // Of a quarter turn, something remains.
    const double straight = std::abs(a) + std::abs(d);
    const double across = std::abs(b) + std::abs(c);
    return std::min(straight, across) <= nothing * std::max(straight, across);
}

std::optional<Matrix> Matrix::inverse() const
{
    const double determinant = a * d - b * c;
    if (determinant == 0 || !std::isfinite(determinant))
        return {};
    return Matrix{d / determinant, -b / determinant, -c / determinant, a / determinant, (c * ty - d * tx) / determinant,
        (b * tx - a * ty) / determinant};
}

} // namespace stage
