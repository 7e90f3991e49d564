// The half of SocialManager that deals with the social platform: logging in, linking the farm to the account, sharing.
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/Corvex.h"
#include "corvex/utils/Debugger.h"
#include "corvex/utils/Localization.h"
#include "corvex/utils/TimeUtils.h"
#include "device/Device.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/dialogs/PopupDialogs.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/serialization/asMap.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/Events.h"

#include <algorithm>

namespace zezuvuro {

namespace {

using LoginResult = device::SocialPlatform::LoginResult;

std::vector<std::string> readPermissions()
{
    return {"public_profile", "user_friends"};
}

std::string& linkedAccountId()
{
    return Corvex::platformProperties().socialPlatformUserId;
}

Value deviceLogin()
{
    const PlatformProperties& properties = Corvex::platformProperties();
    return Value::record({{"platform", properties.platformName}, {"platformId", properties.platformUserId}});
}

/// The inserts of the question which farm to keep. `other` is the backend's word on the account's farm.
Value describeBothFarms(const Value& other)
{
    const Value unknown = Localization::translate("DIALOG_CHOOSE_ACCOUNT_UNKNOWN");
    const Value level = asMap(other["userData"])["level"];
    const double now = CoreEngine::currentTime().seconds();
    Value lastPlayed = unknown;
    if (now > 0 && !other["updated"].isNothing())
        lastPlayed = Localization::parse(
            "DIALOG_CHOOSE_ACCOUNT_TIME_AGO", {{"time", TimeUtils::durationText(now - toNumber(other["updated"]))}});
    return Value::record({{"remoteLevel", level.isNothing() ? unknown : level}, {"remoteLastPlayed", lastPlayed},
        {"deviceLevel", CoreEngine::playerInfo()->level()},
        {"deviceLastPlayed", Localization::translate("DIALOG_CHOOSE_ACCOUNT_NOW")},
        {"accountName", Corvex::platformProperties().socialPlatformName}});
}

} // namespace

device::SocialPlatform& SocialManager::platform()
{
    return *Runtime::current().device().social;
}

void SocialManager::setUpPlatform()
{
    platform().initialize();
    if (!isLoginSupported())
        return;
    platform().loginEnded.listen(method<&SocialManager::onPlatformLoginEnded>(this));
    _isWatchingLogins = !checkAuth();
    if (checkAuth()) {
        linkedAccountId() = platform().profileId();
        updatePermissions();
    }
}

bool SocialManager::isLoginSupported() const
{
    return platform().isLoginSupported();
}

bool SocialManager::checkAuth() const
{
    return isLoginSupported() && platform().isLoggedIn();
}

std::string SocialManager::getAuthToken() const
{
    return isLoginSupported() ? platform().accessToken() : "";
}

// Permissions

bool SocialManager::checkPermissions() const
{
    return std::ranges::all_of(
        readPermissions(), [&](const std::string& name) { return std::ranges::count(_grantedPermissions, name) > 0; });
}

/// A refresh without a callback leaves an earlier caller waiting for its own reply.
void SocialManager::updatePermissions(Callback<> callback)
{
    if (callback)
        _onPermissions = callback;
    const auto onReply = [this](const device::SocialPlatform::GraphReply& reply) {
        _grantedPermissions.clear();
        for (const Value& entry : reply.data.items())
            if (toText(asMap(entry)["status"]) == "granted")
                _grantedPermissions.push_back(toText(entry["permission"]));
        _onPermissions.callOnce();
    };
    if (!checkAuth() || !platform().requestGraph({.path = "/me/permissions"}, {this, onReply}))
        onReply({});
}

void SocialManager::reauthorize(Callback<void(bool)> callback)
{
    _onReauthorized = std::move(callback);
    _isReauthorizing = startPlatformLogin();
    if (!_isReauthorizing)
        onReauthorized(false);
}

void SocialManager::onReauthorized(bool isLoggedIn)
{
    if (isLoggedIn)
        updatePermissions({this, [this] { updateFriends(std::exchange(_onReauthorized, {})); }});
    else
        _onReauthorized.callOnce(false);
}

// Logging in

void SocialManager::login(Callback<> onSuccess, Callback<> onFailure)
{
    _onLoginSuccess = std::move(onSuccess);
    _onLoginFailure = std::move(onFailure);
    _isLoggingIn = startPlatformLogin();
    if (!_isLoggingIn)
        failLogin();
}

bool SocialManager::startPlatformLogin()
{
    platform().loginEnded.listen(method<&SocialManager::onPlatformLoginEnded>(this));
    return isLoginSupported() && platform().logIn(readPermissions());
}

void SocialManager::onPlatformLoginEnded(LoginResult result)
{
    const bool isSuccess = result == LoginResult::success;
    _isWatchingLogins &= isSuccess;
    if (_isWatchingLogins && checkAuth()) {
        linkedAccountId() = platform().profileId();
        updatePermissions();
    }
    if (std::exchange(_isLoggingIn, false))
        isSuccess ? onLoginSuccess() : failLogin();
    if (std::exchange(_isReauthorizing, false))
        onReauthorized(isSuccess);
}

void SocialManager::onLoginSuccess()
{
    if (!linkedAccountId().empty() && linkedAccountId() != platform().profileId()) {
        logout();
        failLogin();
        DialogUtil::instance()->oneButtonConfirmation(
            {.title = "DIALOG_WRONG_FACEBOOK_ACCOUNT_TITLE", .message = "DIALOG_WRONG_FACEBOOK_ACCOUNT"});
        return;
    }
    linkedAccountId() = platform().profileId();
    if (Corvex::properties().isMobile) {
        Value params = deviceLogin();
        params.set("checkPlatform", Corvex::platformProperties().socialPlatformName);
        params.set("checkPlatformId", linkedAccountId());
        Backend::instance()->request("service/checkAccount", params, method<&SocialManager::onAccountChecked>(this),
            {this, [this] {
                 Debugger::logError(this, "Check Account Failed");
                 failLogin();
             }});
    }
    globalEvents()->dispatch(Events::LOGGED_INTO_SOCIAL_PLATFORM);
}

void SocialManager::finishLogin()
{
    if (const Ref<PlayerInfo> player = CoreEngine::playerInfo()) {
        player->setLinkedToFacebook(true);
        checkIncentivePaid();
    }
    _onLoginFailure = {};
    _onLoginSuccess.callOnce();
}

void SocialManager::failLogin()
{
    _onLoginSuccess = {};
    _onLoginFailure.callOnce();
}

void SocialManager::logout()
{
    if (!isLoginSupported())
        return;
    platform().logOut();
    platform().initialize();
    _friends = {_zodav};
    _platformFriends.clear();
    _grantedPermissions.clear();
}

// Linking the farm to the account

void SocialManager::onAccountChecked(const Response& response)
{
    const Value otherFarm = asMap(response.params())["user"];
    if (!otherFarm.isRecord())
        return updatePermissions(method<&SocialManager::finishLogin>(this));
    PopupDialogs::instance()->chooseAccountDialog(describeBothFarms(otherFarm),
        {this, [this] { switchAccount(Farm::ofDevice); }}, {this, [this] { switchAccount(Farm::ofAccount); }});
}

void SocialManager::switchAccount(Farm chosen)
{
    const PlatformProperties& properties = Corvex::platformProperties();
    Value params = deviceLogin();
    params.set("socialPlatform", properties.socialPlatformName);
    params.set("socialPlatformId", linkedAccountId());
    params.set("usePlatform", chosen == Farm::ofDevice ? properties.platformName : properties.socialPlatformName);
    // From here on the device's login may lead to the other farm, which this record must not replace.
    if (chosen == Farm::ofAccount)
        _switchSaveBlock = SaveManager::instance()->blockSaving();

    const auto onSwitched = [this, chosen] {
        _isConnectRewardPending = !CoreEngine::playerInfo()->facebookIncentPaid;
        if (chosen == Farm::ofAccount)
            CoreEngine::requestRestart(CoreEngine::Restart::partial);
        else
            updatePermissions(method<&SocialManager::finishLogin>(this));
    };
    const auto onFailed = [this](const Response& response) {
        _switchSaveBlock = nullptr;
        Debugger::logError(this, "AccountSwitchFailed: ", response.error().value_or(""));
        DialogUtil::instance()->errorDialog("SWITCH_ACCOUNT");
    };
    Backend::instance()->request("service/switchAccount", params, {this, onSwitched}, {this, onFailed});
}

void SocialManager::payPendingConnectReward()
{
    if (_isConnectRewardPending)
        checkIncentivePaid();
}

void SocialManager::checkIncentivePaid()
{
    _isConnectRewardPending = false;
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    if (std::exchange(player->facebookIncentPaid, true))
        return;
    const int amount = TweakableData::getTweakableAsInt("socialConnectIncentRewardAmount");
    player->addCurrency(PlayerInfo::CURRENCY_ZIZAZUVI, amount, {.source = "facebookIncent"});
    flagForSave();
    DialogUtil::instance()->oneButtonDialog({.title = "DIALOG_FACEBOOK_CONNECTED_TITLE",
        .message = "DIALOG_FACEBOOK_CONNECTED",
        .inserts = Value::record({{"value", amount}})});
}

// Sharing

bool SocialManager::isSharingSupported() const
{
    return platform().isSharingSupported();
}

void SocialManager::shareContent(const std::string& contentUrl, Callback<> onComplete)
{
    if (isSharingSupported())
        platform().shareLink(contentUrl, std::move(onComplete));
}

void SocialManager::shareScreenshot(const Ref<stage::DisplayObject>& object, std::string_view analyticSource)
{
    if (isSharingSupported())
        platform().sharePicture(ScreenManager::instance()->getScreenshotBitmapData(object));
    sendAnalytic(make<QuentaActionEvent>("shareScreenshot", analyticSource));
}

} // namespace zezuvuro
