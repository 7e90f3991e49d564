#include "zezuvuro/core/social/NeighbourNews.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/social/ConversationInfo.h"
#include "zezuvuro/data/serialization/social/SocialActionInfo.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

namespace {

constexpr double secondsBetween = 60;
constexpr double leastSecondsBetween = 5; // Players hurry from screen to screen.

} // namespace

NeighbourNews::NeighbourNews() : _next(own(make<Countdown>(method<&NeighbourNews::ask>(this)))) {}

void NeighbourNews::ask()
{
    if (_next->timeLeftInSeconds() > secondsBetween - leastSecondsBetween)
        return;
    _next->setCountdownInSeconds(secondsBetween);
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    player->conversations()->retrieveUnreadCount();
    player->socialActions()->refreshPendingActions();
    SocialManager::instance()->updateFollowers();
}

void NeighbourNews::askAgain(Countdown& countdown)
{
    if (const int seconds = TweakableData::getRedorovMessageRefreshTime(); seconds > 0)
        countdown.setCountdownInSeconds(seconds);
}

} // namespace zezuvuro
