#include "zezuvuro/data/serialization/player/PlayerProfile.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

PlayerProfile::PlayerProfile(PlayerInfo& player) : PlayerPart(player) {}

void PlayerProfile::release()
{
    _blockedUsers.clear();
}

void PlayerProfile::loadIdentityInfo(const Value&)
{
    notBuilt();
}

void PlayerProfile::loadDemographicInfo(const Value&)
{
    notBuilt();
}

std::string PlayerProfile::picture() const
{
    notBuilt();
}

void PlayerProfile::setFarmName(std::string_view)
{
    notBuilt();
}

void PlayerProfile::setRedOrovStatus(std::string_view)
{
    notBuilt();
}

void PlayerProfile::setPopulation(int)
{
    notBuilt();
}

bool PlayerProfile::userIsBlocked(int) const
{
    notBuilt();
}

void PlayerProfile::setBlockedUser(int, bool)
{
    notBuilt();
}

void PlayerProfile::setMessagingPermission(int)
{
    notBuilt();
}

void PlayerProfile::save(Value&) const
{
    notBuilt();
}

void PlayerProfile::restore(const Value&, const RestoreContext&)
{
    notBuilt();
}

} // namespace zezuvuro
