#pragma once

#include "corvex/ui/widget/ToggleButton.h"
#include "zezuvuro/core/social/FriendObject.h"
#include "zezuvuro/ui/hud/element/TouchBubble.h"
#include "zezuvuro/ui/screen/redOrovScreen/BaseUserProfileScreen.h"

namespace zezuvuro {

/// Another player's profile, from which the player visits, follows, blocks or writes to them. Zodav and friends who
/// have no uid can only be visited.
///
/// Layout "userProfileScreenRemote". Further items: "footer" with "visitButton" and "blockButton"; "zodavNote";
/// "actions" with "followToggle", "flagButton", "messageButton", "followBubble", "flagBubble", "messageBubble".
class RemoteUserProfileScreen : public BaseUserProfileScreen {
public:
    /// For null it says that the player's data is missing.
    static void open(const Ref<FriendObject>& user);
    static bool isOpenFor(int uid);

    void init() override;

private:
    void setupFriendData(const Ref<FriendObject>& user);
    void updateBlockedDisplay();
    void showFollowing();
    void onFollowClick();
    void onFollowAnswered(bool wanted);
    void showFollowBubble(std::string_view textId);
    void onFlagClick();
    void onMessageClick();

    Ref<FriendObject> _user;
    int _otherFollowers = 0; // Without the player.
    Ref<ToggleButton> _followToggle;
    Ref<ButtonBase> _flagButton;
    Ref<ButtonBase> _messageButton;
    TouchBubble _followBubble;
    TouchBubble _flagBubble;
    TouchBubble _messageBubble;
};

} // namespace zezuvuro
