#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/Corvex.h"
#include "corvex/utils/Debugger.h"
#include "device/Device.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/social/SocialActionInfo.h"
#include "zezuvuro/data/serialization/transform/TransformManager.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

namespace {

constexpr double longestWaitForFriendsMillis = 15000;

void addStartingBalance(QuentaEvent& event, std::string_view currency, double balance)
{
    if (balance > 0)
        event.addCurrencyIn({.currency = currency, .amount = balance, .source = "install", .balance = balance});
}

/// Asked before the record is read, since this game may be unable to.
bool isFromNewerGame(const Value& record)
{
    const auto versions = make<TransformManager>();
    versions->deserialize(record["dataTransform"]);
    return versions->isRecordNewer();
}

/// The summary that lists of friends have.
Ref<FriendObject> summaryOf(const PlayerInfo& player)
{
    if (player.internalId() == 0)
        return SocialManager::instance()->zodav();
    const auto emeralds = player.karmaTrophies.find("emerald");
    const Value record = Value::record({{"platform_id", player.platformId()}, {"platform", player.platform()},
        {"profilePic", player.picture()}, {"uid", player.internalId()}, {"farmName", player.farmName()},
        {"profileName", player.profileName}, {"population", player.population()}, {"friendCount", player.friendCount},
        {"followerCount", player.followerCount}, {"level", player.level()}, {"status", player.redOrovStatus()},
        {"needsHelp", false}, {"blockedUsers", toValue(player.blockedUsers())},
        {"messagingPermission", player.messagingPermission()},
        {"hasCrown", emeralds != player.karmaTrophies.end() && emeralds->second > 0},
        {"hideRedorovAvatar", player.hideRedorovAvatar}});
    return FriendObject::fromSummary(record);
}

} // namespace

void SaveManager::load()
{
    _isStateWhole = false;
    _loadBlock = blockSaving();
    Backend::instance()->request("service/getUserData",
        Value::record({{"platformId", _userId}, {"platform", _platform}, {"multiplePromos", true}}),
        inThisRun(&SaveManager::loadHandler), inThisRun(&SaveManager::loadErrorHandler));
}

void SaveManager::completeLoad()
{
    _isStateWhole = true;
    _loadedRecord = {};
    _loadBlock = nullptr;
    if (std::exchange(_isSaveForcedDuringLoad, false))
        save(true);
}

void SaveManager::loadHandler(const Response& response)
{
    const Value reply = response.params();
    try {
        applyLoadedPlayer(reply);
    } catch (const Error& error) {
        return failLoad(concat({error.message(), "\n", error.trace()}));
    }
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    if (player->isNew)
        welcomeNewPlayer();

    _onFriendsUpdated = {this, [this, reply] { dispatch(GAME_DATA_LOADED, reply); }};
    const auto goOn = [this] { _onFriendsUpdated.callOnce(); };
    const Ref<SocialManager> friends = SocialManager::instance();
    const bool areFriendsAsked =
        player->linkedToFacebook() && friends->checkAuth() && guard([&] { friends->updateFriends({this, goOn}); });
    if (areFriendsAsked)
        own(Runtime::current().device().timers->after(longestWaitForFriendsMillis, {this, goOn}));
    else
        goOn();
}

void SaveManager::applyLoadedPlayer(const Value& reply)
{
    const Value user = reply["user"];
    const Value record = user["userData"];
    if (!record.isRecord())
        throw Error("The reply has no player.");
    Backend::instance()->setSessionKey(toText(user["sessionKey"]));
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    player->loadIdentityInfo(user);
    if (isFromNewerGame(record))
        DialogUtil::instance()->newVersionDialog();
    player->deserialize(record);
    _loadedRecord = record;
    _lastReload = Runtime::current().device().clock->wallTime();
}

void SaveManager::welcomeNewPlayer()
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    player->isNew = false;
    if (player->isFromNewerGame())
        return;
    send();
    proceed();

    const CorvexProperties& properties = Corvex::properties();
    auto install = make<QuentaInstallEvent>(
        QuentaInstallEvent::INSTALL_TYPE_NEW, properties.redirectSource, properties.redirectSubsource);
    addStartingBalance(*install, PlayerInfo::CURRENCY_COINS, player->coins());
    addStartingBalance(*install, PlayerInfo::CURRENCY_ZIZAZUVI, player->zizazuvi());
    sendAnalytic(install);
    SocialManager::instance()->logout();
    globalEvents()->dispatch(Events::NEW_PLAYER_INSTALLED);
}

void SaveManager::loadErrorHandler(const Response& response)
{
    failLoad(response.error().value_or(""));
}

void SaveManager::failLoad(const std::string& reason)
{
    Debugger::logError(this, "Error loading game: ", reason);
    dispatch(GAME_DATA_LOAD_FAILED);
    sendAnalytic(make<QuentaErrorEvent>("Error LOAD_USER_DATA", reason, ""));
}

void SaveManager::reloadDynamicPlayerData()
{
    _lastReload = Runtime::current().device().clock->wallTime();
    Backend::instance()->request("service/getUserData",
        Value::record({{"platformId", _userId}, {"platform", _platform}}),
        {this, [](const Response& response) {
             if (const Ref<PlayerInfo> player = CoreEngine::playerInfo(); player && response.params().isRecord())
                 player->socialActions()->loadPendingActions(response.params()["pendingActions"]);
         }});
}

void SaveManager::loadFriendData(const std::string& friendId, const std::string& friendPlatform,
    Callback<void(const Ref<PlayerInfo>&)> onSuccess, Callback<void(const Response&)> onFailure)
{
    const auto fail = [this, onFailure](const Response& response) {
        onFailure(response);
        Debugger::logError(this, "Error loading friend data: ", response.error().value_or(""));
    };
    const auto visit = [onSuccess, fail](const Response& response) {
        const Value reply = response.params();
        const auto visited = make<PlayerInfo>();
        try {
            const Value identity = reply["friendData"];
            visited->deserialize(identity["userData"]);
            visited->loadIdentityInfo(identity);
            visited->userSummary = summaryOf(*visited);
            visited->socialActions()->loadPendingActions(reply["pendingActions"]);
        } catch (const Error& error) {
            visited->dispose();
            JSONResponse unreadable;
            unreadable.setError(error.message());
            return fail(unreadable);
        }
        onSuccess(visited);
        globalEvents()->dispatch(Events::UPDATE_GROW_OP_TILE_NOTIFICATIONS);
    };
    Backend::instance()->request("service/getFriendData",
        Value::record({{"platformId", _userId}, {"platform", _platform}, {"friendPlatformId", friendId},
            {"friendPlatform", friendPlatform}}),
        {this, visit}, {this, fail});
}

} // namespace zezuvuro
