#include "zezuvuro/ui/screen/growOpScreen/equipment/Generator.h"

#include "base/Text.h"
#include "zezuvuro/data/serialization/growOp/GrowOpFloorInfo.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/Places.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeEquipmentIdentifier.h"
#include "zezuvuro/data/static/UpgradeData.h"
#include "zezuvuro/rules/plots.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/widget/PuppetView.h"

#include <algorithm>

namespace zezuvuro {

void Generator::setup(const Ref<GrowOpFloorInfo>& floor)
{
    _floor = floor;
    if (hasRecord())
        buildLayout();
}

Ref<UpgradeEquipmentIdentifier> Generator::makeIdentifier() const
{
    return make<UpgradeEquipmentIdentifier>("generator", FloorNumber(_floor->floorIndex()).value);
}

std::string Generator::getLayoutId() const
{
    return concat({"generatorLevel", _floor->generator()->level});
}

bool Generator::hasRecord() const
{
    return _floor && !_floor->isDisposed();
}

void Generator::showState()
{
    const bool isNeeded =
        std::ranges::any_of(_floor->plotList(), [](const Ref<PlotInfo>& plot) { return isGrowing(*plot); });
    const int shownLevel = std::max(1, _floor->generator()->level - (isRevealPending() ? 1 : 0));
    _puppet->show(concat({"Generator", shownLevel, isNeeded ? "" : "Idle"}));
}

} // namespace zezuvuro
