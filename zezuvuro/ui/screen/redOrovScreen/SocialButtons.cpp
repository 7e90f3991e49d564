#include "zezuvuro/ui/screen/redOrovScreen/SocialButtons.h"

#include "corvex/ui/widget/ToggleButton.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/social/ConversationInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/ui/flow/ignoreDoubleTap.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/NameEntryScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/RedOrovScreen.h"

#include <algorithm>

namespace zezuvuro {

void SocialButtons::init()
{
    SpriteBase::init();
    _followBubble.bind(requireLayoutItem<SpeechBubble>("followBubble"), {.isExclusive = true});
    _flagBubble.bind(requireLayoutItem<SpeechBubble>("flagBubble"), {.isExclusive = true});
    _messageBubble.bind(requireLayoutItem<SpeechBubble>("messageBubble"), {.isExclusive = true});

    _followToggle = onTap<ToggleButton>(*this, "followToggle", method<&SocialButtons::onFollowClick>(this));
    _followToggle->listen(
        ButtonBase::triggeredDisabled, {this, [this] { showFollowBubble("FOLLOWING_BUTTON_BUBBLE_LIMIT_REACHED"); }});
    _flagButton = onTap(*this, "flagButton", method<&SocialButtons::onFlagClick>(this));
    _flagButton->listen(ButtonBase::triggeredDisabled, method<&SocialButtons::onFlagClick>(this));
    _messageButton = onTap(*this, "messageButton", method<&SocialButtons::onMessageClick>(this));
    _messageButton->listen(
        ButtonBase::triggeredDisabled, {this, [this] { _messageBubble.say(reasonAgainstMessages()); }});
}

void SocialButtons::setup(Other other)
{
    _other = std::move(other);
    setVisible(_other.uid > 0);
    showFollowing();
    refresh();
}

void SocialButtons::refresh()
{
    _flagButton->setEnabled(SocialManager::instance()->isFollower(_other.uid));
    _messageButton->setEnabled(reasonAgainstMessages().empty());
}

// Following

/// By the player's record: the lists of SocialManager are only loaded with the bud book.
bool SocialButtons::isFollowed() const
{
    return std::ranges::count(CoreEngine::playerInfo()->following, _other.uid) > 0;
}

void SocialButtons::showFollowing()
{
    _followToggle->setEnabled(true);
    _followToggle->toggle(isFollowed());
    _followToggle->setEnabled(
        isFollowed() || CoreEngine::playerInfo()->followingCount() < TweakableData::getFollowingLimit());
}

void SocialButtons::onFollowClick()
{
    ignoreDoubleTap(*this); // It would take the first one back.
    const bool wanted = _followToggle->isOn();
    const Callback<void(bool)> onAnswered{this, [this, uid = _other.uid, wanted] { onFollowAnswered(uid, wanted); }};
    if (wanted)
        SocialManager::instance()->followUser(_other.uid, onAnswered);
    else
        SocialManager::instance()->unfollowUser(_other.uid, onAnswered);
}

/// The result is read from the player's record: the backend may refuse in a reply that counts as a success.
void SocialButtons::onFollowAnswered(int uid, bool wanted)
{
    if (const Ref<RedOrovScreen> book = RedOrovScreen::current())
        book->updateFollowing();
    if (isDisposed() || uid != _other.uid)
        return;
    showFollowing();
    if (isFollowed() == wanted)
        showFollowBubble(
            wanted ? "FOLLOWING_BUTTON_BUBBLE_NOW_FOLLOWING" : "FOLLOWING_BUTTON_BUBBLE_STOPPED_FOLLOWING");
    dispatch(FOLLOW_ANSWERED);
}

void SocialButtons::showFollowBubble(std::string_view textId)
{
    _followBubble.bubble()
        ->requireLayoutItem<TextField>("content.count")
        ->setText(concat({CoreEngine::playerInfo()->followingCount(), "/", TweakableData::getFollowingLimit()}));
    _followBubble.say(textId, Value::record({{"name", _other.name}}));
}

void SocialButtons::onFlagClick()
{
    _flagBubble.say(
        _flagButton->enabled() ? "FOLLOWING_FLAG_BUBBLE_HELP_BLURB" : "FOLLOWING_FLAG_BUBBLE_DISABLED_BLURB");
}

// Writing

std::string SocialButtons::reasonAgainstMessages() const
{
    return _other.user ? ConversationInfo::getMessagingEnabled(*_other.user) : "REDOROV_MESSAGING_DISABLED";
}

void SocialButtons::onMessageClick()
{
    if (CoreEngine::playerInfo()->profileName.empty())
        NameEntryScreen::askForName("USERNAME_NEEDED_CONTENT_MESSAGES", method<&SocialButtons::onMessageClick>(this));
    else
        dispatch(WRITE);
}

} // namespace zezuvuro
