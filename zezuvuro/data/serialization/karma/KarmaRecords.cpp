#include "zezuvuro/data/serialization/karma/KarmaRecords.h"

#include "base/Convert.h"
#include "base/Doubtful.h"
#include "zezuvuro/core/social/FriendObject.h"

#include <cmath>

namespace zezuvuro {

namespace {

Value listOrEmpty(const Value& value)
{
    return value.isList() ? value.copy() : Value::list();
}

} // namespace

KarmaContestInfo::KarmaContestInfo(const Value& record)
    : contestId(toInt(record["contestId"]))
    , leaderboardId(toInt(record["leaderboardId"]))
    , cohortId(toInt(record["cohortId"]))
{
}

Value KarmaContestInfo::serialize() const
{
    return Value::record({{"contestId", contestId}, {"leaderboardId", leaderboardId}, {"cohortId", cohortId}});
}

LeaderboardEntryInfo::LeaderboardEntryInfo(const Value& record)
    : uid(toInt(record["uid"]))
    , name(toText(record["name"]))
    , karma(finiteNumber(record["karma"]))
    , tier(textOr(record, "tier", "none"))
    , picture(toText(record["picture"]))
    , rank(toInt(record["rank"]))
{
    if (!record.has("platform"))
        return;
    platform = toText(record["platform"]);
    platformId = toText(record["platformId"]);
    outOfDate = FriendObject::isOutOfDate(record);
    hasCrown = truthy(record["hasCrown"]);
    hideRedorovAvatar = truthy(record["hideRedorovAvatar"]);
}

Value LeaderboardEntryInfo::serialize() const
{
    return Value::record(
        {{"name", name}, {"karma", karma}, {"tier", tier}, {"picture", picture}, {"rank", rank}, {"uid", uid}});
}

KarmaContestResultInfo::KarmaContestResultInfo(const Value& record)
    : contest(record)
    , tier(textOr(record, "tier", "none"))
    , rank(toInt(record["rank"]))
    , karma(finiteNumber(record["karma"]))
    , actions(listOrEmpty(record["actions"]))
    , rewards(listOrEmpty(record["rewards"]))
{
}

Value KarmaContestResultInfo::serialize() const
{
    Value record = contest.serialize();
    record.set("tier", tier);
    record.set("rank", rank);
    record.set("karma", karma);
    record.set("actions", actions.copy());
    record.set("rewards", rewards.copy());
    return record;
}

} // namespace zezuvuro
