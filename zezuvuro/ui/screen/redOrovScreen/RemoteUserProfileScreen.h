#pragma once

#include "zezuvuro/data/serialization/Countdown.h"
#include "zezuvuro/ui/screen/redOrovScreen/BaseUserProfileScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/SocialButtons.h"

namespace zezuvuro {

/// Another player's profile, from which the player visits, follows, blocks or writes to them. Zodav and friends who
/// have no uid can only be visited. It fills itself with what the backend knows, and stays up to date while it is open.
///
/// Layout "userProfileScreenRemote". Further items: "footer" with "visitButton" and "blockButton"; and the
/// SocialButtons "actions", also with "followLabel" and "flagLabel".
class RemoteUserProfileScreen : public BaseUserProfileScreen {
public:
    /// For null it says that the player's data is missing.
    static void open(const Ref<FriendObject>& user);
    static bool isOpenFor(int uid);

    void init() override;

private:
    void setupFriendData(const Ref<FriendObject>& user);
    void ask();
    void showUser();
    bool isLoaded() const;
    void updateBlockedDisplay();
    void showFollowing();
    void write();

    Ref<FriendObject> _user;
    Ref<Countdown> _nextQuestion;
    int _otherFollowers = 0; // Without the player.
    Ref<SocialButtons> _actions;
};

} // namespace zezuvuro
