#include "zezuvuro/data/serialization/isometric/ZeIsometricTileInfo.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

Ref<ZeIsometricTileInfo> makeTileInfoFor(std::string_view)
{
    notBuilt();
}

std::string ZeIsometricTileInfo::getType() const
{
    notBuilt();
}

Value ZeIsometricTileInfo::findBestPosition(const Value&, const Ref<Object>&) const
{
    notBuilt();
}

void ZeIsometricTileInfo::setup(std::string_view, int, int)
{
    notBuilt();
}

void ZeIsometricTileInfo::deserialize(const Value&)
{
    notBuilt();
}

} // namespace zezuvuro
