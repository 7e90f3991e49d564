#pragma once

#include "base/Value.h"

#include <string>

namespace zezuvuro {

using namespace base;

/// Names a contest, and the group of players whom the own one competes with.
struct KarmaContestInfo {
    KarmaContestInfo() = default;
    explicit KarmaContestInfo(const Value& record);
    Value serialize() const;

    int contestId = -1;
    int leaderboardId = -1;
    int cohortId = -1;
};

/// One line of a leaderboard.
struct LeaderboardEntryInfo {
    LeaderboardEntryInfo() = default;
    explicit LeaderboardEntryInfo(const Value& record);
    /// Leaves out the platform and what follows it.
    Value serialize() const;

    int uid = 0;
    std::string name;
    double karma = 0;
    std::string tier = "none";
    std::string picture;
    int rank = 0; ///< From 0.
    std::string platform;
    std::string platformId;
    bool outOfDate = false;
    bool hasCrown = false;
    bool hideRedorovAvatar = false;
};

/// How a finished contest went for the player.
struct KarmaContestResultInfo {
    explicit KarmaContestResultInfo(const Value& record);
    Value serialize() const;

    KarmaContestInfo contest;
    std::string tier;
    int rank = 0; ///< From 0.
    double karma = 0;
    Value actions; ///< A list of {"id", "icon", "karmaEarned"}.
    Value rewards; ///< A list of {"type", "item", "quantity"}.
};

} // namespace zezuvuro
