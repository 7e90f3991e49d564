#include "backend/Services.h"

#include "backend/Chests.h"
#include "base/Error.h"
#include "base/Json.h"

#include <iostream>

namespace backend {

using base::Error;
using base::Value;

namespace {

/// The game has to load its player again.
struct OldSession : Error {
    OldSession() : Error("Your farm has been opened somewhere else since. It will be loaded again.") {}
};

void throwUnlessDone(PlayerStore::Saving outcome)
{
    switch (outcome) {
    case PlayerStore::Saving::unknownPlayer: throw Error("This player is unknown here.");
    case PlayerStore::Saving::oldSession: throw OldSession();
    case PlayerStore::Saving::done: break;
    }
}

std::string refusal(const std::exception& error)
{
    Value reply = Value::record({{"error", error.what()}});
    if (dynamic_cast<const OldSession*>(&error))
        reply.set("needRefresh", true);
    return toJson(reply);
}

/// With the saved record as it was stored: it need not be read for this.
std::string identity(const Player& player, const std::string& sessionKey = "")
{
    Value record = Value::record({{"uid", player.uid}, {"firstName", ""}, {"lastName", ""}, {"picture", ""},
        {"platform", player.platform}, {"platformId", player.platformId}, {"platforms", Value::record()}});
    if (!sessionKey.empty())
        record.set("sessionKey", sessionKey);
    std::string json = toJson(record);
    json.back() = ',';
    return json + "\"userData\":" + player.userData + "}";
}

} // namespace

std::string Services::answer(std::string_view path, std::string_view form, const std::string& address)
{
    try {
        const SignedForm checked(form, _players.secrets().backend);
        return (this->*find(path))({checked, address});
    } catch (const std::exception& error) {
        std::cerr << path << ": " << error.what() << std::endl;
        return refusal(error);
    }
}

Services::Service Services::find(std::string_view path)
{
    static const std::map<std::string_view, Service> services = {
        {"service/getGameSettings", &Services::getGameSettings},
        {"service/deleteUser", &Services::deleteUser},
        {"service/getUserDeletionStatus", &Services::getUserDeletionStatus},
        {"service/getUserData", &Services::getUserData},
        {"service/getFriendData", &Services::getFriendData},
        {"service/saveUserData", &Services::saveUserData},
        {"service/getPendingActions", &Services::getPendingActions},
        {"service/openGachaChest", &Services::openGachaChest},
        {"service/getGachaChestSummaries", &Services::getGachaChestSummaries},
        {"purchases/verify", &Services::verifyPurchases},
        {"purchases/claim", &Services::claimPurchases},
    };
    const auto place = services.find(path);
    if (place == services.end())
        throw Error("This backend cannot do \"", path, "\" yet.");
    return place->second;
}

std::string Services::getGameSettings(const Call& call)
{
    const std::string quality = call.form.textOr("contentQuality", call.form.textOr("screenQuality", ""));
    return _content.settings(call.form.textOr("language", "en"), quality, call.address);
}

std::string Services::deleteUser(const Call& call)
{
    const SignedForm& form = call.form;
    throwUnlessDone(_players.remove(form["platform"], form["platformId"], form.textOr("sessionKey", "")));
    return getUserDeletionStatus(call);
}

std::string Services::getUserDeletionStatus(const Call& call)
{
    const bool isDeleted = _players.wasRemoved(call.form["platform"], call.form["platformId"]);
    return toJson(Value::record({{"status", isDeleted ? "STATUS_DONE" : "STATUS_UNKNOWN"}}));
}

std::string Services::getUserData(const Call& call)
{
    const SignedForm& form = call.form;
    const bool isStart = form.has("multiplePromos");
    if (!isStart && _players.wasRemoved(form["platform"], form["platformId"]))
        throw Error("This player is unknown here."); // A game that is still open does not begin their new farm.
    const Player player = _players.findOrAdd(form["platform"], form["platformId"], _content.newPlayer());
    std::string session = _players.sessionKey(player.uid);
    // A game that only looks for news goes on with the session that it has.
    const bool isPlaying = !session.empty() && form.textOr("sessionKey", "") == session;
    if (!isPlaying || isStart)
        session = _players.startSession(player.uid);
    return R"({"user":)" + identity(player, session)
        + R"(,"demographics":{},"pendingActions":{},"messages":{},"mvp":false})";
}

std::string Services::getFriendData(const Call& call)
{
    const SignedForm& form = call.form;
    const auto found = _players.find(form["friendPlatform"], form["friendPlatformId"]);
    if (!found)
        throw Error("This player is unknown here.");
    return R"({"friendData":)" + identity(*found) + R"(,"pendingActions":{}})";
}

std::string Services::saveUserData(const Call& call)
{
    const SignedForm& form = call.form;
    const std::string& userData = form["userData"];
    if (!base::parseJson(userData).isRecord())
        throw Error("The player's record is none.");
    throwUnlessDone(_players.save(form["platform"], form["platformId"], form.textOr("sessionKey", ""),
        base::textToNumber(form["timestamp"]), userData));
    return R"({"pendingActions":{},"messages":{},"mvp":false})";
}

std::string Services::getPendingActions(const Call&)
{
    return R"({"pendingActions":{}})"; // Players cannot do anything for each other yet.
}

std::string Services::openGachaChest(const Call& call)
{
    const Value rewards = Chests(base::parseJson(_content.chests())).open(call.form["gachaChestId"]);
    return toJson(Value::record({{"rewards", rewards}}));
}

std::string Services::getGachaChestSummaries(const Call& call)
{
    const Chests chests(base::parseJson(_content.chests()));
    Value summaries = Value::record();
    for (const Value& id : base::parseJson(call.form["gachaChestIds"]).items())
        summaries.set(id.text(), chests.summary(id.text()));
    return toJson(Value::record({{"gachaChestSummaries", summaries}}));
}

// There is no store whose receipts could be checked here. Games keep their orders for a backend that can.

std::string Services::verifyPurchases(const Call&)
{
    return "[]";
}

std::string Services::claimPurchases(const Call&)
{
    return R"({"messages":{}})";
}

} // namespace backend
