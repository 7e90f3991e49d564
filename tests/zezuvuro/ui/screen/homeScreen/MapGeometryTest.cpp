#include "zezuvuro/ui/screen/homeScreen/isometric/GridOutline.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/MapPlaces.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

TEST(GridOutline, leavesOutTheEdgesThatRectanglesShare)
{
    struct Case {
        const char* name;
        std::vector<Rectangle> rectangles;
        std::size_t edges;
        double length;
    };
    for (const Case& each :
        std::vector<Case>{{"one", {{0, 0, 3, 2}}, 4, 10}, {"a whole side", {{0, 0, 3, 2}, {3, 0, 1, 2}}, 6, 12},
            {"the middle of a side", {{0, 0, 2, 5}, {2, 2, 2, 1}}, 8, 18},
            {"a corner", {{0, 0, 1, 1}, {1, 1, 1, 1}}, 8, 8}, {"listed twice", {{0, 0, 1, 1}, {0, 0, 1, 1}}, 8, 8}}) {
        const std::vector<GridOutline::Edge> edges = GridOutline::edgesOf(each.rectangles);
        double length = 0;
        for (const GridOutline::Edge& edge : edges)
            length += edge.from.distanceTo(edge.to);
        EXPECT_EQ(edges.size(), each.edges) << each.name;
        EXPECT_EQ(length, each.length) << each.name;
    }
}

TEST(FreePlace, isTheNearestInTheSectionThenAnyOfTheFirstThenTheCorner)
{
    const Rectangle sections[] = {{0, 0, 10, 10}, {20, 0, 6, 6}};
    struct Case {
        const char* name;
        Point wanted;
        std::vector<Point> free;
        Point found;
    };
    for (const Case& each : std::vector<Case>{{"where it wants", {22, 2}, {{21, 2}, {22, 2}}, {22, 2}},
             {"the inner ring", {22, 2}, {{20, 0}, {23, 3}}, {23, 3}},
             {"rows before columns", {22, 2}, {{22, 1}, {23, 3}}, {23, 3}},
             {"outside all land", {-3, 4}, {{21, 2}, {2, 4}}, {2, 4}},
             {"its section is full", {22, 2}, {{1, 7}, {8, 3}}, {8, 3}}, {"all is full", {22, 2}, {}, {20, 0}}}) {
        const auto isFree = [&](Point cell) { return std::ranges::count(each.free, cell) > 0; };
        EXPECT_EQ(findFreePlace({each.wanted.x, each.wanted.y, 1, 1}, sections, isFree), each.found) << each.name;
    }
}
