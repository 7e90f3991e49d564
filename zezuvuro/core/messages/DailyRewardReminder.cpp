#include "zezuvuro/core/messages/DailyRewardReminder.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/Turns.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"

namespace zezuvuro {

namespace {

constexpr double secondsBetweenLooks = 60;

bool canOffer()
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const bool hasClaimed = player->dailyRewardPosition() > 1;
    return hasClaimed && player->isDailyRewardDue() && !TutorialManager::instance()->hasActiveTutorials();
}

} // namespace

DailyRewardReminder::DailyRewardReminder() : _nextLook(own(make<Countdown>(method<&DailyRewardReminder::look>(this))))
{
}

void DailyRewardReminder::start()
{
    _nextLook->setCountdownInSeconds(secondsBetweenLooks);
}

void DailyRewardReminder::look()
{
    if (canOffer())
        Turns::instance()->add(Turns::news, method<&DailyRewardReminder::offer>(this));
    else
        start();
}

void DailyRewardReminder::offer()
{
    if (canOffer())
        CoreEngine::playerInfo()->checkDailyRewards({.showImmediately = true});
    start();
}

} // namespace zezuvuro
