#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/ZeIsometricTile.h"

namespace zezuvuro {

/// A worker who stands on the map and idles. Layout key "characterScale": the size of the figure.
class CharacterTile : public ZeIsometricTile {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void setup(const Ref<IsometricTileInfo>& tileInfo, const Ref<IsometricTileData>& tileData, double tileWidth,
        double tileHeight) override;

    /// Whether the farm on screen has the worker whom the record names.
    bool hasValidWorkerData() const { return _hasValidWorkerData; }

private:
    double _characterScale = 1;
    bool _hasValidWorkerData = false;
};

} // namespace zezuvuro
