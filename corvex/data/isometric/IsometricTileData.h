#pragma once

#include "base/Convert.h"
#include "corvex/data/StaticData.h"

namespace corvex {

/// One kind of thing that can stand on an isometric map. Read as it stands in the record; a game whose definitions know
/// more overrides the getters.
class IsometricTileData : public StaticData {
public:
    using StaticData::StaticData;

    /// Name of the layout that builds its tile. Without one it is not shown.
    virtual std::string layout() const { return toText(data()["layout"]); }
    /// How many cells it covers along the rows and along the columns.
    virtual int rowWidth() const { return toInt(data()["rowWidth"]); }
    virtual int columnWidth() const { return toInt(data()["columnWidth"]); }
    /// Whether it may stand neither on others nor beyond the map's bounds.
    virtual bool testIntersection() const { return truthy(data()["testIntersection"]); }
    // What the player may do with it.
    virtual bool movable() const { return truthy(data()["movable"]); }
    virtual bool flippable() const { return truthy(data()["flippable"]); }
};

/// Knows what the placements of a map stand for.
class IIsometricDataRetriever : public Object {
public:
    /// None when there is no such kind.
    virtual Ref<IsometricTileData> getStaticDataForTile(std::string_view staticDataKey) const = 0;
};

} // namespace corvex
