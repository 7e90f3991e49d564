#pragma once

#include "base/Events.h"

namespace zezuvuro {

using namespace base;

class FriendObject;

/// The player's letters to and from others. The backend keeps them.
class ConversationInfo : public EventDispatcher {
public:
    /// Dispatched on this record.
    static constexpr std::string_view CONVERSATIONS_UPDATED = "CONVERSATIONS_UPDATED";

    /// Empty if the player may write to this friend, else the text id of the reason.
    static std::string getMessagingEnabled(const FriendObject& target);

    /// No letters are loaded yet.
    int unreadCount() const { return 0; }
    bool hasCheckedMessages = false;
};

} // namespace zezuvuro
