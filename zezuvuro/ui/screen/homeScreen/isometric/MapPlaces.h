#pragma once

#include "stage/Geometry.h"
#include "zezuvuro/data/static/LandSegmentData.h"

#include <functional>
#include <span>

// Where things can stand on the home map. Rectangles and points are in cells: x is the row, y the column.

namespace zezuvuro {

std::vector<stage::Rectangle> rectanglesOf(const std::vector<LandSegmentData::Area>& areas);

/// True if one of the cells lies on the "roads" or the "water" of the map's scenery.
bool touchesRoadOrWater(const stage::Rectangle& cells);

/// The first cell of a place for a new item, which would like to stand on `wanted`.
///
/// It tries growing rings around that cell within the section of land that contains it (or else the first section), and
/// then the first section row by row. If nothing fits, it returns the corner of the section.
stage::Point findFreePlace(const stage::Rectangle& wanted, std::span<const stage::Rectangle> sections,
    const std::function<bool(stage::Point cell)>& fits);

} // namespace zezuvuro
