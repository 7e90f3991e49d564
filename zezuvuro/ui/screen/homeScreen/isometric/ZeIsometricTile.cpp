#include "zezuvuro/ui/screen/homeScreen/isometric/ZeIsometricTile.h"

#include "corvex/core/LayoutManager.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "stage/Touch.h"
#include "stage/Tween.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"

namespace zezuvuro {

namespace {

constexpr double tapDistance = 12;
constexpr double hopHeight = 12;

} // namespace

void ZeIsometricTile::setupFromLayout(const Value& itemDescriptor)
{
    _figures = LayoutUtil::getValue(itemDescriptor, "figures");
    IsometricTile::setupFromLayout(itemDescriptor);
}

void ZeIsometricTile::setup(
    const Ref<IsometricTileInfo>& tileInfo, const Ref<IsometricTileData>& tileData, double tileWidth, double tileHeight)
{
    IsometricTile::setup(tileInfo, tileData, tileWidth, tileHeight);
    if (_figures.isRecord())
        showFigure(LayoutManager::instance()->createLayout(textOrThrow(_figures, tileInfo->staticDataKey())));
}

void ZeIsometricTile::showFigure(const Ref<DisplayObject>& figure)
{
    if (_figure)
        _figure->removeFromParent(Then::dispose);
    _figure = figure;
    if (_tileInfo->flipped()) {
        figure->setScaleX(-figure->scaleX());
        figure->setX((_isoBounds.width + _isoBounds.height) * _tileWidth / 2 - figure->x());
    }
    figure->setTouchable(true); // Also one that is scenery elsewhere.
    addChild(figure);
}

void ZeIsometricTile::onTileTouch(Event& event)
{
    const Ref<Touch> touch = static_cast<TouchEvent&>(event).touch(*this);
    if (!touch)
        return;
    if (touch->phase() == TouchPhase::began)
        _tapStart = touch->stagePosition();
    else if (touch->isCancelled() || (_tapStart && _tapStart->distanceTo(touch->stagePosition()) > tapDistance))
        _tapStart.reset();
    else if (touch->phase() == TouchPhase::ended && std::exchange(_tapStart, std::nullopt))
        hop();
}

void ZeIsometricTile::hop()
{
    if (_hop && !_hop->isComplete())
        return;
    AudioManager::instance()->playSound(AudioManager::GROUP_SFX, ZeZuvuroSounds::buttonClick);
    setPivotY(hopHeight); // Not its place, which tells its depth.
    _hop = make<Tween>(Ref<DisplayObject>(this), 0.45, "easeOutBounce");
    _hop->animate<&DisplayObject::pivotY, &DisplayObject::setPivotY>(0);
    addAnimatable(_hop);
}

} // namespace zezuvuro
