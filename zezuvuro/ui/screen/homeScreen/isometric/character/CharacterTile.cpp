#include "zezuvuro/ui/screen/homeScreen/isometric/character/CharacterTile.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/IsometricUtils.h"
#include "zezuvuro/data/serialization/isometric/CharacterTileInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/widget/figures/WorkerSprite.h"

namespace zezuvuro {

void CharacterTile::setupFromLayout(const Value& itemDescriptor)
{
    _characterScale = LayoutUtil::getNumberValue(itemDescriptor, "characterScale", 1);
    ZeIsometricTile::setupFromLayout(itemDescriptor);
}

void CharacterTile::init()
{
    _button = requireLayoutItem<ButtonBase>("button");
    _figure = _button->requireLayoutItem<SpriteBase>("figure");
    ZeIsometricTile::init();
}

void CharacterTile::setup(
    const Ref<IsometricTileInfo>& tileInfo, const Ref<IsometricTileData>& tileData, double tileWidth, double tileHeight)
{
    ZeIsometricTile::setup(tileInfo, tileData, tileWidth, tileHeight);
    const auto record = as<CharacterTileInfo>(tileInfo);
    _workerInfo = record ? shownFarm()->getWorkerInfo(record->workerId()) : nullptr;
    if (_character)
        std::exchange(_character, nullptr)->removeFromParent(Then::dispose);
    setupPuppet();
}

bool CharacterTile::hasValidWorkerData() const
{
    return _workerInfo && _workerInfo->data();
}

void CharacterTile::setupPuppet()
{
    if (!hasValidWorkerData())
        return;
    const auto worker = make<WorkerSprite>();
    _character = worker;
    _figure->addChild(worker);
    worker->setPosition(
        IsometricUtils::isoToScreen({_isoBounds.width / 2, _isoBounds.height / 2}, _tileWidth, _tileHeight));
    const auto onReady = [this, figure = worker.get()] { onFigureReady(figure->position() + figure->headLocation()); };
    worker->setupWithWorker(
        _workerInfo->data(), {.scale = _characterScale * _workerInfo->data()->scale, .onReady = {this, onReady}});
}

void CharacterTile::onFigureReady(Point head)
{
    for (const char* id : {"moveArrowContainer", "speechBubbleContainer"})
        if (const auto anchor = findLayoutItem<SpriteBase>(id))
            anchor->setPosition(head);
}

void CharacterTile::onUpdateBeforeChildren(double millis)
{
    ZeIsometricTile::onUpdateBeforeChildren(millis);
    _figure->setDoUpdate(hasVisibleArea() || !_character || !_character->puppet());
}

} // namespace zezuvuro
