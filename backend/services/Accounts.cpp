// Linking a farm to an account on the social platform, through which other devices reach it.
//
// These requests carry no proof that the account is the caller's. Whoever knew somebody's id there could take their
// farm, so they are refused unless the backend was started to trust such ids.
#include "backend/services/Service.h"
#include "backend/social/Profiles.h"
#include "base/Json.h"

namespace backend {

using base::Error;

namespace {

const std::string& trustedSocialId(const Call& call, std::string_view platformKey, std::string_view idKey)
{
    if (!call.trustsSocialIds)
        throw Error("This backend cannot check accounts of the social platform.");
    if (call.form[platformKey] != socialPlatform || call.form[idKey].empty())
        throw Error("That is no account of the social platform.");
    return call.form[idKey];
}

/// Links an account that is free. Otherwise it describes the account's farm, if that is another one.
std::string checkAccount(const Call& call)
{
    const std::string& id = trustedSocialId(call, "checkPlatform", "checkPlatformId");
    const int uid = call.caller().uid;
    const std::optional<int> linked = call.players.uidOfLogin(socialPlatform, id);
    if (!linked)
        call.players.moveLogin(socialPlatform, id, uid);
    if (linked.value_or(uid) == uid)
        return "{}";
    const PublicProfile other = Profiles(call.database()).find(*linked, uid).value();
    return toJson(Value::record({{"user",
        Value::record({{"userData", Value::record({{"level", other.card["level"]}})},
            {"updated", other.playedAtMillis / 1000}})}}));
}

/// Afterwards the device and the account both lead to the chosen farm.
std::string switchAccount(const Call& call)
{
    const std::string& id = trustedSocialId(call, "socialPlatform", "socialPlatformId");
    const Player player = call.caller();
    const std::optional<int> linked = call.players.uidOfLogin(socialPlatform, id);
    if (call.form["usePlatform"] != socialPlatform)
        call.players.moveLogin(socialPlatform, id, player.uid);
    else if (linked)
        call.players.moveLogin(player.platform, player.platformId, *linked);
    else
        throw Error("This account has no farm.");
    return "{}";
}

} // namespace

ServiceTable accountServices()
{
    static constexpr Service services[] = {
        {"service/checkAccount", checkAccount},
        {"service/switchAccount", switchAccount},
    };
    return services;
}

} // namespace backend
