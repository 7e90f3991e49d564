#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/ui/hud/element/TouchBubble.h"

namespace corvex {
class ButtonBase;
class ToggleButton;
} // namespace corvex

namespace zezuvuro {

using namespace corvex;

class FriendObject;
class PlayerInfo;

/// Presents the owner of the visited farm, with buttons to follow them, to see whether they follow back, and to write
/// to them. Each explains itself in a bubble. Zodav's farm has none of the three.
///
/// Children: "portrait", "friendNameText", "levelDisplay", "followToggle", "flagButton", "messageButton", and the
/// bubbles "followBubble" (with "content.count"), "flagBubble" and "messageBubble".
class VisitingPanel : public SpriteBase {
public:
    void init() override;
    void setup(const PlayerInfo& visited);

private:
    void showPortrait(const PlayerInfo& visited);
    void showFollowing();
    void showFollowBubble(std::string_view textId);

    void onFollowClick();
    void onFollowAnswered(int uid, bool wanted);
    void onFlagClick();
    void onMessageClick();
    void onDisabledMessageClick();

    int _uid = -1;
    std::string _name;
    Ref<FriendObject> _friendData; // May be null.
    std::string _reasonAgainstMessages;
    Ref<ToggleButton> _followToggle;
    Ref<ButtonBase> _flagButton;
    Ref<ButtonBase> _messageButton;
    TouchBubble _followBubble, _flagBubble, _messageBubble;
};

} // namespace zezuvuro
