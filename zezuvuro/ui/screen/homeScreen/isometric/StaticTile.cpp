#include "zezuvuro/ui/screen/homeScreen/isometric/StaticTile.h"

#include "corvex/data/LayoutData.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "zezuvuro/ui/widget/PuppetView.h"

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

void PuppetStaticTile::getRequiredProps(std::vector<std::string>& requiredProps) const
{
    StaticTile::getRequiredProps(requiredProps);
    requiredProps.insert(requiredProps.end(), {"animation", "puppetData"});
}

void PuppetStaticTile::setupFromLayout(const Value& itemDescriptor)
{
    StaticTile::setupFromLayout(itemDescriptor);
    _puppet = make<PuppetView>(LayoutUtil::getStringValue(itemDescriptor, "puppetData"),
        LayoutUtil::getStringValue(itemDescriptor, "animation"), PuppetView::Parts::asNeeded);
    _puppet->setX(LayoutUtil::getIntValue(itemDescriptor, "puppetXOffset"));
    _puppet->setY(LayoutUtil::getIntValue(itemDescriptor, "puppetYOffset"));
    _flippedPuppetXOffset = LayoutUtil::getIntValue(itemDescriptor, "flippedPuppetXOffset");
    addChildAt(_puppet, 0);
    if (hFlip())
        _puppet->whenReady(method<&PuppetStaticTile::mirrorPuppet>(this));
}

void PuppetStaticTile::mirrorPuppet()
{
    _puppet->setScaleX(-1);
    _puppet->setX(_puppet->x() + _puppet->width() + _flippedPuppetXOffset);
}

} // namespace zezuvuro
