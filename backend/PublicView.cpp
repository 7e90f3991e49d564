#include "backend/PublicView.h"

#include "backend/untrusted.h"
#include "base/Words.h"

#include <charconv>
#include <span>

namespace backend {

namespace {

constexpr std::string_view visibleKeys[] = {
    // The record's form
    "dataTransform", "disableSplitWorkerFiles", "disableSplitDecorationFiles",
    // The profile
    "profileName", "farmName", "status", "population", "level", "experience", "followerCount", "friendCount",
    "messagingPermission", "hideRedorovAvatar", "karma", "karmaTrophies", "lastContestEntryInfo",
    // The farm
    "plotList", "contraptions", "workers", "lastWorkerId", "gizmos", "upgradeCards", "dispensary", "workshop",
    "vehicles", "stashLevel", "storageLevel", "decorationStorageLevel", "workerStorageLevel", "busStopLevel",
    // The grow room
    "growOpFloors", "plantMasteries", "mysterySeedCount", "emeraldPot",
    // Not shown, but read from every record
    "dailyRewardChain", "dailyRewardPosition", "nextRewardTime", "lastDailyRewardReceivedTime", "currentDateAdjustment",
    "newsLastMessageId", "hasAcceptedTermsOfService", "lastViewedStoreContentsId", "firstActionPending", "crossPromo"};

/// Without "helpedMeFriendIds" and "friendActions", which name other players.
constexpr std::string_view visibleSocialActionKeys[] = {
    "helpRequests", "nextRequestAvailable", "friendHelpActions", "friendActionsReset"};

/// What every farm is called until its owner changes it.
constexpr const char* newFarmName = "Grandma's Old Farm";

Value pick(const Value& record, std::span<const std::string_view> keys)
{
    Value picked = Value::record();
    for (const std::string_view key : keys)
        if (record.has(key))
            picked.set(key, record[key]);
    return picked;
}

/// Visitors learn whether they are blocked themselves, but not who else is.
Value blocksOf(const Value& blockedUsers, int visitorUid)
{
    if (blockedUsers.isList())
        for (const Value& blocked : blockedUsers.items())
            if (toNumber(blocked) == visitorUid)
                return Value::list({visitorUid});
    return Value::list();
}

} // namespace

std::optional<int> uidOfPublicId(std::string_view platform, std::string_view id)
{
    int uid = 0;
    std::from_chars(id.data(), id.data() + id.size(), uid);
    if (platform != publicPlatform || std::to_string(uid) != id)
        return {};
    return uid;
}

std::string PublicProfile::name() const
{
    if (!profileName.empty())
        return base::capitalizeWords(profileName);
    return isFarmNamedLikePlayer || truthy(card["hasReservedName"]) ? newFarmName : toText(card["farmName"]);
}

std::string avatarOf(int uid)
{
    constexpr int avatarCount = 12; // The game has the pictures "avatar1" and so on.
    return "avatar" + std::to_string(uid % avatarCount + 1);
}

bool PublicProfile::hidesAvatar() const
{
    return truthy(card["hideRedorovAvatar"]);
}

Value PublicProfile::summary() const
{
    Value summary = Value::record({{"uid", uid}, {"platform", publicPlatform}, {"platform_id", platformId()},
        {"profilePic", picture()}, {"name", name()}, {"firstName", name()}, {"lastName", ""},
        {"profileName", profileName}, {"followerCount", followerCount}, {"lastPlayed", playedAtMillis / 1000},
        {"needsHelp", helpUntil >= 0}, {"helpUntil", helpUntil}, {"followsYou", followsViewer}, {"outOfDate", false},
        {"blockedUsers", blockedViewer ? Value::list({blockedViewer}) : Value::list()}});
    for (const char* key : {"farmName", "status", "level", "population", "friendCount", "messagingPermission",
             "hasCrown", "hideRedorovAvatar"})
        summary.set(key, card[key]);
    return summary;
}

Value PublicProfile::identity() const
{
    return Value::record({{"uid", uid}, {"platform", publicPlatform}, {"platformId", platformId()},
        {"platforms", Value::record()}, {"firstName", name()}, {"lastName", ""}, {"picture", picture()}});
}

Value PublicProfile::badge(std::string_view pictureKey) const
{
    return Value::record({{"name", name()}, {"platform", publicPlatform}, {"platformId", platformId()},
        {pictureKey, picture()}, {"hasCrown", truthy(card["hasCrown"])}, {"hideRedorovAvatar", hidesAvatar()}});
}

std::string helpCheckId(const Value& request)
{
    return base::concat({"helpPlant_", toInt(member(request, "floorIndex")), ":", toInt(member(request, "plotIndex"))});
}

Value recordForVisitor(const Value& record, int visitorUid)
{
    Value visible = pick(record, visibleKeys);
    if (const Value actions = record["socialActions"]; actions.isRecord())
        visible.set("socialActions", pick(actions, visibleSocialActionKeys));
    visible.set("blockedUsers", blocksOf(record["blockedUsers"], visitorUid));
    return visible;
}

} // namespace backend
