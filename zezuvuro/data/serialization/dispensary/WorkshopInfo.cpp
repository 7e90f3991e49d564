#include "zezuvuro/data/serialization/dispensary/WorkshopInfo.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "zezuvuro/core/AnalyticEvents.h"
#include "zezuvuro/core/PlayerInfoUpdateEventData.h"
#include "zezuvuro/core/SaveManager.h"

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
