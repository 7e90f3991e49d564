#include "backend/social/Profiles.h"

#include "backend/untrusted.h"
#include "base/Json.h"

#include <algorithm>

namespace backend {

namespace {

using Query = Database::Query;

constexpr int maxLevel = 99;
constexpr std::size_t maxFarmNameLength = 24;
constexpr std::size_t maxStatusLength = 80;
constexpr std::size_t maxHelpRequests = 50;
constexpr std::size_t maxCommentLength = 1000;
/// Only so many followers of a player are listed, the newest, and counted.
constexpr int maxFollowers = 5000;

/// When the plant of a help request is grown and needs no more water, in Unix seconds.
double endOfGrowth(const Value& record, const Value& request)
{
    constexpr double notInSight = 1e12; // It is paused.
    const Value floor = element(record["growOpFloors"], toInt(member(request, "floorIndex")));
    const Value plot = element(member(floor, "plotList"), toInt(member(request, "plotIndex")));
    const Value end = member(plot, "growCountdown");
    return end.isRecord() ? notInSight : finiteNumber(end);
}

Value cardOf(const Value& record)
{
    Value helpRequests = Value::record();
    for (const Value& request : member(record["socialActions"], "helpRequests").items())
        if (helpRequests.size() < maxHelpRequests)
            helpRequests.set(helpCheckId(request), endOfGrowth(record, request));
    const Value permission = record["messagingPermission"];
    return Value::record({{"farmName", cutLine(toText(record["farmName"]), maxFarmNameLength)},
        {"status", cutLine(toText(record["status"]), maxStatusLength)},
        {"level", std::clamp(toInt(record["level"]), 0, maxLevel)},
        {"population", std::max(0, toInt(record["population"]))},
        {"friendCount", std::max(0, toInt(record["friendCount"]))},
        {"messagingPermission", permission.isNothing() ? Value(nullptr) : Value(toInt(permission))},
        {"hasCrown", toInt(member(record["karmaTrophies"], "emerald")) > 0},
        {"hideRedorovAvatar", truthy(record["hideRedorovAvatar"])}, {"helpRequests", helpRequests}});
}

std::string jsonList(const std::vector<int>& numbers)
{
    return toJson(base::toValue(numbers));
}

std::vector<int> firstColumn(Query query)
{
    std::vector<int> numbers;
    while (query.next())
        numbers.push_back(query.integer(0));
    return numbers;
}

} // namespace

void Profiles::noteRecord(int uid, const Value& record, double nowMillis, const Rules* rules)
{
    Value card = cardOf(record);
    card.set("hasReservedName", rules && rules->isReservedName(base::toLowerCase(card["farmName"].text())));
    _database.run("UPDATE profiles SET card = ?, playedAt = ? WHERE uid = ?", toJson(card), nowMillis, uid);
    const std::vector<int> blocked = idsIn(record["blockedUsers"]);
    _database.run(
        "DELETE FROM blocks WHERE uid = ? AND target NOT IN (SELECT value FROM json_each(?))", uid, jsonList(blocked));
    _database.run("INSERT OR IGNORE INTO blocks (uid, target) SELECT ?, uid FROM json_each(?) CROSS JOIN profiles "
                  "ON uid = value",
        uid, jsonList(blocked));
}

void Profiles::notePlaying(int uid, double nowMillis)
{
    _database.run("UPDATE profiles SET playedAt = ? WHERE uid = ?", nowMillis, uid);
}

void Profiles::completeRecord(int uid, Value record)
{
    const std::string name = nameOf(uid);
    const std::vector<int> followed = followedBy(uid);
    std::vector<int> savedFollowed;
    base::readValue(record["followingIds"], savedFollowed);
    if (toText(record["profileName"]) == name && savedFollowed == followed)
        return;
    record.set("profileName", name.empty() ? Value(nullptr) : Value(name));
    record.set("followingIds", base::toValue(followed));
}

// Summaries

std::vector<PublicProfile> Profiles::findAll(const std::vector<int>& uids, int viewerUid)
{
    Query rows(_database, R"(
        SELECT p.uid, p.name, p.playedAt, p.card,
            (SELECT count(*) FROM (SELECT 1 FROM follows WHERE target = p.uid LIMIT ?3)),
            EXISTS (SELECT 1 FROM blocks WHERE uid = p.uid AND target = ?1),
            (SELECT ifnull(max(request.value), -1) FROM json_each(p.card, '$.helpRequests') AS request
                WHERE NOT EXISTS (SELECT 1 FROM actions WHERE farm = p.uid AND checkId = request.key AND isOpen)),
            EXISTS (SELECT 1 FROM follows WHERE uid = p.uid AND target = ?1),
            EXISTS (SELECT 1 FROM profiles WHERE name = lower(json_extract(p.card, '$.farmName')))
        FROM json_each(?2) AS asked CROSS JOIN profiles AS p ON p.uid = asked.value)",
        viewerUid, jsonList(uids), maxFollowers);
    std::vector<PublicProfile> profiles;
    while (rows.next())
        profiles.push_back({.uid = rows.integer(0),
            .profileName = rows.text(1),
            .playedAtMillis = rows.number(2),
            .card = base::parseJson(rows.text(3)),
            .followerCount = rows.integer(4),
            .blockedViewer = rows.integer(5) ? viewerUid : 0,
            .followsViewer = rows.integer(7) != 0,
            .helpUntil = rows.number(6),
            .isFarmNamedLikePlayer = rows.integer(8) != 0});
    return profiles;
}

