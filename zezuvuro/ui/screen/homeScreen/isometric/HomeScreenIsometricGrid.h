#pragma once

#include "corvex/ui/isometric/IsometricGrid.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/ZeIsometricTile.h"

#include <deque>

namespace base {
class Hold;
}

namespace zezuvuro {

class HomeScreenIsometricGridInfo;
class SlackerTileInfo;
class SpeechBubble;
struct LandSegmentData;

/// The farm's map. Its tiles come from three sources, in this order:
///
/// 1. the scenery, which is the same on every farm;
/// 2. land tiles: what the definitions of the land put there. The farm's records say where each is now;
/// 3. owned tiles: one for each record that no land tile took.
///
/// The first two are built once and kept for the next farm. The shared scheduler builds the last two, one tile a step,
/// so that the game goes on meanwhile. "ADD_TILES_COMPLETE" is dispatched when all are there. A record whose tile
/// cannot be built is logged, left out, and stays saved.
///
/// Layout key "depthSortOverrides": a list of {"over", "under"}, two tile classes whose first tiles are drawn in that
/// order whatever their places.
class HomeScreenIsometricGrid : public IsometricGrid {
public:
    using Tiles = std::vector<Ref<ZeIsometricTile>>;

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    /// Its neighbours in the viewport: one under all tiles, one above them. Needed before the first build.
    void setLayers(const Ref<SpriteBase>& groundLayer, const Ref<SpriteBase>& effectLayer);
    const Ref<SpriteBase>& effectLayer() const { return _effectLayer; }
    /// The one bubble that all tiles share, above the effect layer.
    Ref<SpeechBubble> speechBubble();
    void hideSpeechBubble();

    // Building

    /// Shows the farm that is on screen now, if there is one. A build that is still running ends silently.
    void build();
    /// False from a change of the farm until the next build().
    bool showsCurrentFarm() const;
    bool isComplete() const { return _isComplete; }
    /// Null for what cannot be shown; when the content is at fault, the log says so.
    Ref<IsometricTile> buildTile(const Ref<IsometricTileInfo>& tileInfo) override;
    /// True for land tiles, which must not be disposed when they leave the map.
    bool isCached(const IsometricTile& tile) const;
    /// Takes the tile of this very record off the map, if there is one. The farm's saved list is not changed.
    void removeTile(const Ref<IsometricTileInfo>& tileInfo);
    /// Binds the segment's tiles to their new records and completes the map again.
    void onLandUnlocked(const LandSegmentData& segment);
    /// Puts every tile where its record says.
    void refreshTiles();

    // Finding tiles. Scenery has no key here.

    /// A copy, from back to front.
    Tiles tiles() const;
    Ref<ZeIsometricTile> getTileByKey(std::string_view key) const;
    Ref<IsometricTileInfo> getTileInfoByKey(std::string_view key) const;
    Ref<SlackerTileInfo> getSlackerTileInfoById(int workerId) const;
    /// True if any tile covers one of these cells.
    bool checkTileOnGrid(int row, int column, int rowWidth, int columnWidth) const;

    // Places. A tile fits on unlocked land, off roads and water, where no other tile stands.

    const std::vector<Rectangle>& unlockedBounds() const { return _bounds; }
    /// True if all of them fit where they are now. Every tile on the map shows the outcome with its footprint.
    bool checkPlaces(const Tiles& moved);
    /// Moves a tile and its record to the nearest place where it fits, or onto a taken one if there is none.
    void moveToFreePlace(const Ref<ZeIsometricTile>& tile, Point nearCell);

    // Drawing

    /// In move mode the lifted tiles come last, and the tile in hand last of all.
    void depthSortTiles() override;
    /// Shows or hides the obstacles and the farm's sign.
    void toggleIntrusiveTileVisibility(bool isVisible);
    /// Draws no other tile for as long as the hold lasts.
    [[nodiscard]] Ref<Hold> showOnly(const Ref<ZeIsometricTile>& tile);
    /// Tiles far outside the stage are not drawn and their figures rest. Off for pictures of the whole map.
    void setTileCulling(bool isEnabled) { _cullsTiles = isEnabled; }

    using IsometricGrid::addChildAt;
    Ref<DisplayObject> addChildAt(const Ref<DisplayObject>& child, int index) override;
    Ref<DisplayObject> removeChildAt(int index, Then then = Then::keep) override;
    void onUpdateAfterChildren(double millis) override;
    void render(Painter& painter) override;

protected:
    void onAddTilesComplete() override;
    bool isTileInBounds(const IsometricTile& tile) const override;
    void onDispose() override;

private:
    using Records = std::deque<Ref<IsometricTileInfo>>;
    struct LandTile {
        Ref<ZeIsometricTile> tile;
        Ref<IsometricTileInfo> defaultRecord;
    };

    // HomeScreenIsometricGridBuild.cpp
    void removeTiles();
    void buildScenery();
    void schedule(bool (HomeScreenIsometricGrid::*step)(), void (HomeScreenIsometricGrid::*then)());
    bool buildNextLandTile();
    void placeLandTiles();
    bool buildNextOwnedTile();
    static void reportProgress(double before, std::size_t waiting, std::size_t all);
    void onTilesBuilt();
    void readBounds();
    void buildLandSigns();
    Ref<HomeScreenIsometricGridInfo> map() const;
    void setUp(ZeIsometricTile& tile, const Ref<IsometricTileInfo>& record) const;
    bool tryAdd(const Ref<ZeIsometricTile>& tile);

    void onPlayerInfoUpdated(Event& event);
    void applyDepthSortOverrides();

    Value _depthSortOverrides;
    Ref<SpriteBase> _groundLayer;
    Ref<SpriteBase> _effectLayer;
    Ref<SpeechBubble> _homeScreenSpeechBubble;
    WeakRef<ZeIsometricTile> _onlyShown;

    int _buildNumber = 0;
    bool _isComplete = false;
    Ref<PlayerInfo> _farm;
    Tiles _staticTiles;
    std::vector<LandTile> _variableTiles;
    Tiles _unlockLandSignTiles;
    Records _waitingLandTiles;
    Records _waitingOwnedTiles;

    Tiles _tilesOnMap; // The children, in no order.
    bool _cullsTiles = true;
    double _millisSinceSort = 0;
};

} // namespace zezuvuro
