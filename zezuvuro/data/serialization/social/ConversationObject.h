#pragma once

#include "zezuvuro/core/social/FriendObject.h"

#include <vector>

namespace zezuvuro {

/// One message of the bud book.
struct MessageObject {
    static constexpr std::size_t maxLength = 1000; ///< In characters. The backend drops longer ones.

    void loadMessageData(const Value& record);

    int user = 0;         ///< The sender's uid.
    double timestamp = 0; ///< Unix time in milliseconds.
    std::string message;
};

/// The messages between the player and one other player.
class ConversationObject : public Object {
public:
    void loadConversationData(const Value& record);
    void refreshConversationData(const Value& record, bool isInitialLoad = false);

    /// The other player's uid.
    int recipientId() const { return _recipientId; }
    Ref<FriendObject> friendData;
    /// False while it has a message that the player has not read.
    bool readStatus() const { return _isRead; }
    const MessageObject& latestMessage() const { return _latestMessage; }
    /// Oldest first.
    const std::vector<MessageObject>& messages() const { return _messages; }
    /// True if the last refresh with messages brought a new one.
    bool messagesReloadRequired() const { return _isReloadRequired; }

private:
    int _recipientId = FriendObject::unknown;
    bool _isRead = false;
    MessageObject _latestMessage;
    std::vector<MessageObject> _messages;
    bool _isReloadRequired = false;
};

} // namespace zezuvuro