std::optional<PublicProfile> Profiles::find(int uid, int viewerUid)
{
    const std::vector<PublicProfile> found = findAll({uid}, viewerUid);
    return found.empty() ? std::nullopt : std::optional(found.front());
}

Value Profiles::summaries(const std::vector<int>& uids, int viewerUid)
{
    Value list = Value::list();
    for (const PublicProfile& profile : findAll(uids, viewerUid))
        list.push(profile.summary());
    return list;
}

// Names

std::string Profiles::nameOf(int uid)
{
    Query found(_database, "SELECT name FROM profiles WHERE uid = ?", uid);
    return found.next() ? found.text(0) : "";
}

std::optional<int> Profiles::uidOfName(std::string_view name)
{
    Query found(_database, "SELECT uid FROM profiles WHERE name = ?", name);
    return found.next() ? std::optional(found.integer(0)) : std::nullopt;
}

bool Profiles::claimName(int uid, std::string_view name)
{
    _database.run("UPDATE OR IGNORE profiles SET name = ? WHERE uid = ? AND name IS NULL", name, uid);
    return nameOf(uid) == name;
}

// Follows, friends and blocks

std::vector<int> Profiles::followersOf(int uid)
{
    return firstColumn(Query(_database,
        "SELECT uid FROM (SELECT rowid AS place, uid FROM follows WHERE target = ? ORDER BY rowid DESC LIMIT ?) "
        "ORDER BY place",
        uid, maxFollowers));
}

std::vector<int> Profiles::followedBy(int uid)
{
    return firstColumn(Query(_database, "SELECT target FROM follows WHERE uid = ? ORDER BY rowid", uid));
}

bool Profiles::follows(int uid, int target)
{
    return Query(_database, "SELECT 1 FROM follows WHERE uid = ? AND target = ?", uid, target).next();
}

void Profiles::follow(int uid, int target)
{
    _database.run("INSERT OR IGNORE INTO follows VALUES (?, ?)", uid, target);
}

void Profiles::unfollow(int uid, int target)
{
    _database.run("DELETE FROM follows WHERE uid = ? AND target = ?", uid, target);
}

void Profiles::setFriends(int uid, const std::vector<int>& friends)
{
    _database.run("DELETE FROM friends WHERE uid = ?", uid);
    _database.run("INSERT OR IGNORE INTO friends SELECT ?, value FROM json_each(?)", uid, jsonList(friends));
}

bool Profiles::isFriendOf(int uid, int target)
{
    return Query(_database, "SELECT 1 FROM friends WHERE uid = ? AND target = ?", uid, target).next();
}

bool Profiles::blocks(int uid, int target)
{
    return Query(_database, "SELECT 1 FROM blocks WHERE uid = ? AND target = ?", uid, target).next();
}

void Profiles::block(int uid, int target, std::string_view reason, std::string_view comment)
{
    _database.run("INSERT OR REPLACE INTO blocks SELECT ?, uid, ?, ? FROM profiles WHERE uid = ?", uid,
        cutText(reason, maxCommentLength), cutText(comment, maxCommentLength), target);
}

void Profiles::unblock(int uid, int target)
{
    _database.run("DELETE FROM blocks WHERE uid = ? AND target = ?", uid, target);
}

} // namespace backend
