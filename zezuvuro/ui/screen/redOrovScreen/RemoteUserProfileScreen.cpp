#include "zezuvuro/ui/screen/redOrovScreen/RemoteUserProfileScreen.h"

#include "corvex/ui/widget/TextButtonBase.h"
#include "corvex/utils/Localization.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/social/NeighbourNews.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/flow/ignoreDoubleTap.h"
#include "zezuvuro/ui/screen/redOrovScreen/BlockReasonPopup.h"
#include "zezuvuro/ui/screen/redOrovScreen/MessageScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/playerDisplay.h"
#include "zezuvuro/ui/widget/ListHint.h"
#include "zezuvuro/ui/widget/typedText.h"

#include <algorithm>

namespace zezuvuro {

namespace {

constexpr const char* notLoaded = "...";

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
    onTap("footer.visitButton", {this, [this] { visitPlayer(*_user); }});
    onTap("footer.blockButton", {this, [this] {
                                     ignoreDoubleTap(*this); // It says the opposite now.
                                     BlockReasonPopup::toggleBlock(*_user, {});
                                 }});
    _actions = requireLayoutItem<SocialButtons>("actions");
    _actions->listen(SocialButtons::FOLLOW_ANSWERED, method<&RemoteUserProfileScreen::showFollowing>(this));
    _actions->listen(SocialButtons::WRITE, method<&RemoteUserProfileScreen::write>(this));
}

void RemoteUserProfileScreen::setupFriendData(const Ref<FriendObject>& user)
{
    _user = user;
    _actions->setup({.uid = user->uid(), .name = displayName(*user), .user = user});
    const bool isZodav = user == SocialManager::instance()->zodav();
    requireLayoutItem<SpriteBase>("counts.followers")->setVisible(!isZodav);
    requireLayoutItem<FlowGroup>("counts")->arrange();
    requireLayoutItem<ListHint>(isZodav ? "hint" : "zodavHint")->setTexts("", "");
    requireLayoutItem<SpriteBase>("footer.blockButton")->setVisible(user->uid() > 0);
    requireLayoutItem<FlowGroup>("footer")->arrange();
    showUser();
    _nextQuestion = own(make<Countdown>(method<&RemoteUserProfileScreen::ask>(this)));
    if (user->uid() > 0)
        ask();

    const auto onPlayerUpdated = [this](Event& event) {
        if (event.data().as<PlayerInfoUpdateEventData>()->blockedUserChanged)
            updateBlockedDisplay();
    };
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, {this, onPlayerUpdated});
}

/// Again and again, as a chat does: they may have followed the player a moment ago, who can write to them since then.
void RemoteUserProfileScreen::ask()
{
    const auto onAnswered = [this] {
        if (!isOpen())
            return;
        showUser();
        NeighbourNews::askAgain(*_nextQuestion);
    };
    SocialManager::instance()->updateUser(_user, {this, onAnswered});
}

void RemoteUserProfileScreen::showUser()
{
    const bool isZodav = _user == SocialManager::instance()->zodav();
    const auto show = [this](std::string_view id, const std::string& count) {
        showCount(id, isLoaded() ? count : notLoaded);
    };
    showTypedText(*_usernameText, displayName(*_user));
    showTypedText(*_farmNameText, isLoaded() ? Localization::filter(_user->farmName()) : notLoaded);
    show("population", numberToText(_user->population()));
    show("friends",
        isZodav ? NumberUtils::formatNumber(SocialManager::instance()->zodavFriends())
                : numberToText(_user->friendCount()));
    _otherFollowers = std::max(0, _user->followerCount() - _actions->isFollowed());
    showFollowing();
    updateBlockedDisplay();
}

/// From a leaderboard, only the name and the picture are known at first.
bool RemoteUserProfileScreen::isLoaded() const
{
    return _user->level() > 0;
}

void RemoteUserProfileScreen::updateBlockedDisplay()
{
    showOtherPlayer(*_player, *_user);
    _player->requireLayoutItem<SpriteBase>("levelDisplay")->setVisible(isLoaded());
    const std::string status = isLoaded() ? displayStatus(*_user) : notLoaded;
    showTypedText(*_statusText, status.empty() ? Localization::translate("PROFILE_NO_STATUS") : status);
    _actions->refresh();
    _actions->requireLayoutItem<TextField>("flagLabel")
        ->setTextId(
            SocialManager::instance()->isFollower(_user->uid()) ? "PROFILE_FOLLOWS_YOU" : "PROFILE_FOLLOWS_YOU_NOT");
    requireLayoutItem<TextButtonBase>("footer.blockButton")
        ->setTextString(Localization::translate(_user->blocked() ? "PROFILE_UNBLOCK" : "PROFILE_BLOCK"));
}

void RemoteUserProfileScreen::showFollowing()
{
    const bool isFollowed = _actions->isFollowed();
    showCount("followers", isLoaded() ? numberToText(_otherFollowers + isFollowed) : notLoaded);
    _actions->requireLayoutItem<TextField>("followLabel")
        ->setTextId(isFollowed ? "PROFILE_FOLLOWING" : "PROFILE_FOLLOW");
}

void RemoteUserProfileScreen::write()
{
    if (MessageScreen::isOpenFor(_user->uid()))
        dismiss(); // Back to the chat that opened this profile.
    else
        MessageScreen::open(_user);
}

} // namespace zezuvuro
