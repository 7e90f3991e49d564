#include "zezuvuro/ui/dialog/upgrade/RunningUpgradeTimer.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedUpOffer.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/widget/timers/ProgressTimer.h"

namespace zezuvuro {

void RunningUpgradeTimer::init()
{
    SpriteBase::init();
    _timer = requireLayoutItem<ProgressTimer>("bar.upgradeTimer");
    for (const char* button : {"bar", "speedUpButton"})
        onTap(*this, button, method<&RunningUpgradeTimer::offerSpeedUp>(this));
    showTimeLeft();
}

void RunningUpgradeTimer::onUpdateAfterChildren(double millis)
{
    SpriteBase::onUpdateAfterChildren(millis);
    showTimeLeft();
}

void RunningUpgradeTimer::showTimeLeft()
{
    const Ref<UpgradeInfo> upgrades = CoreEngine::playerInfo()->upgradeInfo();
    if (const double seconds = upgrades->getUpgradeTimeRemaining(); seconds > 0)
        _timer->setSecondsRemaining(toInt32(seconds), upgrades->totalUpgradeSeconds());
}

void RunningUpgradeTimer::offerSpeedUp()
{
    if (CoreEngine::playerInfo()->upgradeInfo()->hasCurrentUpgrade())
        SpeedUpOffer::open(SpeedUp::ofRunningUpgrade());
}

} // namespace zezuvuro
