#include "zezuvuro/ui/screen/redOrovScreen/RemoteUserProfileScreen.h"

#include "corvex/utils/Localization.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/social/ConversationInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/screen/redOrovScreen/BlockReasonPopup.h"
#include "zezuvuro/ui/screen/redOrovScreen/MessageScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/NameEntryScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/playerDisplay.h"
#include "zezuvuro/ui/screen/redOrovScreen/RedOrovScreen.h"
#include "zezuvuro/ui/widget/typedText.h"

#include <algorithm>

namespace zezuvuro {

namespace {

/// By the player's record: the list of SocialManager is only loaded with the bud book.
bool isFollowed(const FriendObject& user)
{
    return std::ranges::count(CoreEngine::playerInfo()->following, user.uid()) > 0;
}

} // namespace

void RemoteUserProfileScreen::open(const Ref<FriendObject>& user)
{
    if (!user)
        return DialogUtil::instance()->errorDialog("FRIENDS_DATA_MISSING_ERROR");
    openScreen<RemoteUserProfileScreen>("userProfileScreenRemote", SCREEN_LAYER_SCREENS,
        [user](RemoteUserProfileScreen& screen) { screen.setupFriendData(user); });
}

bool RemoteUserProfileScreen::isOpenFor(int uid)
{
    return std::ranges::any_of(
        ScreenManager::instance()->getAllScreensWithClass<RemoteUserProfileScreen>(SCREEN_LAYER_SCREENS),
        [uid](const Ref<RemoteUserProfileScreen>& profile) { return profile->_user->uid() == uid; });
}

void RemoteUserProfileScreen::init()
{
    BaseUserProfileScreen::init();
    _followBubble.bind(requireLayoutItem<SpeechBubble>("actions.followBubble"), {.isExclusive = true});
    _flagBubble.bind(requireLayoutItem<SpeechBubble>("actions.flagBubble"), {.isExclusive = true});
    _messageBubble.bind(requireLayoutItem<SpeechBubble>("actions.messageBubble"), {.isExclusive = true});

    onTap("footer.visitButton", {this, [this] { visitPlayer(*_user); }});
    onTap("footer.blockButton", {this, [this] { BlockReasonPopup::toggleBlock(*_user, {}); }});
    _followToggle = onTap<ToggleButton>("actions.followToggle", method<&RemoteUserProfileScreen::onFollowClick>(this));
    _followToggle->listen(
        ButtonBase::triggeredDisabled, {this, [this] { showFollowBubble("FOLLOWING_BUTTON_BUBBLE_LIMIT_REACHED"); }});
    _flagButton = onTap("actions.flagButton", method<&RemoteUserProfileScreen::onFlagClick>(this));
    _flagButton->listen(ButtonBase::triggeredDisabled, method<&RemoteUserProfileScreen::onFlagClick>(this));
    _messageButton = onTap("actions.messageButton", method<&RemoteUserProfileScreen::onMessageClick>(this));
    _messageButton->listen(ButtonBase::triggeredDisabled,
        {this, [this] { _messageBubble.say(ConversationInfo::getMessagingEnabled(*_user)); }});
}

void RemoteUserProfileScreen::setupFriendData(const Ref<FriendObject>& user)
{
    _user = user;
    const Ref<SocialManager> social = SocialManager::instance();
    const bool isZodav = user == social->zodav();
    showTypedText(*_usernameText, displayName(*user));
    showTypedText(*_farmNameText, Localization::filter(user->farmName()));
    showCount("population", numberToText(user->population()));
    showCount("friends", isZodav ? NumberUtils::formatNumber(social->zodavFriends()) : concat({user->friendCount()}));
    _otherFollowers = std::max(0, user->followerCount() - isFollowed(*user));
    requireLayoutItem<SpriteBase>("followers")->setVisible(!isZodav);
    requireLayoutItem<SpriteBase>("zodavNote")->setVisible(isZodav);
    for (const std::string_view id : {"actions", "footer.blockButton"})
        requireLayoutItem<SpriteBase>(id)->setVisible(user->uid() > 0);
    showFollowing();
    updateBlockedDisplay();
    if (user->uid() > 0) // They may have followed the player a moment ago, who can write to them since then.
        social->updateFollowers({this, [this] {
                                     if (isOpen())
                                         updateBlockedDisplay();
                                 }});

    const auto onPlayerUpdated = [this](Event& event) {
        if (event.data().as<PlayerInfoUpdateEventData>()->blockedUserChanged)
            updateBlockedDisplay();
    };
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, {this, onPlayerUpdated});
}

