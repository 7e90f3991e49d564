#include "backend/Services.h"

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
        return find(path, SignedForm(form, _players.secrets().backend), address);
    } catch (const std::exception& error) {
        std::cerr << path << ": " << error.what() << std::endl;
        return refusal(error);
    }
}

std::string Services::find(std::string_view path, const SignedForm& form, const std::string& address)
{
    if (path == "service/getGameSettings")
        return _content.settings(form.textOr("language", "en"), address);
    if (path == "service/getUserDeletionStatus")
        return R"({"status":"STATUS_UNKNOWN"})"; // Nobody has asked to be deleted.
    if (path == "service/getUserData")
        return getUserData(form);
    if (path == "service/getFriendData")
        return getFriendData(form);
    if (path == "service/saveUserData")
        return saveUserData(form);
    throw Error("This backend cannot do \"", path, "\" yet.");
}

std::string Services::getUserData(const SignedForm& form)
{
    const Player player = _players.findOrAdd(form["platform"], form["platformId"], _content.newPlayer());
    std::string session = _players.sessionKey(player.uid);
    // A game that only looks for news goes on with the session that it has.
    const bool isStarting = form.has("multiplePromos") || form.textOr("sessionKey", "") != session;
    if (isStarting)
        session = _players.startSession(player.uid);
    return R"({"user":)" + identity(player, session)
        + R"(,"demographics":{},"pendingActions":{},"messages":{},"mvp":false})";
}

std::string Services::getFriendData(const SignedForm& form)
{
    const auto found = _players.find(form["friendPlatform"], form["friendPlatformId"]);
    if (!found)
        throw Error("This player is unknown here.");
    return R"({"friendData":)" + identity(*found) + R"(,"pendingActions":{}})";
}

std::string Services::saveUserData(const SignedForm& form)
{
    const std::string& userData = form["userData"];
    if (!base::parseJson(userData).isRecord())
        throw Error("The player's record is none.");
    switch (_players.save(form["platform"], form["platformId"], form.textOr("sessionKey", ""),
        base::textToNumber(form["timestamp"]), userData)) {
    case PlayerStore::Saving::unknownPlayer: throw Error("This player is unknown here.");
    case PlayerStore::Saving::oldSession: throw OldSession();
    case PlayerStore::Saving::done: break;
    }
    return R"({"pendingActions":{},"messages":{},"mvp":false})";
}

} // namespace backend
