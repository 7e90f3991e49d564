#include "corvex/utils/GeometryUtils.h"

#include <cmath>
#include <gtest/gtest.h>

using namespace corvex;

TEST(GeometryUtils, findsTheClosestPointOnEveryLine)
{
    auto closest = GeometryUtils::getClosestPointOnLine;
    EXPECT_EQ(closest({0, 0}, {0, 2}, {2, 0}), (Point{1, 1}));
    EXPECT_EQ(closest({5, 7}, {1, 0}, {1, 3}), (Point{1, 7}));
    EXPECT_EQ(closest({5, 7}, {1, 2}, {3, 2}), (Point{5, 2}));
    EXPECT_EQ(closest({5, 7}, {1, 2}, {1, 2}), (Point{1, 2}));
}

TEST(GeometryUtils, measuresPointsAndCrossesLines)
{
    const Point points[] = {{3, 5}, {-1, 2}, {4, -2}};
    EXPECT_EQ(GeometryUtils::getRectangle(points), (Rectangle{-1, -2, 5, 7}));
    EXPECT_EQ(GeometryUtils::getRectangle({}), Rectangle());
    EXPECT_EQ(GeometryUtils::intersect({0, 0}, {2, 2}, {0, 4}, {4, 0}), (Point{2, 2}));
    EXPECT_FALSE(std::isfinite(GeometryUtils::intersect({0, 0}, {1, 1}, {0, 1}, {1, 2}).x));
}

TEST(Triangulate, cutsPolygonsOfEitherDirection)
{
    using Corners = std::vector<std::size_t>;
    struct Case {
        std::vector<Point> contour;
        Corners corners;
    };
    for (const auto& [contour, corners] : std::vector<Case>{
             {{{0, 0}, {1, 0}, {1, 1}, {0, 1}}, {3, 0, 1, 1, 2, 3}},
             {{{0, 1}, {1, 1}, {1, 0}, {0, 0}}, {0, 3, 2, 2, 1, 0}},
             {{{0, 0}, {1, 0}}, {}},
             {{{0, 0}, {1, 1}, {2, 2}}, {}},
             {{{0, 0}, {2, 2}, {2, 0}, {0, 2}}, {}},
             {{{0, 0}, {NAN, 0}, {1, 1}}, {}},
         })
        EXPECT_EQ(Triangulate::process(contour), corners);
}

TEST(Triangulate, coversAHollowShapeExactly)
{
    const std::vector<Point> star{{0, 0}, {10, 3}, {20, 0}, {17, 10}, {20, 20}, {10, 17}, {0, 20}, {3, 10}};
    const std::vector<std::size_t> corners = Triangulate::process(star);
    ASSERT_EQ(corners.size(), 3 * (star.size() - 2));
    double area = 0;
    for (std::size_t i = 0; i < corners.size(); i += 3) {
        const Point a = star[corners[i]], b = star[corners[i + 1]] - a, c = star[corners[i + 2]] - a;
        area += (b.x * c.y - b.y * c.x) / 2;
    }
    EXPECT_DOUBLE_EQ(area, 400 - 4 * 30);
}
