#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

/// A coloured diamond over some cells, for layouts that mark an area of the grid. It lies one row in front of its
/// cells, like a tile's iso hit box. Its size follows from the cells and cannot be set.
///
/// Layout keys: "row", "column" (0), "rows", "columns" (1), "tileWidth", "tileHeight" (10), "color" (white),
/// "quadAlpha" (1).
class IsometricQuadSprite : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void setWidth(double /*width*/) override {}
    void setHeight(double /*height*/) override {}
};

} // namespace zezuvuro
