#pragma once

#include "backend/Database.h"
#include "backend/PublicView.h"
#include "backend/social/Rules.h"

#include <vector>

namespace backend {

/// What players know of each other: names, summaries, who follows and who blocks whom.
///
/// A saved record is large, so each save leaves a small "card" of it in the table `profiles`, from which all lists are
/// made. The name and the follows are the tables' own: what a record says of them does not count.
class Profiles {
public:
    explicit Profiles(Database& database) : _database(database) {}

    /// At each load and save: takes the card and the blocks from the record. With the rules it also sees to it that
    /// nobody passes for one of the game's characters.
    void noteRecord(int uid, const Value& record, double nowMillis, const Rules* rules = nullptr);
    /// For the requests that a running game makes by itself: friends see that the player is there.
    void notePlaying(int uid, double nowMillis);
    /// Writes the name and the followed ids into a record that its owner loads.
    void completeRecord(int uid, Value record);

    std::optional<PublicProfile> find(int uid, int viewerUid);
    /// In the order of the uids; unknown ones are left out.
    std::vector<PublicProfile> findAll(const std::vector<int>& uids, int viewerUid);
    /// The same as a list of summaries.
    Value summaries(const std::vector<int>& uids, int viewerUid);
    int count() { return static_cast<int>(_database.numberOf("SELECT count(*) FROM profiles")); }

    /// Empty until the player has claimed one.
    std::string nameOf(int uid);
    std::optional<int> uidOfName(std::string_view name);
    /// A player gets one name for good. True also if they have this one already.
    bool claimName(int uid, std::string_view name);

    // Oldest first.
    std::vector<int> followersOf(int uid);
    std::vector<int> followedBy(int uid);
    bool follows(int uid, int target);
    void follow(int uid, int target);
    void unfollow(int uid, int target);

    /// The player's own word on who their friends on the social platform are. It only opens their own mail to those.
    void setFriends(int uid, const std::vector<int>& friends);
    bool isFriendOf(int uid, int target);

    bool blocks(int uid, int target);
    void block(int uid, int target, std::string_view reason, std::string_view comment);
    void unblock(int uid, int target);

private:
    Database& _database;
};

} // namespace backend
