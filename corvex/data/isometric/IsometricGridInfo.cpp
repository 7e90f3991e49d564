#include "corvex/data/isometric/IsometricGridInfo.h"

#include "base/Convert.h"
#include "base/Error.h"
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
    for (const Value& record : saved.items())
        _tileList.push_back(readTileInfo(record));
}

Ref<IsometricTileInfo> IsometricGridInfo::readTileInfo(const Value& saved) const
{
    Ref<IsometricTileInfo> tile = saved.has("classType")
        ? ObjectConstructor::instance()->createFromName<IsometricTileInfo>(toText(saved["classType"]))
        : makeTileInfo();
    if (!tile)
        throw Error("No class for the map item ", toText(saved["staticDataKey"]), ": ", toText(saved["classType"]));
    tile->deserialize(saved);
    return tile;
}

void IsometricGridInfo::onDispose()
{
    _tileList.clear();
    Object::onDispose();
}

} // namespace corvex
