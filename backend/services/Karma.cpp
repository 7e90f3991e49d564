// The leaderboards of the karma contests. All else about a contest travels with loads and saves.
#include "backend/services/Service.h"
#include "backend/social/Contests.h"
#include "base/Json.h"

namespace backend {

namespace {

std::string retrieveLeaderboard(const Call& call)
{
    const Value lines = Contests(call.database(), call.content, call.nowMillis)
                            .leaderboard(call.caller().uid, call.integer("contestId"));
    return toJson(Value::record({{"leaderboard", lines}, {"leaderboardValid", lines.size() > 0}}));
}

} // namespace

ServiceTable karmaServices()
{
    static constexpr Service services[] = {
        {"service/retrieveLeaderboard", retrieveLeaderboard},
    };
    return services;
}

} // namespace backend
