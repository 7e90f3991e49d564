#pragma once

#include "stage/Geometry.h"

#include "base/Object.h"

#include <vector>

namespace corvex {

class IsometricTile;

/// A rectangle of cells that belongs to the map, with the tiles on it. The grid fills the lists.
class BoundedSection : public base::Object {
public:
    explicit BoundedSection(const stage::Rectangle& bounds) : _bounds(bounds) {}

    const stage::Rectangle& bounds() const { return _bounds; }

    // Tiles that have moved or gone since may still be listed.
    std::vector<base::WeakRef<IsometricTile>> tiles;     ///< Wholly inside.
    std::vector<base::WeakRef<IsometricTile>> edgeTiles; ///< Partly.

private:
    stage::Rectangle _bounds;
};

} // namespace corvex
