#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/ZeIsometricTile.h"

namespace zezuvuro {

/// A rock, tree or bush that the player can clear away. Its item "picture" is seen until then.
class ObstacleTile : public ZeIsometricTile {
public:
    void setup(const Ref<IsometricTileInfo>& tileInfo, const Ref<IsometricTileData>& tileData, double tileWidth,
        double tileHeight) override;

private:
    void showState();
};

} // namespace zezuvuro
