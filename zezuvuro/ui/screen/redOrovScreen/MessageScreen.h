#pragma once

#include "corvex/ui/widget/ScrollingContainer.h"
#include "zezuvuro/data/serialization/Countdown.h"
#include "zezuvuro/data/serialization/social/ConversationObject.h"
#include "zezuvuro/ui/screen/FullScreen.h"

namespace zezuvuro {

/// One message of a chat, as high as its text: the player's own on the right, the other's on the left.
///
/// Layout "messageItem". Items: "sentBg", "receivedBg", "messageText", "timeStamp", "dateStamp".
/// Key: "backgroundHeight", which is added to the height of the text.
class MessageItem : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    /// Returns its height.
    double setup(const MessageObject& message, double listWidth);

private:
    int _backgroundHeight = 0;
};

/// The chat with one other player. It polls for new messages while it is open.
///
/// Layout "messageScreen". Items: "player", "nameText", "blockButton", "trashButton", "scroller", and in
/// "footer": "typeMessageBox", "closedText", "unsentText". Key: "messagePadding".
class MessageScreen : public FullScreen {
public:
    static void open(const Ref<FriendObject>& user);
    static bool isOpenFor(int uid);

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void onRevealed() override;

protected:
    void onCloseClick() override;

private:
    void setup(const Ref<FriendObject>& user);
    void poll();
    void updateUser();
    void refreshMessages();
    /// Returns true if it shows messages now that the player had not read.
    bool showConversation();
    /// Returns false if there are no new ones.
    bool drawMessages(const std::vector<MessageObject>& messages);
    void showPermissions();
    void compose();
    void addNewSentMessage(const std::string& text);

    Ref<FriendObject> _user;
    Ref<Countdown> _refreshCountdown;
    Ref<ScrollingContainer> _scroller;
    int _messagePadding = 0;
    bool _isAnswerAwaited = false;         // The last message is the other player's.
    std::pair<std::size_t, double> _drawn; // The number of messages, and the time of the last.
};

/// Asks whether to delete the conversation with this player. If so, queues the deletion and calls `onQueued`.
void askToTrashConversation(int uid, WeakCallback<> onQueued);

} // namespace zezuvuro
