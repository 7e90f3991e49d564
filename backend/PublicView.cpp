#include "backend/PublicView.h"

#include "base/Convert.h"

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

Value publicIdentity(int uid, const Value& record)
{
    std::string name = toText(record["profileName"]);
    if (name.empty())
        name = toText(record["farmName"]);
    constexpr int avatarCount = 12; // The game has the pictures "avatar1" and so on.
    const std::string picture = "avatar" + std::to_string(uid % avatarCount + 1);
    return Value::record({{"uid", uid}, {"platform", publicPlatform}, {"platformId", std::to_string(uid)},
        {"platforms", Value::record()}, {"firstName", name}, {"lastName", ""}, {"picture", picture}});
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
