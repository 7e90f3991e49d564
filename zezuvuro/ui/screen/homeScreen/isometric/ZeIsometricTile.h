#pragma once

#include "corvex/ui/isometric/IsometricTile.h"

namespace stage {
class Tween;
}

namespace zezuvuro {

using namespace corvex;

/// Whatever stands on the farm's map. It hops when it is tapped.
///
/// Layout key "figures": for a layout that many map items share, the name of the layout that shows each, by its key.
class ZeIsometricTile : public IsometricTile {
public:
    /// Is not culled: that lags a tick behind the finger, and the view's mask leaves out the same.
    ZeIsometricTile() { _doCull = false; }

    void setupFromLayout(const Value& itemDescriptor) override;
    void setup(const Ref<IsometricTileInfo>& tileInfo, const Ref<IsometricTileData>& tileData, double tileWidth,
        double tileHeight) override;

    /// It stands on land that the farm does not have yet.
    bool landLocked() const { return _landLocked; }
    void setLandLocked(bool isLocked) { _landLocked = isLocked; }

protected:
    void onTileTouch(Event& event) override;
    /// In place of the last one. Its origin is the tile's; where the record is flipped, it is mirrored.
    void showFigure(const Ref<DisplayObject>& figure);

private:
    void hop();

    bool _landLocked = false;
    Value _figures;
    Ref<DisplayObject> _figure;
    std::optional<Point> _tapStart; // On the stage. Gone when the finger has left it.
    Ref<Tween> _hop;
};

} // namespace zezuvuro
