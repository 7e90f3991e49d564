#include "zezuvuro/ui/screen/homeScreen/isometric/obstacle/ObstacleTile.h"

#include "zezuvuro/data/serialization/isometric/ObstacleTileInfo.h"

namespace zezuvuro {

void ObstacleTile::setup(
    const Ref<IsometricTileInfo>& tileInfo, const Ref<IsometricTileData>& tileData, double tileWidth, double tileHeight)
{
    ZeIsometricTile::setup(tileInfo, tileData, tileWidth, tileHeight);
    tileInfo->listen(ObstacleTileInfo::STATE_CHANGED, method<&ObstacleTile::showState>(this));
    showState();
}

void ObstacleTile::showState()
{
    const auto obstacle = as<ObstacleTileInfo>(_tileInfo); // On locked land it has a plain record.
    requireLayoutItem<SpriteBase>("picture")->setVisible(
        !obstacle || obstacle->state() != ObstacleTileInfo::STATE_DESTROYED);
}

} // namespace zezuvuro
