#pragma once

#include "corvex/ui/isometric/IsometricGrid.h"

#include <deque>

namespace zezuvuro {

using namespace corvex;

/// The farm's map. The shared scheduler builds one tile at a time, so that the game goes on meanwhile.
/// "ADD_TILES_COMPLETE" tells that all are there.
class HomeScreenIsometricGrid : public IsometricGrid {
public:
    /// Shows the farm that is on screen now, with the scenery that all farms share.
    void build();

    void onUpdateAfterChildren(double millis) override;

protected:
    void onDispose() override;

private:
    bool buildNextTile();
    void onTilesBuilt();

    std::deque<Ref<IsometricTileInfo>> _waiting;
    int _build = 0;
};

} // namespace zezuvuro
