#include "zezuvuro/ui/screen/growOpScreen/Background.h"

#include "base/Convert.h"
#include "corvex/ui/widget/TiledSprite.h"

namespace zezuvuro {

namespace {

constexpr double DESIGN_WIDTH = 800;

} // namespace

void Background::init()
{
    _rightWallOffset = DESIGN_WIDTH - requireLayoutItem<SpriteBase>("rightSideWall")->x();
    SpriteBase::init();
}

void Background::setWidth(double width)
{
    for (const std::string_view id : {"roofTile", "wallTile", "benchTile", "woodGrainTile", "rugTile"}) {
        const auto tiles = requireLayoutItem<TiledSprite>(id);
        tiles->setFillWidth(toInt32(width - tiles->x()));
    }
    requireLayoutItem<SpriteBase>("rightSideWall")->setX(width - _rightWallOffset);
}

} // namespace zezuvuro
