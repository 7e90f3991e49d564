#include "zezuvuro/ui/screen/homeScreen/isometric/IsometricQuadSprite.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/IsometricUtils.h"

namespace zezuvuro {

void IsometricQuadSprite::setupFromLayout(const Value& itemDescriptor)
{
    const auto count = [&](std::string_view key, int otherwise) {
        return LayoutUtil::getIntValue(itemDescriptor, key, otherwise);
    };
    const double tileWidth = LayoutUtil::getNumberValue(itemDescriptor, "tileWidth", 10);
    const double tileHeight = LayoutUtil::getNumberValue(itemDescriptor, "tileHeight", 10);
    const Ref<Quad> quad =
        IsometricUtils::buildIsoQuad(count("rows", 1), count("columns", 1), toInt32(tileWidth), toInt32(tileHeight));
    quad->setColor(LayoutUtil::getColorValue(itemDescriptor, "color", white));
    quad->setAlpha(LayoutUtil::getNumberValue(itemDescriptor, "quadAlpha", 1));
    addChildAt(quad, 0);
    SpriteBase::setupFromLayout(itemDescriptor);
    setPosition(
        IsometricUtils::isoToScreen({count("row", 0) - 1.0, double(count("column", 0))}, tileWidth, tileHeight));
}

} // namespace zezuvuro
