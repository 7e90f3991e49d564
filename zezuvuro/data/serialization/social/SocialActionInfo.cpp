#include "zezuvuro/data/serialization/social/SocialActionInfo.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/Corvex.h"
#include "corvex/utils/Debugger.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/backend/requestAsPlayer.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/asMap.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/secondsLeft.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <algorithm>

namespace zezuvuro {

namespace {

constexpr double hourMillis = 3'600'000;
constexpr std::size_t maxRememberedHelpers = 50;
constexpr int maxActionTries = 3;

bool isSamePlot(const Value& a, const Value& b)
{
    return a.isRecord() && b.isRecord() && looseEquals(a["floorIndex"], b["floorIndex"])
        && looseEquals(a["plotIndex"], b["plotIndex"]);
}

Ref<PlotInfo> plotOf(const PlayerInfo& farm, const Value& request)
{
    return farm.getPlotInfo(FloorIndex(toInt(request["floorIndex"])), toInt(request["plotIndex"]));
}

void sendNurtureEvent(std::string_view type, const PlayerInfo& farm, const Value& request)
{
    if (const Ref<PlotInfo> plot = plotOf(farm, request); plot && plot->hasPlant())
        sendAnalytic(make<NurtureEvent>(type, toInt(request["plotIndex"]), toInt(request["floorIndex"]),
            plot->plantId(), plot->currentPlantMasteryLevel(), plot->waterPumpLevel(), plot->growLightLevel(),
            plot->currentYield(), plot->targetYield()));
}

void announcePlot(const Value& request)
{
    auto update = make<PlayerInfoUpdateEventData>();
    update->plotListChanged = true;
    update->plotInfoChanged = plotOf(*CoreEngine::playerInfo(), request);
    flagForSave();
    announce(update);
}

void updateGrowOpTile()
{
    globalEvents()->dispatch(Events::UPDATE_GROW_OP_TILE_NOTIFICATIONS);
}

/// `action` is a pending action of the type "helpPlant".
Value helpOffer(const Value& id, const Value& action)
{
    return Value::record(
        {{"id", id}, {"requestIdentifier", action["requestIdentifier"]}, {"helperId", action["helperPlatformId"]},
            {"helperName", toText(action["helperName"])}, {"helperPic", action["helperPic"]}});
}

double rolloverIntervalMillis()
{
    return toNumber(Corvex::properties().gameSettings["friendRolloverInterval"]) * hourMillis;
}

/// A day from now without the setting.
double nextFriendRolloverMillis()
{
    const double now = CoreEngine::currentTime().millis, interval = rolloverIntervalMillis();
    const double known = toNumber(Corvex::properties().gameSettings["friendRolloverTime"]);
    if (!(interval > 0 && known > 0))
        return now + 24 * hourMillis;
    return known > now ? known : known + (std::floor((now - known) / interval) + 1) * interval;
}

void sendAction(const Value& params, int triesLeft, Backend::Reply onSuccess, Backend::Reply onFailure)
{
    requestAsPlayer("service/setPendingAction", params, onSuccess, unowned([=](const Response& response) {
        if (triesLeft > 1 && isUnanswered(response))
            sendAction(params, triesLeft - 1, onSuccess, onFailure);
        else
            onFailure(response);
    }));
}

} // namespace

SocialActionInfo::SocialActionInfo(PlayerInfo& farm)
    : _farm(&farm)
    , _nextRequestAvailable(own(make<Countdown>()))
    , _friendActionsReset(own(make<Countdown>(method<&SocialActionInfo::resetFriendActions>(this))))
{
}

bool SocialActionInfo::isOwn() const
{
    const Ref<PlayerInfo> farm = _farm.lock();
    return farm && farm->isOwn();
}

// Asking for help

bool SocialActionInfo::hasHelpRequest(const Value& request) const
{
    return std::ranges::any_of(_helpRequests, [&](const Value& each) { return isSamePlot(each, request); });
}

void SocialActionInfo::addHelpRequest(const Value& request)
{
    if (!canRequestHelp())
        return;
    sendNurtureEvent("helpRequest", *CoreEngine::playerInfo(), request);
    _nextRequestAvailable->setCountdownInSeconds(TweakableData::getHelpRequestCooldownInSeconds());
    _helpRequests.push_back(request.copy());
    announcePlot(request);
}

void SocialActionInfo::removeHelpRequest(const Value& request)
{
    if (std::erase_if(_helpRequests, [&](const Value& each) { return isSamePlot(each, request); }) > 0 && isOwn())
        announcePlot(request);
}

void SocialActionInfo::reduceRequestAvailableTime(double fraction, int minimumSeconds, int maximumSeconds)
{
    _nextRequestAvailable->reduceInSeconds(
        toInt32(rolloverIntervalMillis() / 1000), fraction, minimumSeconds, maximumSeconds);
}

Value SocialActionInfo::findHelpOffer(const Value& request) const
{
    for (const Value& offer : _helpOffers)
        if (isSamePlot(offer["requestIdentifier"], request))
            return offer;
    return {};
}

void SocialActionInfo::removeHelpOffer(const Value& request, bool isAccepted)
{
    const Value offer = findHelpOffer(request);
    if (offer.isAbsent())
        return;
    std::erase(_helpOffers, offer);
    if (isOwn()) {
        _handledIds.push_back(toText(offer["id"])); // Also if it is dropped, or it would come back for the next plant.
        flagForSave();
    }
    if (isAccepted) {
        const std::string helper = toText(offer["helperId"]);
        std::erase(_helpedMeFriendIds, helper);
        _helpedMeFriendIds.push_back(helper);
        while (_helpedMeFriendIds.size() > maxRememberedHelpers)
            _helpedMeFriendIds.erase(_helpedMeFriendIds.begin());
    }
    removeHelpRequest(request);
}

// Helping others

bool SocialActionInfo::hasFriendHelpActions() const
{
    return friendHelpActions() < TweakableData::getMaxFriendActions();
}

int SocialActionInfo::getFriendActionsRemaining(std::string_view friendId) const
{
    const auto count = _friendActions.find(friendId);
    const auto waiting = static_cast<int>(std::ranges::count(_friendsBeingHelped, friendId));
    return TweakableData::getMaxActionsPerFriend() - waiting - (count == _friendActions.end() ? 0 : count->second);
}

bool SocialActionInfo::hasActionForCurrentFarmUser() const
{
    const Ref<PlayerInfo> visited = CoreEngine::visitingFriendInfo();
    return visited && getFriendActionsRemaining(visited->platformId()) > 0;
}

int SocialActionInfo::friendActionsResetTime() const
{
    return secondsLeft(_friendActionsReset);
}

void SocialActionInfo::countActionForFriend(std::string_view friendId, bool isHelp)
{
    ++_friendActions[std::string(friendId)];
    _friendHelpActions += isHelp;
    startFirstDay();
    announceCounts();
}

void SocialActionInfo::resetFriendActions()
{
    startFriendActionsReset();
    _friendActions.clear();
    _friendHelpActions = 0;
    _tradesToday.clear();
    announceCounts();
}

void SocialActionInfo::startFirstDay()
{
    if (std::isnan(_friendActionsReset->endTimeInMillis()))
        startFriendActionsReset();
}

void SocialActionInfo::startFriendActionsReset()
{
    _friendActionsReset->setEndTimeInMillis(nextFriendRolloverMillis());
}

void SocialActionInfo::announceCounts()
{
    flagForSave();
    auto update = make<PlayerInfoUpdateEventData>();
    update->friendActionCountChanged = true;
    announce(update);
    updateGrowOpTile();
}

void SocialActionInfo::offerToHelpWithPlant(
    const Value& request, const Ref<PlayerInfo>& helpedFriend, Callback<void(HelpAnswer)> onAnswer)
{
    const Ref<PlayerInfo> helper = CoreEngine::playerInfo();
    const Value action = Value::record({{"type", "helpPlant"},
        {"checkId", concat({"helpPlant_", toInt(request["floorIndex"]), ":", toInt(request["plotIndex"])})},
        {"requestIdentifier", request}, {"helperPlatformId", helper->socialPlatformId()},
        {"helperName", helper->profileName},
        {"helperPic", helper->hideRedorovAvatar ? Value(nullptr) : Value(helper->picture())}});
    const auto onReply = [=, this](const Response& response) mutable {
        if (isDisposed())
            return;
        const HelpAnswer answer = readHelpAnswer(request, *helpedFriend, response);
        _friendsBeingHelped.erase(std::ranges::find(_friendsBeingHelped, helpedFriend->platformId()));
        onAnswer.callOnce(answer);
        updateGrowOpTile();
        globalEvents()->dispatch(Events::HELPED_WITH_PLANT, answer == HelpAnswer::accepted);
    };
    // A placeholder keeps the plot from being helped twice while the request is under way.
    const Ref<SocialActionInfo> helped = helpedFriend->socialActions();
    helped->removeHelpRequest(request);
    helped->_helpOffers.push_back(helpOffer(-1, action));
    sendNurtureEvent("helpOffer", *helpedFriend, request);

    _friendsBeingHelped.push_back(helpedFriend->platformId());
    setPendingAction(*helpedFriend, action, Value::record(), {this, onReply}, {this, onReply});
    updateGrowOpTile();
}

HelpAnswer SocialActionInfo::readHelpAnswer(
    const Value& request, const PlayerInfo& helpedFriend, const Response& response)
{
    const Value taken = asMap(response.params())["pendingAction"];
    const Ref<SocialActionInfo> helped = helpedFriend.socialActions();
    if (!taken.isRecord()) {
        Debugger::logWarning(this, "Error offering help");
        if (!isUnanswered(response))
            return HelpAnswer::refused; // The offer stays: the plant needs no more help.
        helped->removeHelpOffer(request, false);
        return HelpAnswer::unanswered;
    }
    const std::string id = toText(taken["actionId"]);
    if (isHandled(id))
        return HelpAnswer::refused;
    markHandled(id); // Until a save lists it, the help can be repeated: the player may have missed the thanks.
    if (Value offer = helped->findHelpOffer(request); offer.isRecord()) {
        offer.set("id", taken["actionId"]);
        offer.set("helperName", toText(asMap(taken["actionIdentifier"])["helperName"]));
    }
    return HelpAnswer::accepted;
}

// Pending actions

void SocialActionInfo::setPendingAction(
    const PlayerInfo& target, const Value& action, Value params, Backend::Reply onSuccess, Backend::Reply onFailure)
{
    params.set("friendPlatform", target.platform());
    params.set("friendPlatformId", target.platformId());
    params.set("pendingAction", action);
    for (const char* tunable :
        {"remotePushNotificationCategorizedCooldownSeconds", "remotePushNotificationPlayerLastSaveCooldownSeconds"})
        params.set(tunable, TweakableData::getTweakableAsInt(tunable));
    sendAction(params, maxActionTries, onSuccess, onFailure);
}

void SocialActionInfo::refreshPendingActions(Callback<void(bool)> onDone)
{
    requestPendingActions(Value::record(), onDone);
}

void SocialActionInfo::requestPendingActions(const Value& params, Callback<void(bool)> onDone)
{
    const auto onSuccess = [this, onDone](const Response& response) mutable {
        if (isDisposed())
            return;
        loadPendingActions(asMap(response.params())["pendingActions"]);
        onDone.callOnce(true);
    };
    const auto onFailure = [this, onDone]() mutable {
        if (!isDisposed())
            onDone.callOnce(false);
    };
    requestAsPlayer("service/getPendingActions", params, {this, onSuccess}, {this, onFailure});
}

bool SocialActionInfo::isHandled(const std::string& id) const
{
    return std::ranges::count(_handledIds, id) > 0;
}

void SocialActionInfo::loadPendingActions(const Value& pendingActions)
{
    if (pendingActions.isNothing())
        return;
    const std::vector<Value> earlierOffers = isOwn() ? std::exchange(_helpOffers, {}) : _helpOffers;
    for (const auto& [key, entry] : asMap(pendingActions).entries()) {
        const std::string id(key.text());
        if (isOwn() && isHandled(id))
            continue;
        const Value action = asMap(asMap(entry)["actionIdentifier"]);
        const std::string type = toText(action["type"]);
        // Those of a visited farm are loaded again while its shop is open.
        if (type == "helpPlant" && !hasHelpOffer(action["requestIdentifier"]))
            _helpOffers.push_back(helpOffer(id, action));
        else if (type == "sale")
            applySale(id, action);
        else if (type == "purchase" && isOwn())
            receivePurchase(id, action);
    }
    if (!_helpOffers.empty() || !earlierOffers.empty())
        updateGrowOpTile();
}

// The saved record

Value SocialActionInfo::serialize() const
{
    Value counts = Value::record();
    for (const auto& [friendId, count] : _friendActions)
        counts.set(friendId, count);
    return Value::record({{"nextRequestAvailable", _nextRequestAvailable->serialize()},
        {"friendHelpActions", _friendHelpActions}, {"helpRequests", toValue(_helpRequests).copy()},
        {"helpedMeFriendIds", toValue(_helpedMeFriendIds)}, {"friendActions", counts},
        {"tradesToday", toValue(_tradesToday)}, {"friendActionsReset", _friendActionsReset->serialize()}});
}

void SocialActionInfo::deserialize(const Value& saved)
{
    _nextRequestAvailable->deserialize(saved["nextRequestAvailable"]);
    _friendHelpActions = toInt(saved["friendHelpActions"]);
    _friendActions.clear();
    for (const auto& [friendId, count] : asMap(saved["friendActions"]).entries())
        _friendActions[std::string(friendId.text())] = toInt(count);
    _tradesToday.clear();
    readValue(saved["tradesToday"], _tradesToday);
    readValue(saved["helpedMeFriendIds"], _helpedMeFriendIds);
    readValue(saved["helpRequests"].copy(), _helpRequests);
    if (isOwn()) {
        _friendActionsReset->deserialize(saved["friendActionsReset"]);
        startFirstDay();
    }
    updateGrowOpTile();
}

} // namespace zezuvuro
