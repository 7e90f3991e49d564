#pragma once

#include "backend/social/Profiles.h"
#include "backend/social/Rules.h"

namespace backend {

/// The karma contests, as content/contests.json dates them.
///
/// Contest n starts n periods after the first, and the listed contests take turns. So no timer runs, and a backend that
/// was off for weeks is right at once. The table `entries` has each player's group and karma, and `contests` the
/// actions and tiers of each contest as they were when it began: whoever takes part keeps them, whatever is listed by
/// now.
class Contests {
public:
    Contests(Database& database, const Content& content, double nowMillis);

    /// At each save: counts the karma of the running contest, and notes which results the record has.
    void noteSave(int uid, const Value& record);
    /// For the reply to a load or save of this record. Enters the player into the running contest if they may take
    /// part.
    Value contestData(int uid, const Value& record);
    /// The player's own group in rank order; empty if they have not entered.
    Value leaderboard(int uid, int contestId);

private:
    bool hasCalendar() const;
    int latestId() const;
    double startSeconds(int contestId) const;
    double endSeconds(int contestId) const;
    bool isRunning(int contestId) const;
    /// Of a contest that has begun.
    Value definitionOf(int contestId);

    /// Returns the player's group.
    int enter(int uid, int contestId);
    void describeRunning(Value& data, int uid, int heldId);
    void addOldestResult(Value& data, int uid);

    Database& _database;
    Rules _rules;
    Value _calendar;
    double _nowMillis;
};

} // namespace backend
