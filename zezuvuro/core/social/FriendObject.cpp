#include "zezuvuro/core/social/FriendObject.h"

#include "base/Words.h"
#include "corvex/utils/Localization.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"

#include <algorithm>

namespace zezuvuro {

Ref<FriendObject> FriendObject::fromSummary(const Value& summary)
{
    const auto loaded = make<FriendObject>();
    loaded->loadSummary(summary);
    return loaded;
}

void FriendObject::loadSummary(const Value& summary)
{
    loadSocialData(summary);
    loadUserData(summary);
    if (summary.has("firstName")) {
        _firstName = toText(summary["firstName"]);
        _lastName = toText(summary["lastName"]);
        _socialName = _lastName.empty() ? _firstName : _firstName + " " + _lastName;
    }
}

bool FriendObject::isOutOfDate(const Value& record)
{
    return truthy(record["outOfDate"]) && !TweakableData::getTweakableAsBoolean("disableVersionChecking");
}

void FriendObject::loadSocialData(const Value& record)
{
    _platformId = toText(record["platform_id"]);
    _platform = toText(record["platform"]);
    _profilePic = toText(record["profilePic"]);
    _socialName = toText(record["name"]);
    _firstName = toText(record["first_name"]);
    _lastName = toText(record["last_name"]);
}

void FriendObject::loadUserData(const Value& record)
{
    _uid = toInt(record["uid"]);
    _farmName = toText(record["farmName"]);
    if (_farmName.empty())
        _farmName = Localization::translate("DEFAULT_FARM_NAME");
    _shownName = capitalizeWords(toText(record["profileName"]));
    _population = toInt(record["population"]);
    _friendCount = toInt(record["friendCount"]);
    _followerCount = toInt(record["followerCount"]);
    _level = toInt(record["level"]);
    _status = toText(record["status"]);
    _isOutOfDate = isOutOfDate(record);
    _lastLoginSeconds = toNumber(record["lastPlayed"]);
    const Value helpUntil = record["helpUntil"]; // The friend may be away, and has not seen the plant ripen.
    _needsHelp = truthy(record["needsHelp"])
        && (helpUntil.isNothing() || toNumber(helpUntil) > CoreEngine::currentTime().seconds());
    const Value permission = record["messagingPermission"];
    _messagingPermission = permission.isNothing() ? PlayerInfo::MESSAGING_PERMISSION_DEFAULT : toInt(permission);
    if (_messagingPermission == PlayerInfo::MESSAGING_PERMISSION_DEFAULT)
        _messagingPermission = TweakableData::getMessagingDefaultPermission();
    _hasCrown = truthy(record["hasCrown"]);
    _hidesAvatar = truthy(record["hideRedorovAvatar"]);

    std::vector<int> blockedUsers;
    readValue(record["blockedUsers"], blockedUsers);
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    _hasBlockedMe = player && std::ranges::find(blockedUsers, player->internalId()) != blockedUsers.end();
}

bool FriendObject::blocked() const
{
    return _uid > 0 && CoreEngine::playerInfo()->userIsBlocked(_uid);
}

} // namespace zezuvuro
