#pragma once

#include "backend/social/Profiles.h"
#include "backend/social/Rules.h"

#include <map>

namespace backend {

/// One player's mail. Each message stands twice in the table `mail`, once for each side, so that either can trash it.
/// A conversation's id is the other player's uid.
class Mail {
public:
    Mail(Database& database, int uid) : _database(database), _profiles(database), _uid(uid) {}

    struct Message {
        int recipient;
        std::string text;
        double writtenAt; ///< By the game's clock. A repeated message has the same time.
    };
    /// Drops a message that is blank, too long or here already. Returns false if the recipient does not take it.
    bool send(const Message& message, const Rules& rules, double nowMillis);
    void trash(int other, double untilMillis);
    void markRead(int other, double untilMillis);

    /// The newest first.
    std::vector<int> conversationIds();
    /// By id: {"users", "recipientUserSummary", "readStatus", "latestMessage", "messages"}. Empty ones are left out,
    /// and so are the last ones when all together are longer than a game can show.
    Value conversations(const std::vector<int>& ids);
    /// Without the messages of blocked players.
    int unreadCount();

private:
    bool mayWriteTo(int recipient, const Rules& rules);

    std::map<int, bool> _permissions; // To write to a player, once it was looked up.
    Database& _database;
    Profiles _profiles;
    int _uid;
};

} // namespace backend
