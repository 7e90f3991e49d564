/*
 * Gives the bud book's screens one common way to show a player, their status and the time of a
 * message, and to start a visit. The functions keep no state: they read the player info or the
 * given record and write into named items of the caller's layout, which must therefore contain
 * those items.
 */
#include "zezuvuro/ui/screen/redOrovScreen/playerDisplay.h"

#include "corvex/core/ScreenManager.h"
#include "corvex/utils/Localization.h"
#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/flow/Visits.h"
#include "zezuvuro/ui/widget/LevelDisplay.h"
#include "zezuvuro/ui/widget/typedText.h"

namespace zezuvuro {

bool isConnected()
{
    // The login is checked only if the farm is linked at all.
    return CoreEngine::playerInfo()->linkedToFacebook() && SocialManager::instance()->checkAuth();
}

void showOwnPlayer(SpriteBase& parent, bool opensProfile)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    parent.requireLayoutItem<LevelDisplay>("levelDisplay")->setText(numberToText(player->level()));
    // The crown needs at least one emerald trophy: a missing entry and a count of 0 both leave it
    // out.
    const auto emeralds = player->karmaTrophies.find("emerald");
    const Portrait::Options options{.showCrown = emeralds != player->karmaTrophies.end() && emeralds->second > 0,
        .link = {.opensUserProfile = opensProfile, .uid = player->internalId()}};
    const auto portrait = parent.requireLayoutItem<Portrait>("portrait");
    // Only a connected player's picture is fetched by their platform id; otherwise the picture
    // stored with the farm is shown.
    if (isConnected())
        portrait->loadPictureForFacebookId(player->socialPlatformId(), options);
    else
        portrait->load(player->picture(), options);
}

void showOtherPlayer(SpriteBase& parent, const FriendObject& user, const Portrait::Link& link)
{
    parent.requireLayoutItem<LevelDisplay>("levelDisplay")->setText(numberToText(user.level()));
    const auto portrait = parent.requireLayoutItem<Portrait>("portrait");
    portrait->load(
        user.profilePic(), {.showCrown = user.hasCrown(), .hideRedorovAvatar = user.hideRedorovAvatar(), .link = link});
    portrait->setBlocked(user.blocked());
}

Portrait::Link profileLink(const Ref<FriendObject>& user)
{
    return {.opensUserProfile = true, .uid = user->uid(), .user = user};
}

std::string displayName(const FriendObject& user)
{
    return nameOrStandIn(user.name());
}

std::string displayStatus(const FriendObject& user)
{
    // The status is another player's text and goes through the filter, while the note about a
    // block is the game's own.
    return user.blocked() ? Localization::translate("FRIEND_STATUS_BLOCKED") : Localization::filter(user.status());
}

void showTimeOfMessage(SpriteBase& parent, double unixMillis)
{
    // Takes milliseconds, unlike FriendObject::lastLoginTimestamp(), which FriendCard multiplies
    // by 1000 first.
    const device::WallTime time{unixMillis};
    parent.requireLayoutItem<TextField>("timeStamp")->setText(TimeUtils::dateToTimeString(time));
    parent.requireLayoutItem<TextField>("dateStamp")->setText(TimeUtils::dateToString(time));
}

void visitPlayer(const FriendObject& user, bool toGrowRoom)
{
    // Stops before anything is loaded, so the player stays on the current screen with the error.
    if (user.outOfDate())
        return DialogUtil::instance()->errorDialog("REDOROV_OUT_OF_DATE_ERROR");
    loadAndVisitFriend({.platformId = user.platformId(),
        .platform = user.platform(),
        .name = user.name(),
        .arrival = toGrowRoom ? VisitOptions::growOp : VisitOptions::homeMap,
        .onDone = [](bool isVisiting) {
            // If the visit fails, the screens stay open and the player is back where they tapped.
            if (isVisiting)
                ScreenManager::instance()->popAllScreens(SCREEN_LAYER_SCREENS);
        }});
}

} // namespace zezuvuro
