#pragma once

#include "corvex/ui/isometric/IsometricGrid.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/ZeIsometricTile.h"

#include <deque>

namespace zezuvuro {

class HomeScreenIsometricGridInfo;
class PlayerInfo;

/// The farm's map. Its tiles come from three sources, in this order:
///
/// 1. the scenery, which is the same on every farm;
/// 2. land tiles: what the definitions of the land put there. The farm's records tell where each is now;
/// 3. owned tiles: one for each record that no land tile took.
///
/// The first two are built once and kept for the next farm. The shared scheduler builds the last two, one tile a step,
/// so that the game goes on meanwhile. "ADD_TILES_COMPLETE" tells that all are there.
class HomeScreenIsometricGrid : public IsometricGrid {
public:
    /// Shows the farm that is on screen now, if there is one. A build that is still running ends without a word.
    void build();
    /// None for what cannot be shown; when the content is at fault, the log says so.
    Ref<IsometricTile> buildTile(const Ref<IsometricTileInfo>& tileInfo) override;

    void onUpdateAfterChildren(double millis) override;

protected:
    void onAddTilesComplete() override;
    void onDispose() override;

private:
    using Records = std::deque<Ref<IsometricTileInfo>>;
    struct LandTile {
        Ref<IsometricTile> tile;
        Ref<IsometricTileInfo> defaultRecord;
    };

    void removeTiles();
    void buildScenery();
    void schedule(bool (HomeScreenIsometricGrid::*step)(), void (HomeScreenIsometricGrid::*then)());
    bool buildNextLandTile();
    void placeLandTiles();
    bool buildNextOwnedTile();
    void onTilesBuilt();
    void updateLockedTiles();

    Ref<HomeScreenIsometricGridInfo> map() const;
    Ref<IsometricTileData> dataOf(const Ref<IsometricTileInfo>& record) const;
    void setUp(IsometricTile& tile, const Ref<IsometricTileInfo>& record) const;

    int _build = 0; // Counts them.
    Ref<PlayerInfo> _farm;
    std::vector<Ref<IsometricTile>> _staticTiles;
    std::vector<LandTile> _variableTiles;
    Records _waitingLandTiles;
    Records _waitingOwnedTiles;
};

} // namespace zezuvuro
