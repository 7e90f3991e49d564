#include "zezuvuro/data/serialization/dispensary/WorkshopInfo.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

namespace zezuvuro {

bool WorkshopInfo::upgrade()
{
    if (_upgradeLevel >= 1)
        return false;
    ++_upgradeLevel;
    SaveManager::instance()->save(true);
    auto update = make<PlayerInfoUpdateEventData>();
    update->workshopLevelChanged = true;
    announce(update);
    sendAnalytic(make<UpgradeEvent>("workshop", _upgradeLevel));
    return true;
}

} // namespace zezuvuro
