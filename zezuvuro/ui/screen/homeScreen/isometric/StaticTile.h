#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/ZeIsometricTile.h"

namespace zezuvuro {

/// Scenery: it is there on every farm, and takes no touches.
///
/// Layout keys "rowWidth" and "columnWidth": the cells that it covers, one each way if they are left out.
class StaticTile : public ZeIsometricTile {
public:
    /// The definition of the scenery that this layout builds.
    static Ref<IsometricTileData> dataOf(const std::string& layout);

    void setupFromLayout(const Value& itemDescriptor) override;
};

} // namespace zezuvuro
