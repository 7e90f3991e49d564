#include "zezuvuro/rules/collectDailyReward.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/AwardData.h"

namespace zezuvuro {

Ref<PendingReward> collectDailyReward(const Ref<AwardData>& award)
{
    const SaveManager::Operation operation;
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    player->updateLastDailyRewardReceivedTime();
    player->incrementDailyRewardPosition();
    return make<PendingReward>(award, RewardRoad::dailySplash, "dailyRewards", award->item);
}

} // namespace zezuvuro
