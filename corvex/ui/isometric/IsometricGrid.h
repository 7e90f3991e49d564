#pragma once

#include "corvex/data/isometric/IsometricGridInfo.h"
#include "corvex/ui/isometric/IsometricTile.h"

#include <functional>

namespace corvex {

/// An isometric map. Its children are the tiles, sorted from back to front. Cells and their axes are explained in
/// IsometricUtils.
///
/// It builds a tile for each placement, a few at a time, and dispatches its progress. It also knows which tiles
/// stand in each other's way or beyond the bounds of the map.
///
/// Layout keys, all needed: "tileWidth" and "tileHeight" of one cell in points, and "allowTileOverlap", which switches
/// the tests off.
class IsometricGrid : public SpriteBase {
public:
    static constexpr int NUM_TILES_TO_ADD_PER_FRAME = 5;
    static constexpr int NUM_TILES_TO_REMOVE_PER_FRAME = 10;

    // Global events.
    static constexpr const char* ADD_TILES_PROGRESS = "ADD_TILES_PROGRESS"; ///< {"progress": 0 to 1}
    static constexpr const char* ADD_TILES_COMPLETE = "ADD_TILES_COMPLETE"; ///< Comes before the progress of 1.
    static constexpr const char* REMOVE_GRID_CHILDREN_COMPLETE = "REMOVE_GRID_CHILDREN_COMPLETE";

    double tileWidth() const { return _tileWidth; }
    double tileHeight() const { return _tileHeight; }

    /// Begins to build a map, in place of one that is being built. Placements that are added to the list meanwhile are
    /// built as well; those that have a tile already are not built again. `bounds` are rectangles in cells.
    void setup(const Ref<IsometricGridInfo>& placements, const Ref<IIsometricDataRetriever>& dataDelegate,
        std::vector<Rectangle> bounds = {});
    /// Makes the tile of a placement without adding it. Null if its definition is missing or has no layout.
    virtual Ref<IsometricTile> buildTile(const Ref<IsometricTileInfo>& tileInfo);
    /// Adds a placement to the list, and its tile, if there is one.
    Ref<IsometricTile> addTile(const Ref<IsometricTileInfo>& tileInfo);
    /// Replaces and disposes a tile. The list of placements does not change: both tiles show the same one.
    void swapTiles(const Ref<IsometricTile>& existingTile, const Ref<IsometricTile>& newTile);
    /// Puts what stands farther down the screen in front. Long items are compared by
    /// their cells. Children other than tiles keep their places. To be called after a tile has moved.
    virtual void depthSortTiles();
    /// Disposes all children, a few at a time.
    void batchRemoveChildren();

    // Each of these returns the rearmost matching tile, or null.

    /// The tile that covers the cell, or with `precise`, the tile whose origin it is.
    Ref<IsometricTile> getTile(int row, int column, bool precise = false) const;
    template <class T> Ref<T> getTileByType() const
    {
        return as<T>(getTileMatchingPredicate([](IsometricTile& tile) { return dynamic_cast<T*>(&tile) != nullptr; }));
    }
    Ref<IsometricTile> getTileWithInfo(const Ref<IsometricTileInfo>& tileInfo) const;
    Ref<IsometricTile> getTileMatchingPredicate(const std::function<bool(IsometricTile&)>& matches) const;

    void getRequiredProps(std::vector<std::string>& requiredProps) const override;
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void render(Painter& painter) override;

protected:
    /// Whether overlapping tiles matter now, as while the player moves buildings.
    virtual bool testIntersection() const { return false; }
    virtual void onAddTilesComplete();

    /// Throws when rectangles of the bounds overlap, unless tiles may do so as well.
    virtual void validateBounds() const;
    /// Sorts the tiles into the rectangles of the bounds. To be called after the bounds or the tiles have changed.
    virtual void buildBoundedSections();
    /// Tests all tiles that want to be tested, or the given ones, and passes each tile its result.
    virtual void checkTilesForIntersection();
    virtual void checkTilesForIntersection(const std::vector<Ref<IsometricTile>>& testTiles);
    /// Whether the tile overlaps another one or is out of bounds. Adds the overlapping tiles to _intersectingTiles.
    virtual bool checkTileForIntersection(const Ref<IsometricTile>& tile);
    virtual bool isTileInBounds(const IsometricTile& tile) const;

    void onDispose() override;

    double _tileWidth = 0;
    double _tileHeight = 0;
    bool _allowTileOverlap = false;
    Ref<IsometricGridInfo> _tiles; ///< The placements, shared with the caller of setup().
    std::vector<Rectangle> _bounds;
    std::vector<Ref<BoundedSection>> _sections; ///< One for each rectangle of the bounds.
    std::vector<Ref<IsometricTile>> _intersectingTiles;
    Ref<IIsometricDataRetriever> _staticDataDelegate;

private:
    struct Standing;

    void addTiles(std::size_t startIndex);
    void fileTile(const Ref<IsometricTile>& tile, const Ref<BoundedSection>& section);
    void reportIntersections();
    template <class Call> void forEachTile(Call&& call) const;

    int _buildNumber = 0;
    Ref<Mesh> _debugCells;
};

} // namespace corvex
