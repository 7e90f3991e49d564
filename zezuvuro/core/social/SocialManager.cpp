#include "zezuvuro/core/social/SocialManager.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/Corvex.h"
#include "corvex/utils/Debugger.h"
#include "corvex/utils/Localization.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/backend/requestAsPlayer.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/asMap.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"

#include <algorithm>

namespace zezuvuro {

namespace {

using Friends = SocialManager::Friends;

Ref<FriendObject> findByUid(const Friends& list, int uid)
{
    const auto found = std::ranges::find_if(list, [&](const Ref<FriendObject>& each) { return each->uid() == uid; });
    return found == list.end() ? nullptr : *found;
}

/// A list that the reply lacks stays as it is.
void readList(const Value& summaries, Friends& list)
{
    if (summaries.isNothing())
        return;
    list.clear();
    for (const auto& [key, summary] : asMap(summaries).entries())
        if (summary.isRecord())
            list.push_back(FriendObject::fromSummary(summary));
}

bool isFollowedInRecord(int uid)
{
    return std::ranges::count(CoreEngine::playerInfo()->following, uid) > 0;
}

/// Logs the failure, and then calls `next`.
Backend::Reply logging(std::string_view what, Callback<> next)
{
    return unowned([what = std::string(what), next](const Response& response) mutable {
        Debugger::logWarning("SocialManager", "Error ", what, ": ", response.error().value_or(""));
        next.callOnce();
    });
}

Callback<> answeringFalse(Callback<void(bool)> callback)
{
    return unowned([callback]() mutable { callback.callOnce(false); });
}

Value zodavSocialRecord()
{
    return Value::record(
        {{"platform_id", PlayerInfo::ZODAV_PLATFORM_ID}, {"name", "Zodav"}, {"profilePic", "ZodavProfilePic"}});
}

} // namespace

SocialManager::SocialManager() : _zodav(make<FriendObject>()), _friends{_zodav}
{
    _zodav->loadSocialData(zodavSocialRecord());
}

void SocialManager::setup()
{
    setUpPlatform();
    fillZodav();
}

void SocialManager::fillZodav()
{
    Value social = zodavSocialRecord();
    social.set("platform", Corvex::platformProperties().platformName);
    _zodav->loadSocialData(social);
    _zodav->loadUserData(Value::record({{"uid", 0}, {"level", 51}, {"status", Localization::translate("ZODAV_STATUS")},
        {"lastPlayed", CoreEngine::currentTime().seconds()}, {"farmName", Localization::translate("ZODAV_FARM_NAME")},
        {"population", 420}}));
}

void SocialManager::reset()
{
    _onLoginSuccess = {};
    _onLoginFailure = {};
    _onReauthorized = {};
    _onPermissions = {};
    _switchSaveBlock = nullptr;
    _followers.clear();
    _following.clear();
}

// Loading the lists

void SocialManager::updateFriends(Callback<void(bool)> onDone)
{
    const auto onReply = [this, onDone](const device::SocialPlatform::GraphReply& reply) {
        if (!reply.error)
            takePlatformFriends(reply.data);
        updateFriendsUserData(onDone);
    };
    const bool isAsked = checkAuth() && checkPermissions()
        && platform().requestGraph(
            {.path = "/me/friends",
                .fields = {"id", "name", "first_name", "last_name", "picture.type(normal)", "installed"},
                .parameters = Value::record({{"limit", TweakableData::getRedorovFriendsLimit()}})},
            {this, onReply});
    if (!isAsked)
        updateFriendsUserData(onDone);
}

void SocialManager::takePlatformFriends(const Value& entries)
{
    _platformFriends.clear();
    for (const Value& entry : entries.items()) {
        Value record = asMap(entry).copy();
        record.set("platform", Corvex::platformProperties().socialPlatformName);
        record.set("platform_id", record["id"]);
        record.set("profilePic", asMap(asMap(record["picture"])["data"])["url"]);
        _platformFriends.push_back(make<FriendObject>());
        _platformFriends.back()->loadSocialData(record);
    }
}

void SocialManager::updateFriendsUserData(Callback<void(bool)> onDone)
{
    Friends asked{_zodav};
    asked.insert(asked.end(), _platformFriends.begin(), _platformFriends.end());
    Value ids = Value::list();
    for (const Ref<FriendObject>& each : asked)
        ids.push(Value::record(
            {{"platform_id", each->platformId()}, {"platform", Corvex::platformProperties().socialPlatformName}}));
    requestAsPlayer("service/getFriendsData", Value::record({{"accessToken", getAuthToken()}, {"friends", ids}}),
        {this,
            [this, onDone](const Response& response) mutable {
                onFriendsLoadSuccess(asMap(response.params()));
                onDone.callOnce(true);
            }},
        logging("getting friends data", answeringFalse(onDone)));
}

void SocialManager::onFriendsLoadSuccess(const Value& reply)
{
    if (!reply["installedFriends"].isNothing()) {
        const Value installed = asMap(reply["installedFriends"]);
        _friends = {_zodav};
        for (const Ref<FriendObject>& each : _platformFriends) {
            const Value summary = installed[concat({each->platform(), "::", each->platformId()})];
            if (!summary.isRecord())
                continue;
            each->loadUserData(summary);
            _friends.push_back(each);
        }
    }
    readList(reply["followers"], _followers);
    readList(reply["following"], _following);
    _zodavFriends = toInt(reply["zodavFriends"]);

    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    if (!player) // A screen has asked while it left for a restart.
        return;
    player->friendCount = static_cast<int>(_friends.size());
    player->followerCount = static_cast<int>(_followers.size());
    flagForSave();
}

void SocialManager::updateFollowers(Callback<> onComplete, Callback<> onFailed)
{
    updateList("service/getFollowers", "followers", _followers, onComplete, onFailed);
}

void SocialManager::updateFollowing(Callback<> onComplete, Callback<> onFailed)
{
    updateList("service/getFollowing", "following", _following, onComplete, onFailed);
}

void SocialManager::updateList(
    std::string_view service, std::string_view key, Friends& list, Callback<> onComplete, Callback<> onFailed)
{
    requestAsPlayer(service, Value::record(),
        {this,
            [key, &list, onComplete](const Response& response) mutable {
                readList(asMap(response.params())[key], list);
                onComplete.callOnce();
            }},
        logging(concat({"getting the ", key}), onFailed));
}

// Searching the lists

bool SocialManager::isFriend(int uid) const
{
    return findByUid(_friends, uid) != nullptr;
}

bool SocialManager::isFollower(int uid) const
{
    return findByUid(_followers, uid) != nullptr;
}

bool SocialManager::isFollowing(int uid) const
{
    return findByUid(_following, uid) || isFollowedInRecord(uid);
}

Ref<FriendObject> SocialManager::getFriendByPlatformId(std::string_view id) const
{
    for (const Friends* list : {&_friends, &_followers, &_following})
        for (const Ref<FriendObject>& each : *list)
            if (!id.empty() && each->platformId() == id)
                return each;
    return nullptr;
}

Ref<FriendObject> SocialManager::getFriendByUid(int uid) const
{
    return uid > 0 ? findExistingFriendData(uid) : nullptr;
}

Ref<FriendObject> SocialManager::findExistingFriendData(int uid) const
{
    for (const Friends* list : {&_friends, &_followers, &_following})
        if (Ref<FriendObject> found = findByUid(*list, uid))
            return found;
    return nullptr;
}

// Other players

void SocialManager::followUser(int uid, Callback<void(bool)> callback)
{
    if (uid < 1)
        throw Error("invalid uid for followUser");
    const auto onAnswer = [this, uid, callback](const Response& response) mutable {
        const Value reply = asMap(response.params()), summary = reply["userToFollow"];
        if (summary.isRecord() && !isFollowedInRecord(uid)) {
            if (!findByUid(_following, uid))
                _following.push_back(FriendObject::fromSummary(summary));
            CoreEngine::playerInfo()->following.push_back(uid);
            if (const Value uids = reply["followedUids"]; uids.isList()) // Older backends do not send it.
                readValue(uids, CoreEngine::playerInfo()->following);    // Without deleted players.
            sendAnalytic(make<FollowEvent>("follow", numberToText(uid)));
            SaveManager::instance()->save(true);
        }
        callback.callOnce(true);
    };
    requestAsPlayer("service/addFollower", Value::record({{"followingId", uid}}), {this, onAnswer},
        logging("following user", answeringFalse(callback)));
}

void SocialManager::unfollowUser(int uid, Callback<void(bool)> callback)
{
    if (uid < 1)
        throw Error("invalid uid for unfollowerUser");
    const auto onAnswer = [this, uid, callback](const Response& response) mutable {
        const bool isRemoved = truthy(asMap(response.params())["removeSuccess"]);
        if (isRemoved && isFollowing(uid)) {
            std::erase(_following, findByUid(_following, uid));
            std::erase(CoreEngine::playerInfo()->following, uid);
            sendAnalytic(make<FollowEvent>("unfollow", numberToText(uid)));
            SaveManager::instance()->save(true);
        }
        callback.callOnce(isRemoved);
    };
    requestAsPlayer("service/removeFollower", Value::record({{"followingId", uid}}), {this, onAnswer},
        logging("unfollowing user", answeringFalse(callback)));
}

void SocialManager::updateUser(const Ref<FriendObject>& user, Callback<> onDone)
{
    if (user->uid() < 1)
        return onDone.callOnce();
    const auto onReply = [this, user, onDone](const Response& response) mutable {
        const Value users = asMap(response.params())["users"];
        for (const Value& summary : users.items())
            if (toInt(asMap(summary)["uid"]) == user->uid()) {
                user->platformId().empty() ? user->loadSummary(summary) : user->loadUserData(summary);
                noteWhetherFollower(user, summary);
            }
        if (users.isList() && users.size() == 0) {
            user->noteGone();
            noteWhetherFollower(user, Value::record());
        }
        onDone.callOnce();
    };
    Backend::instance()->request("service/getUserSummaries",
        Value::record({{"uids", Value::list({numberToText(user->uid())})}}), {this, onReply}, {this, onReply});
}

Ref<FriendObject> SocialManager::readUser(const Value& summary)
{
    const Ref<FriendObject> user = FriendObject::fromSummary(summary);
    noteWhetherFollower(user, summary);
    return user;
}

void SocialManager::noteWhetherFollower(const Ref<FriendObject>& user, const Value& summary)
{
    const bool follows = truthy(summary["followsYou"]);
    if (follows == isFollower(user->uid()))
        return;
    if (follows)
        _followers.push_back(user);
    else
        std::erase(_followers, findByUid(_followers, user->uid()));
}

void SocialManager::getUserByName(const std::string& username, Callback<void(const Ref<FriendObject>&)> onFound,
    Callback<> onNotFound, Callback<> onFailed)
{
    const auto onAnswer = [this, onFound, onNotFound](const Response& response) mutable {
        if (const Value user = asMap(response.params())["user"]; user.isRecord())
            onFound.callOnce(readUser(user));
        else
            onNotFound.callOnce();
    };
    Backend::instance()->request("service/getUserByName", Value::record({{"profileName", username}}), {this, onAnswer},
        logging("getting user", onFailed));
}

void SocialManager::blockUser(int userId, const std::string& reason, const std::string& comment)
{
    if (userId < 1)
        return;
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    player->setBlockedUser(userId, true);
    Backend::instance()->request("service/blockReason",
        Value::record({{"block", true}, {"target", userId}, {"user", player->internalId()}, {"reason", reason},
            {"comment", comment}}));
}

void SocialManager::unblockUser(int userId)
{
    if (userId < 1)
        return;
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    Backend::instance()->request(
        "service/blockReason", Value::record({{"block", false}, {"target", userId}, {"user", player->internalId()}}));
    player->setBlockedUser(userId, false);
}

} // namespace zezuvuro
