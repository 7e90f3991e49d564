#pragma once

#include "stage/Geometry.h"
#include "zezuvuro/data/static/LandSegmentData.h"

#include <functional>
#include <span>

// Where things can stand on the home map. Rectangles and points are in cells: x is the row, y the column.

namespace zezuvuro {

std::vector<stage::Rectangle> rectanglesOf(const std::vector<LandSegmentData::Area>& areas);

/// The "roads" and the "water" of the map's scenery.
class MapWays {
public:
    MapWays();

    /// From their edge, in cells. Negative on them.
    double distanceTo(stage::Point point) const;

private:
    struct Line {
        double width;
        std::vector<stage::Point> points;
    };
    std::vector<Line> _lines;
};

/// True if one of the cells lies on a road or on water.
bool touchesRoadOrWater(const stage::Rectangle& cells);

/// The first cell of a place for a new item, which would like to stand on `wanted`.
///
/// It tries growing rings around that cell within the section of land that contains it (or else the first section), and
/// then the first section column by column. If nothing fits, it returns the corner of the section.
stage::Point findFreePlace(const stage::Rectangle& wanted, std::span<const stage::Rectangle> sections,
    const std::function<bool(stage::Point cell)>& fits);

} // namespace zezuvuro
