// Loading, saving and deleting the caller's own record.
#include "backend/services/Service.h"
#include "base/Json.h"

namespace backend {

using base::Error;
using base::Value;

namespace {

/// The record goes out as it was stored, without being parsed.
std::string ownIdentity(const Player& player, const std::string& sessionKey, const std::string& userData)
{
    std::string json = toJson(Value::record(
        {{"uid", player.uid}, {"firstName", ""}, {"lastName", ""}, {"picture", ""}, {"platform", player.platform},
            {"platformId", player.platformId}, {"platforms", Value::record()}, {"sessionKey", sessionKey}}));
    json.back() = ',';
    return json + "\"userData\":" + userData + "}";
}

/// A game's start sends "multiplePromos": it gets a new session, and a new farm if the device has none. Without that
/// key, a running game only looks for news, and keeps its session.
std::string getUserData(const Call& call)
{
    const SignedForm& form = call.form;
    const bool isStart = form.has("multiplePromos");
    const Player player = isStart
        ? call.players.findOrAdd(form["platform"], form["platformId"], call.content.newPlayer())
        : call.caller();
    const std::string sessionKey = isStart ? call.players.startSession(player.uid) : form["sessionKey"];
    return R"({"user":)" + ownIdentity(player, sessionKey, call.players.userData(player.uid).value())
        + R"(,"messageOfTheDay":)" + call.content.news()
        + R"(,"demographics":{},"pendingActions":{},"messages":{},"mvp":false})";
}

std::string saveUserData(const Call& call)
{
    const std::string& userData = call.form["userData"];
    if (!base::parseJson(userData).isRecord())
        throw Error("The player's record is none.");
    call.players.save(call.caller().uid, base::textToNumber(call.form["timestamp"]), userData);
    return R"({"pendingActions":{},"messages":{},"mvp":false})";
}

bool isDeleted(const Call& call)
{
    return call.players.wasRemoved(call.form["platform"], call.form["platformId"]);
}

std::string getUserDeletionStatus(const Call& call)
{
    return toJson(Value::record({{"status", isDeleted(call) ? "STATUS_DONE" : "STATUS_UNKNOWN"}}));
}

/// Checks the session itself: a game that has missed the reply asks again, and has no session any more.
std::string deleteUser(const Call& call)
{
    if (!isDeleted(call))
        call.players.remove(call.caller());
    return getUserDeletionStatus(call);
}

/// Like a deletion, but a new farm begins at once, so the next start says nothing of it.
std::string reset(const Call& call)
{
    const Player player = call.caller();
    call.players.remove(player);
    call.players.findOrAdd(player.platform, player.platformId, call.content.newPlayer());
    return "{}";
}

} // namespace

ServiceTable playerServices()
{
    static constexpr Service services[] = {
        {"service/getUserData", getUserData, Service::Access::anyone},
        {"service/saveUserData", saveUserData},
        {"service/getUserDeletionStatus", getUserDeletionStatus, Service::Access::anyone},
        {"service/reset", reset},
        {"service/deleteUser", deleteUser, Service::Access::anyone},
    };
    return services;
}

} // namespace backend
