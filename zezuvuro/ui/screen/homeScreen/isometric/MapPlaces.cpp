#include "zezuvuro/ui/screen/homeScreen/isometric/MapPlaces.h"

#include "base/Convert.h"
#include "zezuvuro/data/static/MapSceneryData.h"

#include <algorithm>

namespace zezuvuro {

using stage::Point;
using stage::Rectangle;

namespace {

/// A cell counts as covered if its middle is this near the edge of a road or water.
constexpr double verge = 0.25;

double distanceToSegment(Point point, Point from, Point to)
{
    const Point way = to - from;
    const double squaredLength = way.x * way.x + way.y * way.y;
    const double along = (point.x - from.x) * way.x + (point.y - from.y) * way.y;
    return point.distanceTo(from + way * (squaredLength > 0 ? std::clamp(along / squaredLength, 0.0, 1.0) : 0));
}

/// The cells at this distance: the two rows first, then what is left of the two columns.
std::vector<Point> ringAround(Point centre, int distance)
{
    if (distance == 0)
        return {centre};
    std::vector<Point> ring;
    for (const int row : {-distance, distance})
        for (int column = -distance; column <= distance; ++column)
            ring.push_back({centre.x + row, centre.y + column});
    for (const int column : {-distance, distance})
        for (int row = 1 - distance; row < distance; ++row)
            ring.push_back({centre.x + row, centre.y + column});
    return ring;
}

} // namespace

std::vector<Rectangle> rectanglesOf(const std::vector<LandSegmentData::Area>& areas)
{
    std::vector<Rectangle> rectangles;
    for (const LandSegmentData::Area& area : areas)
        rectangles.push_back({double(area.row), double(area.column), double(area.rows), double(area.columns)});
    return rectangles;
}

/// Each line is {"width", "points": [[row, column], …]}.
MapWays::MapWays()
{
    for (const char* list : {"roads", "water"}) {
        for (const Value& line : MapSceneryData::get(list).items()) {
            _lines.push_back({toNumber(line["width"]), {}});
            for (const Value& point : line["points"].items())
                _lines.back().points.push_back({toNumber(point[0]), toNumber(point[1])});
        }
    }
}

double MapWays::distanceTo(Point point) const
{
    double distance = std::numeric_limits<double>::infinity();
    for (const Line& line : _lines)
        for (std::size_t i = 1; i < line.points.size(); ++i)
            distance =
                std::min(distance, distanceToSegment(point, line.points[i - 1], line.points[i]) - line.width / 2);
    return distance;
}

bool touchesRoadOrWater(const Rectangle& cells)
{
    const MapWays ways;
    for (int row = 0; row < cells.width; ++row)
        for (int column = 0; column < cells.height; ++column)
            if (ways.distanceTo({cells.x + row + 0.5, cells.y + column + 0.5}) < verge)
                return true;
    return false;
}

Point findFreePlace(
    const Rectangle& wanted, std::span<const Rectangle> sections, const std::function<bool(Point)>& fits)
{
    const Point centre{wanted.x, wanted.y};
    if (sections.empty())
        return centre;
    const auto around = std::ranges::find_if(
        sections, [&](const Rectangle& section) { return section.contains(Rectangle{centre.x, centre.y, 1, 1}); });
    const Rectangle& first = sections.front();
    const Rectangle& section = around == sections.end() ? first : *around;

    const double reach = std::max({std::abs(section.x - centre.x), std::abs(section.right() - centre.x),
        std::abs(section.y - centre.y), std::abs(section.bottom() - centre.y)});
    for (int distance = 0; distance < reach; ++distance)
        for (const Point cell : ringAround(centre, distance))
            if (cell.x >= section.x && cell.x <= section.right() && cell.y >= section.y && cell.y <= section.bottom()
                && fits(cell))
                return cell;

    for (double column = first.y; column < first.bottom() - wanted.height; ++column)
        for (double row = first.x; row < first.right() - wanted.width; ++row)
            if (fits({row, column}))
                return {row, column};
    return {section.x, section.y};
}

} // namespace zezuvuro
