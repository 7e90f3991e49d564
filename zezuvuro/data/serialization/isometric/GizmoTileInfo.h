#pragma once

#include "zezuvuro/data/serialization/isometric/ZeIsometricTileInfo.h"

namespace zezuvuro {

/// A gizmo on the map.
class GizmoTileInfo : public ZeIsometricTileInfo {
public:
    int instanceId() const { return _instanceId; }
    void setInstanceId(int id) { _instanceId = id; }

    Value serialize() const override;
    void deserialize(const Value& saved) override;

private:
    int _instanceId = -1;
};

} // namespace zezuvuro
