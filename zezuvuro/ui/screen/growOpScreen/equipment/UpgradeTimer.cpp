#include "zezuvuro/ui/screen/growOpScreen/equipment/UpgradeTimer.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/widget/timers/ProgressTimer.h"

namespace zezuvuro {

void UpgradeTimer::showIn(const Ref<SpriteBase>& container)
{
    if (_timer && _timer->parent() != container)
        std::exchange(_timer, nullptr)->removeFromParent(Then::dispose);
    if (container && !_timer) {
        _timer = buildLayout<ProgressTimer>("upgradeTimer");
        container->addChild(_timer);
        update();
    }
}

void UpgradeTimer::update() const
{
    if (!_timer)
        return;
    const Ref<UpgradeInfo> upgrades = CoreEngine::playerInfo()->upgradeInfo();
    if (const double seconds = upgrades->getUpgradeTimeRemaining(); seconds > 0)
        _timer->setSecondsRemaining(seconds, upgrades->totalUpgradeSeconds());
}

} // namespace zezuvuro
