// Loading, saving and deleting the caller's own record.
#include "backend/Promotions.h"
#include "backend/Purchases.h"
#include "backend/services/Service.h"
#include "backend/social/Contests.h"
#include "backend/social/PendingActions.h"
#include "backend/untrusted.h"

namespace backend {

using base::Error;
using base::Value;

namespace {

Value ownIdentity(const Call& call, const Player& player, const std::string& sessionKey)
{
    Value platforms = Value::record();
    if (const std::vector<std::string> accounts = call.players.loginsOf(player.uid, socialPlatform); !accounts.empty())
        platforms.set(socialPlatform, base::toValue(accounts));
    return Value::record({{"uid", player.uid}, {"firstName", ""}, {"lastName", ""}, {"picture", avatarOf(player.uid)},
        {"platform", player.platform}, {"platformId", player.platformId}, {"platforms", platforms},
        {"sessionKey", sessionKey}});
}

/// What the replies to a load and to a save have in common.
Value newsFor(const Call& call, int uid, const Value& record)
{
    return Value::record(
        {{"contestData", Contests(call.database(), call.content, call.nowMillis).contestData(uid, record)},
            {"promoData", datedPromotions(base::parseJson(call.content.promotions()), call.nowMillis)},
            {"pendingActions", PendingActions(call.database(), call.nowMillis).openFor(uid)},
            {"messages", Purchases(call.database(), call.nowMillis).messagesFor(uid)}, {"mvp", false}});
}

/// A game's start sends "multiplePromos": it gets a new session, and a new farm if the device has none. Without that
/// key, a running game only looks for news, and keeps its session.
std::string getUserData(const Call& call)
{
    const SignedForm& form = call.form;
    const bool isStart = form.has("multiplePromos");
    if (isStart && form["platform"] == socialPlatform)
        throw Error("A farm is opened by its device.");
    if (isStart && !call.players.uidOfLogin(form["platform"], form["platformId"]))
        call.newFarms.note(call.client, call.nowMillis);
    const Player player = isStart
        ? call.players.findOrAdd(form["platform"], form["platformId"], call.content.newPlayer())
        : call.caller();
    const Value record = call.recordOf(player.uid);
    const Rules rules(call.content);
    Value user, reply;
    call.database().inTransaction([&] {
        user = ownIdentity(call, player, isStart ? call.players.startSession(player) : form["sessionKey"]);
        Profiles profiles(call.database());
        if (isStart)
            profiles.noteRecord(player.uid, record, call.nowMillis, &rules);
        profiles.completeRecord(player.uid, record);
        reply = Value::record({{"user", user}, {"messageOfTheDay", base::parseJson(call.content.news())},
            {"demographics", Value::record()}});
        for (const auto& [key, value] : newsFor(call, player.uid, record).entries())
            reply.set(key, value);
    });
    user.set("userData", record);
    return toJson(reply);
}

std::string saveUserData(const Call& call)
{
    const std::string& userData = call.form["userData"];
    const Value record = base::parseJson(userData, jsonLimits);
    if (!record.isRecord())
        throw Error("The saved farm is no record.");
    const double sentAt = base::textToNumber(call.form["timestamp"]);
    if (!std::isfinite(sentAt))
        throw Error("The saved farm has no time.");
    const int uid = call.caller().uid;
    Database& database = call.database();
    const Rules rules(call.content);
    call.players.save(uid, sentAt, userData, [&] {
        Profiles(database).noteRecord(uid, record, call.nowMillis, &rules);
        PendingActions(database, call.nowMillis).noteSave(uid, record, call.json("processPendingActions"));
        Contests(database, call.content, call.nowMillis).noteSave(uid, record);
        Purchases(database, call.nowMillis)
            .noteSave(uid, record, call.json("potbuckPipeActions"), call.integer("potbuckPipeLastAction"));
    });
    Value reply = newsFor(call, uid, record);
    if (call.storeKey) {
        reply.set("potbuckPipe", Purchases::pipeRules());
        reply.set("potbuckPipeUserData", Purchases(database, call.nowMillis).pipeOf(uid));
    }
    return toJson(reply);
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
        call.players.remove(call.caller().uid);
    return getUserDeletionStatus(call);
}

/// Like a deletion, but a new farm begins at once, so the next start says nothing of it.
std::string reset(const Call& call)
{
    const Player player = call.caller();
    call.players.remove(player.uid);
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
