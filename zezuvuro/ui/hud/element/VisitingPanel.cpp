#include "zezuvuro/ui/hud/element/VisitingPanel.h"

#include "corvex/ui/widget/ToggleButton.h"
#include "corvex/utils/Localization.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/social/ConversationInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/MessageScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/NameEntryScreen.h"
#include "zezuvuro/ui/widget/LevelDisplay.h"
#include "zezuvuro/ui/widget/Portrait.h"
#include "zezuvuro/ui/widget/SpeechBubble.h"
#include "zezuvuro/ui/widget/typedText.h"

#include <algorithm>

namespace zezuvuro {

namespace {

bool isFollowing(int uid)
{
    return std::ranges::count(CoreEngine::playerInfo()->following, uid) > 0;
}

std::string nameOf(const PlayerInfo& visited)
{
    if (!visited.profileName.empty())
        return visited.profileName;
    return visited.firstName().empty() ? Localization::translate("VISITING_PANEL_DEFAULT_FRIEND") : visited.firstName();
}

} // namespace

void VisitingPanel::init()
{
    SpriteBase::init();
    _followBubble.bind(requireLayoutItem<SpeechBubble>("followBubble"), {.isExclusive = true});
    _flagBubble.bind(requireLayoutItem<SpeechBubble>("flagBubble"), {.isExclusive = true});
    _messageBubble.bind(requireLayoutItem<SpeechBubble>("messageBubble"), {.isExclusive = true});

    _followToggle = onTap<ToggleButton>(*this, "followToggle", method<&VisitingPanel::onFollowClick>(this));
    _followToggle->listen(
        ButtonBase::triggeredDisabled, {this, [this] { showFollowBubble("FOLLOWING_BUTTON_BUBBLE_LIMIT_REACHED"); }});
    _flagButton = onTap(*this, "flagButton", method<&VisitingPanel::onFlagClick>(this));
    _flagButton->listen(ButtonBase::triggeredDisabled, method<&VisitingPanel::onFlagClick>(this));
    _messageButton = onTap(*this, "messageButton", method<&VisitingPanel::onMessageClick>(this));
    _messageButton->listen(ButtonBase::triggeredDisabled, method<&VisitingPanel::onDisabledMessageClick>(this));
}

void VisitingPanel::setup(const PlayerInfo& visited)
{
    _uid = visited.internalId();
    _name = nameOf(visited);
    _friendData = visited.userSummary;
    showPortrait(visited);
    showTypedText(*requireLayoutItem<TextField>("friendNameText"), _name);
    requireLayoutItem<LevelDisplay>("levelDisplay")->setText(numberToText(visited.level()));

    const bool isPlayer = _uid > 0;
    _followToggle->setVisible(isPlayer);
    _flagButton->setVisible(isPlayer);
    _messageButton->setVisible(isPlayer);
    if (!isPlayer)
        return;
    _reasonAgainstMessages =
        _friendData ? ConversationInfo::getMessagingEnabled(*_friendData) : "REDOROV_MESSAGING_DISABLED";
    _messageButton->setEnabled(_reasonAgainstMessages.empty());
    _flagButton->setEnabled(SocialManager::instance()->isFollower(_uid));
    showFollowing();
}

void VisitingPanel::showPortrait(const PlayerInfo& visited)
{
    const auto portrait = requireLayoutItem<Portrait>("portrait");
    if (!_friendData)
        return portrait->load(visited.picture(), {.hideRedorovAvatar = visited.hideRedorovAvatar});
    portrait->load(_friendData->profilePic(),
        {.showCrown = _friendData->hasCrown(),
            .hideRedorovAvatar = _friendData->hideRedorovAvatar(),
            .link = {.opensUserProfile = true, .uid = _uid, .user = _friendData}});
}

// Following

void VisitingPanel::showFollowing()
{
    _followToggle->setEnabled(true);
    _followToggle->toggle(isFollowing(_uid));
    _followToggle->setEnabled(
        isFollowing(_uid) || CoreEngine::playerInfo()->followingCount() < TweakableData::getFollowingLimit());
}

void VisitingPanel::onFollowClick()
{
    const bool wanted = _followToggle->isOn();
    const Callback<void(bool)> onAnswered{this, [this, uid = _uid, wanted] { onFollowAnswered(uid, wanted); }};
    if (wanted)
        SocialManager::instance()->followUser(_uid, onAnswered);
    else
        SocialManager::instance()->unfollowUser(_uid, onAnswered);
}

/// The result is read from the player's list: the backend may refuse in a reply that counts as a success.
void VisitingPanel::onFollowAnswered(int uid, bool wanted)
{
    if (isDisposed() || uid != _uid)
        return;
    showFollowing();
    if (isFollowing(uid) == wanted)
        showFollowBubble(
            wanted ? "FOLLOWING_BUTTON_BUBBLE_NOW_FOLLOWING" : "FOLLOWING_BUTTON_BUBBLE_STOPPED_FOLLOWING");
}

void VisitingPanel::showFollowBubble(std::string_view textId)
{
    _followBubble.bubble()
        ->requireLayoutItem<TextField>("content.count")
        ->setText(concat({CoreEngine::playerInfo()->followingCount(), "/", TweakableData::getFollowingLimit()}));
    _followBubble.say(textId, Value::record({{"name", _name}}));
}

void VisitingPanel::onFlagClick()
{
    _flagBubble.say(
        _flagButton->enabled() ? "FOLLOWING_FLAG_BUBBLE_HELP_BLURB" : "FOLLOWING_FLAG_BUBBLE_DISABLED_BLURB");
}

// Messages

void VisitingPanel::onMessageClick()
{
    if (CoreEngine::playerInfo()->profileName.empty())
        NameEntryScreen::askForName("USERNAME_NEEDED_CONTENT_MESSAGES");
    else
        MessageScreen::open(_friendData);
}

void VisitingPanel::onDisabledMessageClick()
{
    _messageBubble.say(_reasonAgainstMessages);
}

} // namespace zezuvuro
