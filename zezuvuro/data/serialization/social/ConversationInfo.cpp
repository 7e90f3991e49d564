#include "zezuvuro/data/serialization/social/ConversationInfo.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

std::string ConversationInfo::getMessagingEnabled(const FriendObject& target)
{
    if (TweakableData::getRedorovMessagingDisabled())
        return "REDOROV_MESSAGING_DISABLED";
    if (target.outOfDate())
        return "REDOROV_MESSAGING_TARGET_OUT_OF_DATE";
    if (CoreEngine::playerInfo()->messagingPermission() == PlayerInfo::MESSAGING_PERMISSION_NONE)
        return "REDOROV_MESSAGING_OPTED_OUT";
    if (target.messagingPermission() == PlayerInfo::MESSAGING_PERMISSION_NONE)
        return "REDOROV_MESSAGING_TARGET_OPTED_OUT";
    if (target.messagingPermission() == PlayerInfo::MESSAGING_PERMISSION_FRIEND
        && !SocialManager::instance()->isFriendOrFollower(target.uid()))
        return "REDOROV_MESSAGING_TARGET_FRIENDS_ONLY";
    if (target.blockedMe())
        return "REDOROV_MESSAGING_TARGET_BLOCKING";
    return target.blocked() ? "REDOROV_MESSAGING_TARGET_BLOCKED" : "";
}

} // namespace zezuvuro
