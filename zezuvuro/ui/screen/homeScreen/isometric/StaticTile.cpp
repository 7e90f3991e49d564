#include "zezuvuro/ui/screen/homeScreen/isometric/StaticTile.h"

#include "corvex/data/LayoutData.h"
#include "corvex/ui/layout/LayoutUtil.h"

namespace zezuvuro {

namespace {

Value footprintOf(const Value& item)
{
    return Value::record({{"rowWidth", LayoutUtil::getIntValue(item, "rowWidth", 1)},
        {"columnWidth", LayoutUtil::getIntValue(item, "columnWidth", 1)}});
}

} // namespace

Ref<IsometricTileData> StaticTile::dataOf(const std::string& layout)
{
    Value data = footprintOf(LayoutData::getLayoutData(layout)->rawData());
    data.set("layout", layout);
    data.set("testIntersection", true);
    return make<IsometricTileData>(layout, data);
}

void StaticTile::setupFromLayout(const Value& itemDescriptor)
{
    const Value footprint = footprintOf(itemDescriptor);
    _isoBounds = {0, 0, toNumber(footprint["rowWidth"]), toNumber(footprint["columnWidth"])};
    ZeIsometricTile::setupFromLayout(itemDescriptor);
    setTouchable(false);
}

} // namespace zezuvuro
