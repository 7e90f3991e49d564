#include "corvex/ui/isometric/IsometricTile.h"

#include "corvex/ui/isometric/BoundedSection.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/IsometricUtils.h"
#include "stage/Touch.h"

namespace corvex {

void IsometricTile::setupFromLayout(const Value& itemDescriptor)
{
    _useIsoHitBox = LayoutUtil::getBooleanValue(itemDescriptor, "useIsoHitBox", false);
    SpriteBase::setupFromLayout(itemDescriptor);
}

void IsometricTile::setup(
    const Ref<IsometricTileInfo>& tileInfo, const Ref<IsometricTileData>& tileData, double tileWidth, double tileHeight)
{
    if (_tileInfo)
        _tileInfo->unlistenAll();
    tileInfo->unlistenAll();
    _tileInfo = tileInfo;
    _tileData = tileData;
    _tileWidth = tileWidth;
    _tileHeight = tileHeight;
    _isoBounds.width = tileData->rowWidth();
    _isoBounds.height = tileData->columnWidth();
    listenToTouches();
    updatePosition();
}

void IsometricTile::listenToTouches()
{
    const EventListener listener = method<&IsometricTile::onTileTouch>(this);
    if (!_useIsoHitBox) {
        if (_isoHitBox) {
            _isoHitBox->unlisten(TouchEvent::touched, listener);
            _isoHitBox->removeFromParent();
        }
        listen(TouchEvent::touched, listener);
        return;
    }
    if (!_isoHitBox) {
        _isoHitBox = make<Quad>(1, 1);
        _isoHitBox->setAlpha(0);
    }
    IsometricUtils::sizeIsoQuad(*_isoHitBox, _isoBounds.width, _isoBounds.height);
    Matrix matrix = IsometricUtils::cellMatrix(_tileWidth, _tileHeight);
    matrix.translate(
        -_tileWidth / 2, _tileHeight / 2); // One row in front of the cells: that is where the pictures are.
    _isoHitBox->setTransformationMatrix(matrix);
    _isoHitBox->listen(TouchEvent::touched, listener);
    addChild(_isoHitBox);
}

void IsometricTile::updatePosition()
{
    const Point cell{static_cast<double>(_tileInfo->row()), static_cast<double>(_tileInfo->column())};
    setPosition(IsometricUtils::isoToScreen(cell, _tileWidth, _tileHeight));
    _isoBounds.x = cell.x;
    _isoBounds.y = cell.y;
}

void IsometricTile::setIsIntersecting(bool isIntersecting)
{
    _isIntersecting = isIntersecting;
    _debugQuadColor = isIntersecting ? 0x00FF00 : 0xFF0000;
}

void IsometricTile::render(Painter& painter)
{
    if (!_showDebug || !_tileData)
        return Container::render(painter);
    if (!_debugCells) {
        _debugCells = make<Mesh>();
        _debugCells->setAlpha(0.5);
        _debugCells->setTouchable(false);
    }
    _debugCells->clear();
    IsometricUtils::fillCells(
        *_debugCells, {0, 0, _isoBounds.width, _isoBounds.height}, _tileWidth, _tileHeight, _debugQuadColor);
    Container::addChildAt(_debugCells, 0);
    Container::render(painter);
    _debugCells->removeFromParent();
}

void IsometricTile::onDispose()
{
    if (Ref<Quad> hitBox = std::exchange(_isoHitBox, nullptr)) {
        hitBox->removeFromParent();
        hitBox->dispose();
    }
    _touchPos = {};
    _currentPos = {};
    if (Ref<IsometricTileInfo> tileInfo = std::exchange(_tileInfo, nullptr))
        tileInfo->unlistenAll();
    _tileData = nullptr;
    SpriteBase::onDispose();
}

} // namespace corvex
