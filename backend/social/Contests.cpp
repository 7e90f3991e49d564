#include "backend/social/Contests.h"

#include "backend/untrusted.h"
#include "base/Json.h"

#include <algorithm>

namespace backend {

namespace {

using Query = Database::Query;

constexpr double hourSeconds = 3600;
constexpr int noContest = -1;
constexpr int maxKarma = 999'999; // The most that a leaderboard has room for.

int heldContestId(const Value& record)
{
    const Value contest = member(record["karmaInfo"], "contest");
    return contest.isRecord() ? toInt(contest["contestId"]) : noContest;
}

/// The ids of the results that a record holds or has claimed.
Value receivedResults(const Value& karmaInfo)
{
    Value ids = Value::list();
    for (const Value& result : member(karmaInfo, "contestResults").items())
        ids.push(toInt(member(result, "contestId")));
    for (const auto& [id, time] : member(karmaInfo, "contestRewardClaimDates").entries())
        ids.push(toInt(id));
    return ids;
}

/// What the record has earned with each of the contest's actions.
Value earnings(const Value& definition, const Value& karmaInfo)
{
    Value list = Value::list();
    for (const Value& action : definition["actions"].items()) {
        int earned = 0;
        for (const Value& saved : member(karmaInfo, "karmaActions").items())
            if (member(saved, "conditionId") == action["conditionId"])
                earned = toInt(saved["karmaEarned"]);
        list.push(Value::record({{"id", action["conditionId"]}, {"icon", action["icon"]}, {"karmaEarned", earned}}));
    }
    return list;
}

/// The best tier whose share of the places and least karma are both met. The content lists the best first. Nobody
/// reaches a tier that lacks one of the two.
std::string_view tierOf(const Value& definition, int rank, int groupSize, double karma)
{
    for (const auto& [tier, rule] : definition["tiers"].entries())
        if (rank * 100 < toNumber(member(rule, "percent")) * groupSize && karma >= toNumber(member(rule, "minKarma")))
            return tier.text();
    return "none";
}

Value idsOf(int contestId, int cohortId)
{
    return Value::record({{"contestId", contestId}, {"cohortId", cohortId}, {"leaderboardId", cohortId}});
}

} // namespace

Contests::Contests(Database& database, const Content& content, double nowMillis)
    : _database(database), _rules(content), _calendar(base::parseJson(content.contests())), _nowMillis(nowMillis)
{
}

// The calendar

bool Contests::hasCalendar() const
{
    constexpr const char* numbers[] = {"firstStart", "periodHours", "lengthHours", "groupSize"};
    const auto isThere = [&](const char* key) { return _calendar[key].isNumber() && _calendar[key].number() > 0; };
    return member(_calendar, "contests").size() > 0 && std::ranges::all_of(numbers, isThere)
        && !_rules.isKarmaDisabled();
}

/// Negative before the first contest.
int Contests::latestId() const
{
    return static_cast<int>(
        std::floor((_nowMillis / 1000 - startSeconds(0)) / (_calendar["periodHours"].number() * hourSeconds)));
}

double Contests::startSeconds(int contestId) const
{
    return _calendar["firstStart"].number() + contestId * _calendar["periodHours"].number() * hourSeconds;
}

double Contests::endSeconds(int contestId) const
{
    return startSeconds(contestId) + _calendar["lengthHours"].number() * hourSeconds;
}

bool Contests::isRunning(int contestId) const
{
    return contestId >= 0 && contestId == latestId() && _nowMillis / 1000 < endSeconds(contestId);
}

Value Contests::definitionOf(int contestId)
{
    if (Query noted(_database, "SELECT definition FROM contests WHERE contestId = ?", contestId); noted.next())
        return base::parseJson(noted.text(0));
    const Value contests = _calendar["contests"];
    const Value definition = contests[static_cast<std::size_t>(contestId) % contests.size()];
    _database.run("INSERT INTO contests VALUES (?, ?)", contestId, toJson(definition));
    return definition;
}

// Loads and saves

void Contests::noteSave(int uid, const Value& record)
{
    if (!hasCalendar())
        return;
    _database.run("UPDATE entries SET isDelivered = 1 WHERE uid = ? AND NOT isDelivered "
                  "AND contestId IN (SELECT value FROM json_each(?))",
        uid, toJson(receivedResults(record["karmaInfo"])));
    if (const int id = heldContestId(record); isRunning(id))
        _database.run("UPDATE entries SET karma = ?1, actions = ?2, reachedAt = ?3 "
                      "WHERE uid = ?4 AND contestId = ?5 AND karma != ?1",
            std::clamp(toInt(record["karma"]), 0, maxKarma), toJson(earnings(definitionOf(id), record["karmaInfo"])),
            _nowMillis, uid, id);
}

Value Contests::contestData(int uid, const Value& record)
{
    Value data = Value::record();
    if (!hasCalendar()) // The contest that the player holds goes on when the calendar is back.
        return data;
    const int heldId = heldContestId(record);
    if (heldId != noContest && !isRunning(heldId))
        data.set("resetContest", true);
    if (toInt(record["level"]) < _rules.karmaLevel())
        return data;

    const int id = latestId();
    if (isRunning(id))
        data.set("currentContestEndDate", endSeconds(id));
    else
        data.set("nextContestStartDate", startSeconds(std::max(0, id + 1)));
    if (Profiles(_database).nameOf(uid).empty())
        data.set("signupAvailable", true);
    else if (isRunning(id))
        describeRunning(data, uid, heldId);
    addOldestResult(data, uid);
    return data;
}

void Contests::describeRunning(Value& data, int uid, int heldId)
{
    const int id = latestId(), cohortId = enter(uid, id);
    const Value definition = definitionOf(id);
    if (heldId != id) {
        data.set("resetContest", true); // Without it, the game would add the actions to those that it has.
        data.set("contest", idsOf(id, cohortId));
        data.set("actions", definition["actions"]);
    }
    Value rewards = Value::record(), minKarma = Value::record();
    for (const auto& [tier, rule] : definition["tiers"].entries()) {
        rewards.set(tier, member(rule, "rewards"));
        minKarma.set(tier, member(rule, "minKarma"));
    }
    data.set("rewards", rewards);
    data.set("minKarma", minKarma);
    data.set("leaderboardValid", true);
    for (const char* key : {"applyWeightingMultiplier", "eventSlotActive", "mysterySeedJobsAmount"})
        data.set(key, definition[key]);
}

int Contests::enter(int uid, int contestId)
{
    if (Query entry(_database, "SELECT cohortId FROM entries WHERE uid = ? AND contestId = ?", uid, contestId);
        entry.next())
        return entry.integer(0);
    const double newest = _database.numberOf("SELECT max(cohortId) FROM entries WHERE contestId = ?", contestId);
    const double size =
        _database.numberOf("SELECT count(*) FROM entries WHERE contestId = ? AND cohortId = ?", contestId, newest);
    const int cohortId = static_cast<int>(newest) + (size >= _calendar["groupSize"].number());
    _database.run("INSERT INTO entries (contestId, uid, cohortId, reachedAt) VALUES (?, ?, ?, ?)", contestId, uid,
        cohortId, _nowMillis);
    return cohortId;
}

void Contests::addOldestResult(Value& data, int uid)
{
    Query entry(_database,
        "SELECT contestId, cohortId, actions FROM entries WHERE uid = ? AND karma > 0 AND NOT isDelivered "
        "ORDER BY contestId",
        uid);
    if (!entry.next() || _nowMillis / 1000 < endSeconds(entry.integer(0)))
        return;
    const int id = entry.integer(0);
    for (const Value& line : leaderboard(uid, id).items()) {
        if (toInt(line["uid"]) != uid)
            continue;
        Value result = idsOf(id, entry.integer(1));
        for (const char* key : {"tier", "rank", "karma"})
            result.set(key, line[key]);
        result.set("actions", base::parseJson(entry.text(2)));
        result.set("rewards", member(member(definitionOf(id)["tiers"], line["tier"].text()), "rewards"));
        data.set("lastContestEntry", line);
        data.set("result", result);
    }
}

// Ranks

Value Contests::leaderboard(int uid, int contestId)
{
    Value lines = Value::list();
    if (!hasCalendar())
        return lines;
    std::vector<int> uids;
    std::vector<double> karmas;
    Query group(_database,
        "SELECT uid, karma FROM entries WHERE contestId = ?1 AND cohortId = "
        "(SELECT cohortId FROM entries WHERE uid = ?2 AND contestId = ?1) ORDER BY karma DESC, reachedAt, uid",
        contestId, uid);
    while (group.next()) {
        uids.push_back(group.integer(0));
        karmas.push_back(group.number(1));
    }
    if (uids.empty())
        return lines;
    const Value definition = definitionOf(contestId);
    for (const PublicProfile& player : Profiles(_database).findAll(uids, uid)) {
        const int rank = static_cast<int>(lines.size());
        const double karma = karmas[lines.size()];
        Value line = player.badge("picture");
        line.set("uid", player.uid);
        line.set("karma", karma);
        line.set("rank", rank);
        line.set("tier", tierOf(definition, rank, static_cast<int>(uids.size()), karma));
        lines.push(line);
    }
    return lines;
}

} // namespace backend
