#include "corvex/data/isometric/IsometricGridInfo.h"

#include "base/Convert.h"
#include "corvex/core/ObjectConstructor.h"

namespace corvex {

Value IsometricGridInfo::serialize() const
{
    Value list = Value::list();
    for (const Ref<IsometricTileInfo>& tile : _tileList)
        list.push(tile->serialize());
    return list;
}

void IsometricGridInfo::deserialize(const Value& saved)
{
    std::vector<Ref<IsometricTileInfo>> tiles;
    for (const Value& record : saved.items())
        tiles.push_back(readTileInfo(record));
    _tileList.insert(_tileList.end(), tiles.begin(), tiles.end());
}

Ref<IsometricTileInfo> IsometricGridInfo::readTileInfo(const Value& saved) const
{
    Ref<IsometricTileInfo> tile = saved.has("classType")
        ? ObjectConstructor::instance()->createFromName<IsometricTileInfo>(toText(saved["classType"]))
        : makeTileInfo();
    tile->deserialize(saved);
    return tile;
}

void IsometricGridInfo::onDispose()
{
    _tileList.clear();
    Object::onDispose();
}

} // namespace corvex
