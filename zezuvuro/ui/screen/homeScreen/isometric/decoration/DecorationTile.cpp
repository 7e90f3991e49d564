#include "zezuvuro/ui/screen/homeScreen/isometric/decoration/DecorationTile.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/DecorationData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/mapStorage.h"
#include "zezuvuro/ui/screen/homeScreen/FarmLife.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

void DecorationTile::setupFromLayout(const Value& itemDescriptor)
{
    _purchaseSparklePos = LayoutUtil::getPointValue(itemDescriptor, "purchaseSparklePos");
    ZeIsometricTile::setupFromLayout(itemDescriptor);
}

void DecorationTile::init()
{
    _button = requireLayoutItem<ButtonBase>("decoration");
    _puppet = _button->requireLayoutItem<PuppetView>("figure");
    globalEvents()->listen(Events::TILE_PURCHASED, method<&DecorationTile::onTilePurchased>(this));
    ZeIsometricTile::init();
}

void DecorationTile::setup(
    const Ref<IsometricTileInfo>& tileInfo, const Ref<IsometricTileData>& tileData, double tileWidth, double tileHeight)
{
    ZeIsometricTile::setup(tileInfo, tileData, tileWidth, tileHeight);
    _decorationData = DecorationData::getData(key());
    if (!_decorationData)
        throw Error("There is no decoration \"", key(), "\".");
    const std::string suffix = player()->canUseSplitDecorationFiles() ? _decorationData->puppetSuffix : "";
    _puppet->setLoopOffset(std::fmod(std::abs(0.618 * tileInfo->row() + 0.377 * tileInfo->column()), 1));
    _puppet->restart(key());
    _puppet->load("decorations" + suffix, PuppetView::Parts::asNeeded);
    _puppet->whenReady(method<&DecorationTile::placeMoveArrow>(this));
}

void DecorationTile::placeMoveArrow()
{
    if (const Ref<SpriteBase> mark = _puppet->part("arrowPosition"); mark && _moveArrowContainer) {
        _moveArrowContainer->setX(mark->x());
        _moveArrowContainer->setY(mark->y());
    }
}

void DecorationTile::onUpdateBeforeChildren(double millis)
{
    ZeIsometricTile::onUpdateBeforeChildren(millis);
    _button->setDoUpdate(hasVisibleArea() || !_puppet->isReady());
}

void DecorationTile::onTilePurchased(Event& event)
{
    if (event.data().as<ZeIsometricTile>() == this)
        playSparkle(*this, {.animation = "CollectSparkle", .place = _purchaseSparklePos});
}

std::string DecorationTile::getSourceKey() const
{
    return _decorationData->key();
}

int DecorationTile::getCoinSaleReward() const
{
    return _decorationData->sellValue;
}

int DecorationTile::getExpSaleReward() const
{
    return _decorationData->sellExperience;
}

void DecorationTile::store(const Callback<>& endMove)
{
    storeDecoration(tileInfo(), _decorationData->decorationId(), endMove);
}

} // namespace zezuvuro
