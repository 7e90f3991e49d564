#include "zezuvuro/data/serialization/player/PlayerProfile.h"

#include "base/Doubtful.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/Corvex.h"
#include "corvex/utils/Localization.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <algorithm>

namespace zezuvuro {

PlayerProfile::PlayerProfile(PlayerInfo& player)
    : PlayerPart(player), _farmName(Localization::translate("DEFAULT_FARM_NAME"))
{
}

void PlayerProfile::release()
{
    _blockedUsers.clear();
}

// Identity

void PlayerProfile::loadIdentityInfo(const Value& identity)
{
    _internalId = toInt(identity["uid"]);
    _firstName = toText(identity["firstName"]);
    _lastName = toText(identity["lastName"]);
    _picture = toText(identity["picture"]);
    _platform = toText(identity["platform"]);
    _platformId = toText(identity["platformId"]);
    _socialPlatformId = toText(element(member(identity["platforms"], "facebook"), 0));
    _isLinkedToFacebook = !_socialPlatformId.empty();
    if (player().isOwn())
        Corvex::platformProperties().socialPlatformUserId = _socialPlatformId;
}

std::string PlayerProfile::picture() const
{
    return _picture;
}

// What others see

void PlayerProfile::setFarmName(std::string_view name)
{
    _farmName = name;
    flagForSave();
    auto update = make<PlayerInfoUpdateEventData>();
    update->farmNameChanged = true;
    announce(update);
}

void PlayerProfile::renameFarm(std::string_view name)
{
    if (name.find_first_not_of(' ') != name.npos)
        setFarmName(name);
}

void PlayerProfile::setRedOrovStatus(std::string_view status)
{
    _redOrovStatus = status;
    flagForSave();
    sendAnalytic(make<QuentaActionEvent>("statusUpdate"));
    auto update = make<PlayerInfoUpdateEventData>();
    update->statusChanged = true;
    announce(update);
}

void PlayerProfile::setPopulation(int population)
{
    _population = population;
    flagForSave();
    auto update = make<PlayerInfoUpdateEventData>();
    update->populationChanged = true;
    announce(update);
}

// Others

bool PlayerProfile::userIsBlocked(int userId) const
{
    return std::ranges::find(_blockedUsers, userId) != _blockedUsers.end();
}

void PlayerProfile::setBlockedUser(int userId, bool isBlocked)
{
    if (isBlocked != userIsBlocked(userId)) {
        if (isBlocked)
            _blockedUsers.push_back(userId);
        else
            std::erase(_blockedUsers, userId);
        sendAnalytic(make<BlockEvent>(isBlocked ? "block" : "unblock", numberToText(userId)));
    }
    flagForSave();
    auto update = make<PlayerInfoUpdateEventData>();
    update->blockedUserChanged = true;
    update->blockedUserId = userId;
    update->blockedUserIsBlocked = isBlocked;
    announce(update);
}

void PlayerProfile::setMessagingPermission(int permission)
{
    _messagingPermission = permission;
    auto update = make<PlayerInfoUpdateEventData>();
    update->messagingPermissionChanged = true;
    announce(update);
}

// The saved record

namespace {

Value textOrNull(const std::string& text)
{
    return text.empty() ? Value(nullptr) : Value(text);
}

} // namespace

void PlayerProfile::save(Value& record) const
{
    record.set("profileName", textOrNull(profileName));
    record.set("farmName", _farmName);
    record.set("status", textOrNull(_redOrovStatus));
    record.set("population", _population);
    record.set("hideRedorovAvatar", hideRedorovAvatar);
    record.set("messagingPermission", _messagingPermission);
    record.set("facebookIncentPaid", facebookIncentPaid);
    record.set("friendCount", friendCount);
    record.set("followerCount", followerCount);
    record.set("followingIds", toValue(following));
    record.set("blockedUsers", toValue(_blockedUsers));
    Value trophies = Value::record();
    for (const auto& [tier, count] : karmaTrophies)
        trophies.set(tier, count);
    record.set("karmaTrophies", trophies);
    if (!lastContestEntryInfo.isNothing())
        record.set("lastContestEntryInfo", lastContestEntryInfo.copy());
}

void PlayerProfile::restore(const Value& saved, const RestoreContext& context)
{
    profileName = toText(saved["profileName"]);
    _farmName = toText(saved["farmName"]);
    if (_farmName.empty())
        _farmName = Localization::translate("DEFAULT_FARM_NAME");
    _redOrovStatus = toText(saved["status"]);
    _population = intOr(saved, "population", 1);
    hideRedorovAvatar = truthy(saved["hideRedorovAvatar"]);
    const Value permission = saved["messagingPermission"];
    _messagingPermission = permission.isNothing() ? MESSAGING_PERMISSION_DEFAULT : toInt(permission);
    friendCount = toInt(saved["friendCount"]);
    followerCount = toInt(saved["followerCount"]);
    readValue(saved["blockedUsers"], _blockedUsers);
    karmaTrophies.clear();
    for (const auto& [tier, count] : saved["karmaTrophies"].entries())
        karmaTrophies[std::string(tier)] = toInt(count);
    lastContestEntryInfo = saved["lastContestEntryInfo"].copy();
    if (!context.isOwn)
        return;
    facebookIncentPaid = truthy(saved["facebookIncentPaid"]);
    readValue(saved["followingIds"], following);
}

} // namespace zezuvuro
