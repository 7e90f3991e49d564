#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/core/social/FriendObject.h"
#include "zezuvuro/ui/hud/element/TouchBubble.h"

namespace corvex {
class ButtonBase;
class ToggleButton;
} // namespace corvex

namespace zezuvuro {

/// The buttons with which the player follows another player, sees whether they follow back, and writes to them. Each
/// explains itself in a bubble. They are hidden for Zodav and for friends who have no uid.
///
/// Items: "followToggle", "flagButton", "messageButton", and the bubbles "followBubble" (with "content.count"),
/// "flagBubble" and "messageBubble".
class SocialButtons : public SpriteBase {
public:
    /// Dispatched when the backend has answered, whether it agreed or not. isFollowed() tells what holds now.
    static constexpr const char* FOLLOW_ANSWERED = "FOLLOW_ANSWERED";
    /// Dispatched when the player may write to the other player and wants to.
    static constexpr const char* WRITE = "WRITE";

    struct Other {
        int uid = FriendObject::unknown;
        std::string name = {};
        Ref<FriendObject> user = {}; ///< Null if it could not be loaded: then nobody can write to them.
    };

    void init() override;
    void setup(Other other);
    /// Shows anew whether they follow the player and can be written to. To be called when that may have changed.
    void refresh();
    bool isFollowed() const;

private:
    void showFollowing();
    void onFollowClick();
    void onFollowAnswered(int uid, bool wanted);
    void showFollowBubble(std::string_view textId);
    void onFlagClick();
    void onMessageClick();
    std::string reasonAgainstMessages() const;

    Other _other;
    Ref<ToggleButton> _followToggle;
    Ref<ButtonBase> _flagButton;
    Ref<ButtonBase> _messageButton;
    TouchBubble _followBubble, _flagBubble, _messageBubble;
};

} // namespace zezuvuro
