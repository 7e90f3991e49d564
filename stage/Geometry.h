#pragma once

#include <cmath>
#include <numbers>
#include <optional>

namespace stage {

/// Colours are 0xRRGGBB; where alpha belongs to them, 0xAARRGGBB.
using Color = unsigned;
constexpr Color white = 0xFFFFFF;

struct Point {
    double x = 0;
    double y = 0;

    double length() const;
    double distanceTo(Point other) const { return (*this - other).length(); }
    /// The same direction with the given length; a point without a direction stays as it is.
    Point normalized(double length = 1) const;

    bool operator==(const Point&) const = default;
    friend Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
    friend Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
    friend Point operator*(Point a, double factor) { return {a.x * factor, a.y * factor}; }
};

struct Rectangle {
    double x = 0;
    double y = 0;
    double width = 0;
    double height = 0;

    double right() const { return x + width; }
    double bottom() const { return y + height; }
    Point center() const { return {x + width / 2, y + height / 2}; }
    bool isEmpty() const { return !(width > 0 && height > 0); }

    /// The left and top edges belong to it, the right and bottom ones do not.
    bool contains(Point point) const { return point.x >= x && point.x < right() && point.y >= y && point.y < bottom(); }
    bool contains(const Rectangle& other) const
    {
        return other.x >= x && other.y >= y && other.right() <= right() && other.bottom() <= bottom();
    }
    /// Whether they share an area, not just an edge.
    bool intersects(const Rectangle& other) const { return !intersection(other).isEmpty(); }
    /// What both cover; 0, 0, 0, 0 when they share no area.
    Rectangle intersection(const Rectangle& other) const;
    /// The smallest one around both. One without an area counts with its place.
    Rectangle united(const Rectangle& other) const;

    bool operator==(const Rectangle&) const = default;
};

/// The sine and cosine of an angle, as exact as the library's to 11 digits, but in a third of the time: whatever turns
/// needs them in every frame.
struct Turn {
    explicit Turn(double radians)
    {
        constexpr double quarter = std::numbers::pi / 2;
        constexpr double toWhole = 0x1.8p52; // Adding and subtracting it rounds to a whole number.
        if (!(std::abs(radians) < 1e5)) {
            sine = std::sin(radians);
            cosine = std::cos(radians);
            return;
        }
        // The sum of some quarter turns, and of a rest small enough for a few terms of the series.
        const double quarters = (radians * (1 / quarter) + toWhole) - toWhole;
        const double r = radians - quarters * quarter;
        const double q = r * r;
        const double s =
            r * (1 + q * (-1.0 / 6 + q * (1.0 / 120 + q * (-1.0 / 5040 + q * (1.0 / 362880 - q * (1.0 / 39916800))))));
        const double c = 1
            + q
                * (-1.0 / 2
                    + q
                        * (1.0 / 24
                            + q * (-1.0 / 720 + q * (1.0 / 40320 - q * (1.0 / 3628800 - q * (1.0 / 479001600))))));
        constexpr double quarterSines[] = {0, 1, 0, -1, 0};
        const double quarterSine = quarterSines[static_cast<int>(quarters) & 3];
        const double quarterCosine = quarterSines[(static_cast<int>(quarters) & 3) + 1];
        sine = s * quarterCosine + c * quarterSine;
        cosine = c * quarterCosine - s * quarterSine;
    }
    double sine;
    double cosine;
};

/// x' = a x + c y + tx, y' = b x + d y + ty
struct Matrix {
    double a = 1;
    double b = 0;
    double c = 0;
    double d = 1;
    double tx = 0;
    double ty = 0;

    // Each of these happens after what the matrix did before.
    void translate(double x, double y);
    void scale(double x, double y);
    void rotate(double radians);
    void append(const Matrix& next) { *this = *this * next; }

    /// First one, then the other.
    friend Matrix operator*(const Matrix& first, const Matrix& then)
    {
        return {then.a * first.a + then.c * first.b, then.b * first.a + then.d * first.b,
            then.a * first.c + then.c * first.d, then.b * first.c + then.d * first.d,
            then.a * first.tx + then.c * first.ty + then.tx, then.b * first.tx + then.d * first.ty + then.ty};
    }

    Point transform(Point point) const { return {a * point.x + c * point.y + tx, b * point.x + d * point.y + ty}; }
    /// The upright rectangle around the transformed one.
    Rectangle transform(const Rectangle& rectangle) const;
    /// Nothing when the matrix flattens everything to a line or a point.
    std::optional<Matrix> inverse() const;
    /// Whether rectangles stay upright.
    bool isUpright() const;

    bool operator==(const Matrix&) const = default;
};

} // namespace stage
