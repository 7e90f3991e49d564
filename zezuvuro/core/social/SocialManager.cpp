#include "zezuvuro/core/social/SocialManager.h"

#include "device/Device.h"
#include "device/SocialPlatform.h"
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

bool SocialManager::isSharingSupported() const
{
    return Runtime::current().device().social->isSharingSupported();
}

void SocialManager::shareContent(const std::string& contentUrl, Callback<> onComplete)
{
    if (isSharingSupported())
        Runtime::current().device().social->shareLink(contentUrl, std::move(onComplete));
}

} // namespace zezuvuro
