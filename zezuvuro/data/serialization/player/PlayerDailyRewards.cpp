#include "zezuvuro/data/serialization/player/PlayerDailyRewards.h"

#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

void PlayerDailyRewards::setUp()
{
    _dailyRewardChain.clear();
    _dailyRewardPosition = 1;
    _lastReceivedSeconds = 0;
    _currentDateAdjustment = 0;
    _resetSecondsOfDay = TweakableData::getTweakableAsInt("dailyRewardResetSeconds");
}

void PlayerDailyRewards::updateLastDailyRewardReceivedTime()
{
    notBuilt();
}

void PlayerDailyRewards::setCurrentDateAdjustment(int)
{
    notBuilt();
}

bool PlayerDailyRewards::checkDailyRewards(bool, bool)
{
    notBuilt();
}

void PlayerDailyRewards::showDailyRewards(bool)
{
    notBuilt();
}

void PlayerDailyRewards::resetDailyRewards()
{
    notBuilt();
}

void PlayerDailyRewards::save(Value&) const
{
    notBuilt();
}

void PlayerDailyRewards::restore(const Value&, const RestoreContext&)
{
    notBuilt();
}

} // namespace zezuvuro