void RemoteUserProfileScreen::updateBlockedDisplay()
{
    showOtherPlayer(*_player, *_user);
    const std::string status = displayStatus(*_user);
    showTypedText(*_statusText, status.empty() ? Localization::translate("PROFILE_NO_STATUS") : status);
    _messageButton->setEnabled(ConversationInfo::getMessagingEnabled(*_user).empty());
    _flagButton->setEnabled(SocialManager::instance()->isFollower(_user->uid()));
    requireLayoutItem<TextButtonBase>("footer.blockButton")
        ->setTextString(Localization::translate(_user->blocked() ? "PROFILE_UNBLOCK" : "PROFILE_BLOCK"));
}

void RemoteUserProfileScreen::showFollowing()
{
    const bool isOn = isFollowed(*_user);
    showCount("followers", numberToText(_otherFollowers + isOn));
    _followToggle->setEnabled(true);
    _followToggle->toggle(isOn);
    _followToggle->setEnabled(isOn || CoreEngine::playerInfo()->followingCount() < TweakableData::getFollowingLimit());
    requireLayoutItem<TextField>("actions.followLabel")->setTextId(isOn ? "REDOROV_TAB_FOLLOWING" : "PROFILE_FOLLOW");
}

void RemoteUserProfileScreen::onFollowClick()
{
    const bool wanted = _followToggle->isOn();
    const Callback<void(bool)> onAnswered{this, [this, wanted] { onFollowAnswered(wanted); }};
    if (wanted)
        SocialManager::instance()->followUser(_user->uid(), onAnswered);
    else
        SocialManager::instance()->unfollowUser(_user->uid(), onAnswered);
}

void RemoteUserProfileScreen::onFollowAnswered(bool wanted)
{
    if (const Ref<RedOrovScreen> book = RedOrovScreen::current())
        book->updateFollowing();
    if (!isOpen())
        return;
    showFollowing();
    if (isFollowed(*_user) == wanted)
        showFollowBubble(
            wanted ? "FOLLOWING_BUTTON_BUBBLE_NOW_FOLLOWING" : "FOLLOWING_BUTTON_BUBBLE_STOPPED_FOLLOWING");
}

void RemoteUserProfileScreen::showFollowBubble(std::string_view textId)
{
    _followBubble.bubble()
        ->requireLayoutItem<TextField>("content.count")
        ->setText(concat({CoreEngine::playerInfo()->followingCount(), "/", TweakableData::getFollowingLimit()}));
    _followBubble.say(textId, Value::record({{"name", displayName(*_user)}}));
}

void RemoteUserProfileScreen::onFlagClick()
{
    _flagBubble.say(
        _flagButton->enabled() ? "FOLLOWING_FLAG_BUBBLE_HELP_BLURB" : "FOLLOWING_FLAG_BUBBLE_DISABLED_BLURB");
}

void RemoteUserProfileScreen::onMessageClick()
{
    if (CoreEngine::playerInfo()->profileName.empty())
        NameEntryScreen::askForName("USERNAME_NEEDED_CONTENT_MESSAGES");
    else if (MessageScreen::isOpenFor(_user->uid()))
        dismiss(); // Back to the chat that opened this profile.
    else
        MessageScreen::open(_user);
}

} // namespace zezuvuro
