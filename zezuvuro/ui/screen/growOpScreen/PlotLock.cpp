#include "zezuvuro/ui/screen/growOpScreen/PlotLock.h"

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/data/static/UpgradeData.h"
#include "zezuvuro/ui/widget/MarkedText.h"

namespace zezuvuro {

void PlotLock::setup(const Ref<UpgradeData>& plotData, bool isUpgrading)
{
    requireLayoutItem<SpriteBase>("lock")->setVisible(!plotData);
    requireLayoutItem<SpriteBase>("costContainer")->setVisible(plotData && !isUpgrading);
    if (plotData)
        requireLayoutItem<MarkedText>("costContainer.costText")
            ->setPrice(plotData->getUpgradeCost(), plotData->getUpgradeCurrency());
    _timer.showIn(isUpgrading ? requireLayoutItem<SpriteBase>("upgradeTimerContainer") : nullptr);
    setUpState();
}

void PlotLock::onUpdateAfterChildren(double millis)
{
    _timer.update();
    ButtonBase::onUpdateAfterChildren(millis);
}

} // namespace zezuvuro
