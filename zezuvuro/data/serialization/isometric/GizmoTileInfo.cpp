#include "zezuvuro/data/serialization/isometric/GizmoTileInfo.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

Value GizmoTileInfo::serialize() const
{
    notBuilt();
}

void GizmoTileInfo::deserialize(const Value&)
{
    notBuilt();
}

} // namespace zezuvuro
