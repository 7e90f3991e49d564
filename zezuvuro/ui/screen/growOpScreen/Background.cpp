#include "zezuvuro/ui/screen/growOpScreen/Background.h"

#include "base/Convert.h"
#include "corvex/ui/widget/TiledSprite.h"

namespace zezuvuro {

void Background::init()
{
    constexpr double designWidth = 800;
    _rightWallOffset = designWidth - requireLayoutItem<SpriteBase>("rightSideWall")->x();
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
