#pragma once

#include "corvex/data/isometric/IsometricGridInfo.h"
#include "corvex/ui/isometric/IsometricTile.h"

#include <functional>

namespace corvex {

/// An isometric map: its children are the tiles, those in front of others above them. Cells and their axes are
/// explained in IsometricUtils.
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
    /// The tile of a placement, set up but not added. None when there is no such kind of thing, or it has no layout.
    virtual Ref<IsometricTile> buildTile(const Ref<IsometricTileInfo>& tileInfo);
    /// Adds a placement to the list, and its tile, if there is one.
    Ref<IsometricTile> addTile(const Ref<IsometricTileInfo>& tileInfo);
    /// In place of a tile, which is disposed. The list stays as it is: both show the same placement.
    void swapTiles(const Ref<IsometricTile>& existingTile, const Ref<IsometricTile>& newTile);
    /// Puts what stands farther down the screen in front. Where that is not enough for a long item, the cells
    /// decide. Children that are no tiles keep their places. To be called after a tile has moved.
    virtual void depthSortTiles();
    /// Disposes all children, a few at a time.
    void batchRemoveChildren();

    // The first tile from behind, or none.

    /// By placement: one that covers the cell, or with `precise` one whose first cell it is.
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
    /// Whether the map is in a state in which tiles in each other's way matter.
    virtual bool testIntersection() const { return false; }
    virtual void onAddTilesComplete();

    /// Throws when rectangles of the bounds overlap, unless tiles may do so as well.
    virtual void validateBounds() const;
    /// Finds out which tiles stand in which rectangle. To be called after the bounds or the tiles have changed.
    virtual void buildBoundedSections();
    /// Tests all tiles that ask for it, or those that have moved, and passes each its result.
    virtual void checkTilesForIntersection();
    virtual void checkTilesForIntersection(const std::vector<Ref<IsometricTile>>& testTiles);
    /// Whether the tile is in the way of another one or out of bounds. Adds all that are to the intersecting tiles.
    virtual bool checkTileForIntersection(const Ref<IsometricTile>& tile);
    virtual bool isTileInBounds(const IsometricTile& tile) const;

    void onDispose() override;

    double _tileWidth = 0;
    double _tileHeight = 0;
    bool _allowTileOverlap = false;
    Ref<IsometricGridInfo> _tiles; ///< The placements, shared with who gave them.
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
