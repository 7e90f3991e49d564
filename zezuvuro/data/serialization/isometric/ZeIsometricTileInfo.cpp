#include "zezuvuro/data/serialization/isometric/ZeIsometricTileInfo.h"

#include "base/Convert.h"
#include "zezuvuro/data/serialization/isometric/CharacterTileInfo.h"
#include "zezuvuro/data/serialization/isometric/GizmoTileInfo.h"
#include "zezuvuro/data/serialization/isometric/ObstacleTileInfo.h"
#include "zezuvuro/data/static/MapItemData.h"

namespace zezuvuro {

Ref<ZeIsometricTileInfo> makeTileInfoFor(std::string_view staticDataKey)
{
    Ref<MapItemData> item = MapItemData::getMapItemByKey(staticDataKey);
    const std::string type = item ? item->type : "";
    if (type == "obstacle")
        return make<ObstacleTileInfo>();
    if (type == "gizmo")
        return make<GizmoTileInfo>();
    if (type == "worker")
        return make<JobChainCharacterTileInfo>();
    if (type == "slacker" || type == "cowSlacker")
        return make<SlackerTileInfo>();
    return make<ZeIsometricTileInfo>();
}

std::string ZeIsometricTileInfo::savedName(std::string_view className)
{
    return concat({"com.zezuzudedodoruvazu.zezuvuro.data.serialization.isometric.", className});
}

std::string ZeIsometricTileInfo::getType() const
{
    Ref<MapItemData> item = as<MapItemData>(_staticData);
    return item ? item->type : "";
}

Value ZeIsometricTileInfo::findBestPosition(
    const Value& positions, const std::function<bool(int row, int column)>& isFree) const
{
    Ref<IsometricTileData> item = as<IsometricTileData>(_staticData);
    const int rows = item ? item->rowWidth() : 1, columns = item ? item->columnWidth() : 1;
    auto fits = [&](int firstRow, int firstColumn) {
        for (int row = firstRow; row < firstRow + rows; ++row)
            for (int column = firstColumn; column < firstColumn + columns; ++column)
                if (!isFree(row, column))
                    return false;
        return true;
    };
    Value best = Value::record();
    for (const Value& position : positions.items()) {
        best = position.copy();
        if (fits(toInt(position["x"]), toInt(position["y"])))
            break;
    }
    return best;
}

void ZeIsometricTileInfo::setup(std::string_view staticDataKey, int row, int column)
{
    IsometricTileInfo::setup(staticDataKey, row, column);
    findStaticData();
}

void ZeIsometricTileInfo::deserialize(const Value& saved)
{
    IsometricTileInfo::deserialize(saved);
    findStaticData();
}

void ZeIsometricTileInfo::findStaticData()
{
    if (!_staticData)
        _staticData = MapItemData::getMapItemByKey(staticDataKey());
}

} // namespace zezuvuro
