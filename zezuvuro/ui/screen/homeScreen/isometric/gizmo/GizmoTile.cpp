#include "zezuvuro/ui/screen/homeScreen/isometric/gizmo/GizmoTile.h"

#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

void GizmoTile::init()
{
    _button = requireLayoutItem<ButtonBase>("button");
    ZeIsometricTile::init();
}

void GizmoTile::setup(
    const Ref<IsometricTileInfo>& tileInfo, const Ref<IsometricTileData>& tileData, double tileWidth, double tileHeight)
{
    ZeIsometricTile::setup(tileInfo, tileData, tileWidth, tileHeight);
    const auto figure = _button->requireLayoutItem<PuppetView>("figure");
    figure->show(key());
    figure->load("gizmos", PuppetView::Parts::asNeeded);
}

void GizmoTile::onButtonTouch()
{
    notBuiltYet("GizmoTile");
}

} // namespace zezuvuro
