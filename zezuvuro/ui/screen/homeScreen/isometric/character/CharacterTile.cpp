#include "zezuvuro/ui/screen/homeScreen/isometric/character/CharacterTile.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/puppeteer/Puppet.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/isometric/CharacterTileInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"

namespace zezuvuro {

void CharacterTile::setupFromLayout(const Value& itemDescriptor)
{
    _characterScale = LayoutUtil::getNumberValue(itemDescriptor, "characterScale", 1);
    ZeIsometricTile::setupFromLayout(itemDescriptor);
}

void CharacterTile::setup(
    const Ref<IsometricTileInfo>& tileInfo, const Ref<IsometricTileData>& tileData, double tileWidth, double tileHeight)
{
    ZeIsometricTile::setup(tileInfo, tileData, tileWidth, tileHeight);
    const auto record = as<CharacterTileInfo>(tileInfo);
    const Ref<WorkerInfo> worker =
        record ? CoreEngine::currentFarmPlayerInfo()->getWorkerInfo(record->workerId()) : nullptr;
    _hasValidWorkerData = worker && worker->data();
    if (!_hasValidWorkerData)
        return;
    const std::string animation = worker->data()->artData + "_Idle";
    const auto figure = make<Puppet>(PuppetData::getPuppetData("workers"), nullptr, animation);
    figure->play(animation);
    figure->setScale(_characterScale * worker->data()->scale);
    figure->setX(tileWidth * tileData->columnWidth() / 2);
    showFigure(figure);
}

} // namespace zezuvuro
