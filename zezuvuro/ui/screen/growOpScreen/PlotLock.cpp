#include "zezuvuro/ui/screen/growOpScreen/PlotLock.h"

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/UpgradeData.h"
#include "zezuvuro/ui/widget/MarkedText.h"

namespace zezuvuro {

void PlotLock::setup(const Ref<UpgradeData>& plotData, bool isUpgrading)
{
    const bool isForSale = plotData && plotData->canUpgrade(*CoreEngine::playerInfo(), false);
    requireLayoutItem<SpriteBase>("lock")->setVisible(!isForSale);
    requireLayoutItem<SpriteBase>("costContainer")->setVisible(plotData && !isUpgrading);
    requireLayoutItem<SpriteBase>("costContainer.plus")->setVisible(isForSale);
    const auto text = requireLayoutItem<MarkedText>("costContainer.costText");
    if (isForSale)
        text->setPrice(plotData->getUpgradeCost(), plotData->getUpgradeCurrency());
    else if (plotData)
        text->setTextId("SEED_UNLOCK_LEVEL", Value::record({{"level", plotData->unlockLevel}}));
    _timer.showIn(isUpgrading ? requireLayoutItem<SpriteBase>("upgradeTimerContainer") : nullptr);
    setUpState();
}

void PlotLock::onUpdateAfterChildren(double millis)
{
    _timer.update();
    ButtonBase::onUpdateAfterChildren(millis);
}

} // namespace zezuvuro
