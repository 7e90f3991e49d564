#include "zezuvuro/data/serialization/player/PlayerRollovers.h"

#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/core/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"

namespace zezuvuro {

PlayerRollovers::PlayerRollovers(PlayerInfo& player) : PlayerPart(player) {}

void PlayerRollovers::setUp()
{
    auto countdown = [this](void (PlayerRollovers::*onEnd)()) {
        return make<Countdown>(WeakCallback<>(&player(), [this, onEnd] { (this->*onEnd)(); }));
    };
    _starterPackDailyRefresh = countdown(&PlayerRollovers::refreshStarterPackTrigger);
    _mysterySeedsRefresh = countdown(&PlayerRollovers::refreshMysterySeeds);
    _mailListRefresh = countdown(&PlayerRollovers::checkMailList);
    _crossPromoCountdown = make<Countdown>();
}

void PlayerRollovers::release()
{
    for (const Ref<Countdown>& countdown :
        {_starterPackDailyRefresh, _mysterySeedsRefresh, _mailListRefresh, _crossPromoCountdown})
        countdown->dispose();
}

void PlayerRollovers::setMailListStatus(std::string_view status)
{
    _mailListStatus = status;
    flagForSave();
}

void PlayerRollovers::startMailListCountdown()
{
    notBuilt();
}

void PlayerRollovers::refreshStarterPackTrigger()
{
    notBuilt();
}

void PlayerRollovers::setCrossPromoTimeLeft(double)
{
    notBuilt();
}

void PlayerRollovers::setCrossPromoFinishCallback(WeakCallback<>)
{
    notBuilt();
}

int PlayerRollovers::secondsToRollover(std::string_view)
{
    notBuilt();
}

void PlayerRollovers::save(Value&) const
{
    notBuilt();
}

void PlayerRollovers::restore(const Value&, const RestoreContext&)
{
    notBuilt();
}

void PlayerRollovers::refreshMysterySeeds()
{
    notBuilt();
}

void PlayerRollovers::checkMailList()
{
    notBuilt();
}

} // namespace zezuvuro
