#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/ZeIsometricTile.h"

namespace zezuvuro {

/// A gizmo on the map. It plays the animation named after its key, and can be moved and flipped.
///
/// All share the layout "gizmoBase". Items: "button" with the PuppetView "figure".
class GizmoTile : public ZeIsometricTile {
public:
    void init() override;
    void setup(const Ref<IsometricTileInfo>& tileInfo, const Ref<IsometricTileData>& tileData, double tileWidth,
        double tileHeight) override;

protected:
    void onButtonTouch() override;
};

} // namespace zezuvuro
