#pragma once

#include "zezuvuro/data/serialization/Countdown.h"
#include "zezuvuro/data/serialization/social/ConversationObject.h"

#include <map>
#include <optional>

namespace zezuvuro {

/// The player's messages to and from others. The backend keeps them, so nothing here is part of the saved record.
///
/// New messages, deletions and read marks are queued, and go out together with the next request. What got no answer is
/// queued again and retried a few times; the backend knows a repeated message by its timestamp. The device keeps unsent
/// messages for the next start.
class ConversationInfo : public EventDispatcher {
public:
    // Dispatched on this record. Every request ends with one of the two.
    static constexpr std::string_view CONVERSATIONS_UPDATED = "CONVERSATIONS_UPDATED";
    static constexpr std::string_view CONVERSATIONS_FAILED = "CONVERSATIONS_FAILED";

    ConversationInfo();

    /// Empty if the player may write to this friend, else the text id of the reason.
    static std::string getMessagingEnabled(const FriendObject& target);

    /// By conversation id.
    const std::map<int, Ref<ConversationObject>>& allConversations() const { return _conversations; }
    /// Null if there is none, or it has not been retrieved.
    Ref<ConversationObject> getConversationForUser(int userId) const;
    bool initialized() const { return !_conversations.empty(); }
    /// 0 also while the player cannot read any, since messages are switched off.
    int unreadCount() const;
    /// True if a message has failed and waits for the next request.
    bool hasUnsentMessages() const { return !_queued.messages.empty(); }

    // Each of these sends a request.
    /// One user's conversation, or without a uid all of them.
    void retrieveConversations(int userId = -1);
    void retrieveUnreadCount();
    void sendNewMessage(int recipientId, const std::string& text);

    // These wait for the next request, and do nothing for a user without a conversation.
    void addConversationToDelete(int recipientId);
    /// Only as far as its messages have been retrieved.
    void markConversationAsRead(int recipientId);

    /// Reads a reply's "conversations".
    void loadAllConversationData(const Value& record);

private:
    struct Batch {
        std::vector<Value> messages;
        std::vector<Value> deletions;
        std::vector<Value> readMarks;
        std::optional<std::string> retrieval; // A conversation id, "all", "count" or "".

        Value serialize() const;
    };

    /// Those of earlier starts, once.
    void takeUpUnsentMessages();
    void forgetMessages(const std::vector<Value>& answered);

    /// -1 if the user has none.
    int getConversationIdForUser(int userId) const;
    void updateConversations();
    void onUpdated(const Batch& sent, const Value& reply);
    void queueAgain(const Batch& unanswered);
    void reportRefused(const Batch& sent, const Value& refused);
    void loadConversations(const Value& map);

    std::map<int, Ref<ConversationObject>> _conversations;
    std::map<int, int> _conversationIds; // By uid.
    int _unreadCount = 0;
    Batch _queued;
    std::vector<Value> _unsent; // Queued or on their way.
    bool _isUnsentKnown = false;
    double _lastSendMillis = 0;
    int _failedTries = 0;
    Ref<Countdown> _retry;
};

} // namespace zezuvuro
