#include "zezuvuro/data/serialization/isometric/GizmoTileInfo.h"

#include "base/Convert.h"

namespace zezuvuro {

Value GizmoTileInfo::serialize() const
{
    Value record = ZeIsometricTileInfo::serialize();
    record.set("classType", savedName("GizmoTileInfo"));
    record.set("instanceId", _instanceId);
    return record;
}

void GizmoTileInfo::deserialize(const Value& saved)
{
    _instanceId = toInt(saved["instanceId"]);
    ZeIsometricTileInfo::deserialize(saved);
}

} // namespace zezuvuro
