#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

/// The roof, the wall, the bench and the floor behind the whole strip.
///
/// Items: the TiledSprites "roofTile", "wallTile", "benchTile", "woodGrainTile" and "rugTile", and "rightSideWall",
/// placed as for a room of 800.
class Background : public SpriteBase {
public:
    void init() override;
    /// The room ends with the right wall.
    void setWidth(double width) override;

private:
    double _rightWallOffset = 0;
};

} // namespace zezuvuro
