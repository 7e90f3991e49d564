#include "zezuvuro/data/serialization/growOp/GrowOpFloorInfo.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

std::string_view GrowOpFloorInfo::getUnlockState(int) const
{
    notBuilt();
}

Ref<PlotInfo> GrowOpFloorInfo::appendPlot()
{
    return _plotList.emplace_back(own(make<PlotInfo>(_floorIndex, static_cast<int>(_plotList.size()))));
}

Ref<PlotInfo> GrowOpFloorInfo::addPlot(FloorNumber)
{
    notBuilt();
}

void GrowOpFloorInfo::upgradeGenerator()
{
    notBuilt();
}

void GrowOpFloorInfo::verifyData(bool)
{
    notBuilt();
}

Value GrowOpFloorInfo::serialize() const
{
    notBuilt();
}

void GrowOpFloorInfo::deserialize(const Value&, RestoreContext&)
{
    notBuilt();
}

} // namespace zezuvuro
