// What players see of each other: farms, names, friends, followers and blocks.
#include "backend/services/Service.h"
#include "backend/social/PendingActions.h"
#include "backend/untrusted.h"
#include "base/Json.h"

namespace backend {

using base::Error;

namespace {

/// More than any list of the game asks for.
constexpr int maxAskedPlayers = 500;
/// The most that the social platform allows.
constexpr std::size_t maxSocialFriends = 5000;

/// A game that shows only a shop asks for that key alone.
Value onlyAskedKeys(const Call& call, const Value& record)
{
    const Value keys = call.json("keys");
    if (!keys.isList())
        return record;
    Value part = Value::record();
    for (const Value& key : keys.items())
        if (key.isText() && record.has(key.text()))
            part.set(key.text(), record[key.text()]);
    return part;
}

Value zodavsFarm(const Call& call)
{
    return Value::record({{"uid", zodavUid}, {"platform", "dravik"}, {"platformId", "zodav"}, {"firstName", "Zodav"},
        {"picture", "ZodavProfilePic"}, {"userData", recordForVisitor(call.recordOf(zodavUid), 0)}});
}

Value playersFarm(const Call& call, int uid)
{
    const int visitor = call.caller().uid;
    const PublicProfile owner = Profiles(call.database()).find(uid, visitor).value();
    Value record = recordForVisitor(call.recordOf(uid), visitor);
    const Value summary = owner.summary();
    for (const char* key : {"profileName", "farmName", "status", "level", "population", "followerCount"})
        if (record.has(key) || truthy(summary[key]))
            record.set(key, summary[key]);

    // The game counts its help under the id that it asked for.
    Value farm = owner.identity();
    farm.set("platform", call.form["friendPlatform"]);
    farm.set("platformId", call.form["friendPlatformId"]);
    farm.set("userData", onlyAskedKeys(call, record));
    return farm;
}

std::string getFriendData(const Call& call)
{
    const std::optional<int> uid = call.friendUid();
    if (!uid) // The game must not ask its player to try again.
        return toJson(Value::record({{"error", "This player is unknown here."}, {"isFarmGone", true}}));
    return toJson(Value::record({{"friendData", *uid == zodavUid ? zodavsFarm(call) : playersFarm(call, *uid)},
        {"pendingActions", PendingActions(call.database(), call.nowMillis).openOn(*uid, call.caller().uid)}}));
}

// Lists

Value followers(const Call& call)
{
    Profiles profiles(call.database());
    const int uid = call.caller().uid;
    return profiles.summaries(profiles.followersOf(uid), uid);
}

Value following(const Call& call)
{
    Profiles profiles(call.database());
    const int uid = call.caller().uid;
    return profiles.summaries(profiles.followedBy(uid), uid);
}

std::string getFollowers(const Call& call)
{
    return toJson(Value::record({{"followers", followers(call)}}));
}

std::string getFollowing(const Call& call)
{
    return toJson(Value::record({{"following", following(call)}}));
}

std::string getFriendsData(const Call& call)
{
    Profiles profiles(call.database());
    const int uid = call.caller().uid;
    std::vector<std::string> ids;
    for (const Value& asked : call.json("friends").items())
        if (ids.size() < maxSocialFriends)
            ids.push_back(toText(member(asked, "platform_id")));
    Value installed = Value::record();
    std::vector<int> friends;
    for (const auto& [id, found] : call.players.uidsOfLogins(socialPlatform, ids, maxAskedPlayers)) {
        friends.push_back(found);
        installed.set(base::concat({socialPlatform, "::", id}), profiles.find(found, uid)->summary());
    }
    call.database().inTransaction([&] { profiles.setFriends(uid, friends); });
    return toJson(Value::record({{"installedFriends", installed}, {"followers", followers(call)},
        {"following", following(call)}, {"zodavFriends", profiles.count()}}));
}

std::string getUserSummaries(const Call& call)
{
    std::vector<int> uids = idsIn(call.json("uids"));
    uids.resize(std::min(uids.size(), std::size_t(maxAskedPlayers)));
    return toJson(Value::record({{"users", Profiles(call.database()).summaries(uids, call.caller().uid)}}));
}

// Following and blocking

std::string addFollower(const Call& call)
{
    Profiles profiles(call.database());
    const int uid = call.caller().uid, target = call.integer("followingId");
    if (target == uid || !profiles.find(target, uid))
        throw Error("This player cannot be followed.");
    if (!profiles.follows(uid, target) && std::ssize(profiles.followedBy(uid)) >= Rules(call.content).followingLimit())
        throw Error("You cannot follow any more players.");
    profiles.follow(uid, target);
    return toJson(Value::record({{"userToFollow", profiles.find(target, uid)->summary()},
        {"followedUids", base::toValue(profiles.followedBy(uid))}}));
}

std::string removeFollower(const Call& call)
{
    Profiles(call.database()).unfollow(call.caller().uid, call.integer("followingId"));
    return R"({"removeSuccess":true})";
}

std::string blockReason(const Call& call)
{
    Profiles profiles(call.database());
    const int uid = call.caller().uid, target = call.integer("target");
    if (call.integer("block") != 0)
        profiles.block(uid, target, call.form.textOr("reason", ""), call.form.textOr("comment", ""));
    else
        profiles.unblock(uid, target);
    return "{}";
}

// Names

std::string getUserByName(const Call& call)
{
    Profiles profiles(call.database());
    const std::optional<int> uid = profiles.uidOfName(base::toLowerCase(call.form["profileName"]));
    return uid ? toJson(Value::record({{"user", profiles.find(*uid, call.caller().uid)->summary()}})) : "{}";
}

std::string addProfileName(const Call& call)
{
    const std::string name = base::toLowerCase(call.form["profileName"]);
    const bool isAdded =
        Rules(call.content).isAllowedName(name) && Profiles(call.database()).claimName(call.caller().uid, name);
    return toJson(Value::record({{"profileNameAdded", isAdded}}));
}

} // namespace

ServiceTable socialServices()
{
    static constexpr Service services[] = {
        {"service/getFriendData", getFriendData},
        {"service/getFriendsData", getFriendsData},
        {"service/getFollowers", getFollowers},
        {"service/getFollowing", getFollowing},
        {"service/getUserSummaries", getUserSummaries},
        {"service/addFollower", addFollower},
        {"service/removeFollower", removeFollower},
        {"service/blockReason", blockReason},
        {"service/getUserByName", getUserByName},
        {"service/addProfileName", addProfileName},
    };
    return services;
}

} // namespace backend
