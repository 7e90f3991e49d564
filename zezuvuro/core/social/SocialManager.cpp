#include "zezuvuro/core/social/SocialManager.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

SocialManager::SocialManager() : _zodav(make<FriendObject>())
{
    _zodav->loadSocialData(
        Value::record({{"platform_id", "zodav"}, {"name", "Zodav"}, {"profilePic", "ZodavProfilePic"}}));
}

void SocialManager::updateFriends(Callback<void(bool)>)
{
    notBuilt();
}

} // namespace zezuvuro
