#include "zezuvuro/ui/screen/redOrovScreen/RemoteUserProfileScreen.h"

#include "corvex/utils/Localization.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/screen/redOrovScreen/BlockReasonPopup.h"
#include "zezuvuro/ui/screen/redOrovScreen/MessageScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/playerDisplay.h"
#include "zezuvuro/ui/widget/typedText.h"

#include <algorithm>

namespace zezuvuro {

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
    onTap("footer.visitButton", {this, [this] { visitPlayer(*_user); }});
    onTap("footer.blockButton", {this, [this] { BlockReasonPopup::toggleBlock(*_user, {}); }});
    _actions = requireLayoutItem<SocialButtons>("actions");
    _actions->listen(SocialButtons::FOLLOW_ANSWERED, method<&RemoteUserProfileScreen::showFollowing>(this));
    _actions->listen(SocialButtons::WRITE, method<&RemoteUserProfileScreen::write>(this));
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
    _actions->setup({.uid = user->uid(), .name = displayName(*user), .user = user});
    _otherFollowers = std::max(0, user->followerCount() - _actions->isFollowed());
    requireLayoutItem<SpriteBase>("followers")->setVisible(!isZodav);
    requireLayoutItem<SpriteBase>("zodavNote")->setVisible(isZodav);
    requireLayoutItem<SpriteBase>("footer.blockButton")->setVisible(user->uid() > 0);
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
    _actions->refresh();
    requireLayoutItem<TextButtonBase>("footer.blockButton")
        ->setTextString(Localization::translate(_user->blocked() ? "PROFILE_UNBLOCK" : "PROFILE_BLOCK"));
}

void RemoteUserProfileScreen::showFollowing()
{
    const bool isFollowed = _actions->isFollowed();
    showCount("followers", numberToText(_otherFollowers + isFollowed));
    _actions->requireLayoutItem<TextField>("followLabel")
        ->setTextId(isFollowed ? "REDOROV_TAB_FOLLOWING" : "PROFILE_FOLLOW");
}

void RemoteUserProfileScreen::write()
{
    if (MessageScreen::isOpenFor(_user->uid()))
        dismiss(); // Back to the chat that opened this profile.
    else
        MessageScreen::open(_user);
}

} // namespace zezuvuro
