#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/data/serialization/social/ConversationObject.h"

namespace zezuvuro {

using namespace corvex;

/// A player in one of the bud book's lists. It follows the player's blocks and help actions by itself.
///
/// Items: "portrait", "levelDisplay", "nameField", "contentField", and the backgrounds "bg" and "highlight".
class UserCardBase : public SpriteBase {
public:
    /// May be called again with a newer record.
    void setup(const Ref<FriendObject>& user);
    const Ref<FriendObject>& user() const { return _user; }
    void setHighlighted(bool isHighlighted);

protected:
    virtual void refreshView();

private:
    void onPlayerUpdated(Event& event);

    Ref<FriendObject> _user;
};

/// Layout "friendCard". Further items: "openProfileButton", "loginField", "visitButton", "waterButton".
class FriendCard : public UserCardBase {
public:
    void init() override;

protected:
    void refreshView() override;

private:
    void water();
};

/// The latest message of a conversation; highlighted while it is unread.
///
/// Layout "messageUserCard". Further items: "openButton", "trashButton", "timeStamp", "dateStamp".
class MessageUserCard : public UserCardBase {
public:
    void init() override;
    void setupLatestMessage(const MessageObject& message, bool isRead);

private:
    void askToTrash();
};

} // namespace zezuvuro
