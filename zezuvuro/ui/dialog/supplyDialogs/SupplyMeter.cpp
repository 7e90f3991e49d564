#include "zezuvuro/ui/dialog/supplyDialogs/SupplyMeter.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/ui/widget/ThreeSliceProgressBar.h"

namespace zezuvuro {

void SupplyMeter::setupFromLayout(const Value& itemDescriptor)
{
    _captionId = LayoutUtil::getStringValue(itemDescriptor, "locId", "");
    const Color tint = LayoutUtil::getColorValue(itemDescriptor, "supplyMeterColor", white);
    for (const char* strip : {"supplyBarContainer.supplyBarFill", "supplyBarContainer.supplyBarBacking"})
        requireLayoutItem<ThreeSliceSprite>(strip)->setColor(tint);
    SpriteBase::setupFromLayout(itemDescriptor);
}

void SupplyMeter::show(int supplyIntervalCount, int supplyIntervalTotal)
{
    if (supplyIntervalTotal == 0)
        return;
    const int runsLeft = std::max(0, supplyIntervalTotal - supplyIntervalCount);
    requireLayoutItem<ThreeSliceProgressBar>("supplyBarContainer.supplyBarFill")
        ->setProgress(static_cast<double>(runsLeft) / supplyIntervalTotal);
    requireLayoutItem<TextField>("supplyBarContainer.supplyText")
        ->setTextId(_captionId, Value::record({{"runsLeft", runsLeft}, {"total", supplyIntervalTotal}}));
}

} // namespace zezuvuro
