#include "backend/services/Service.h"

#include "backend/PublicView.h"
#include "backend/untrusted.h"

namespace backend {

Player Call::caller() const
{
    std::optional<Player> player = players.findBySession(form.textOr("sessionKey", ""));
    if (!player || form.textOr("platform", player->platform) != player->platform
        || form.textOr("platformId", player->platformId) != player->platformId)
        throw OldSession();
    return std::move(*player);
}

int Call::integer(std::string_view key) const
{
    return base::toInt32(base::textToNumber(form.textOr(key, "")));
}

Value Call::json(std::string_view key) const
{
    return form.has(key) ? base::parseJson(form[key], jsonLimits) : Value();
}

std::optional<int> Call::friendUid() const
{
    const std::string &platform = form["friendPlatform"], &id = form["friendPlatformId"];
    if (id == "zodav")
        return zodavUid;
    if (platform == socialPlatform)
        return players.uidOfLogin(platform, id);
    const std::optional<int> uid = uidOfPublicId(platform, id);
    return uid && Database::Query(database(), "SELECT 1 FROM profiles WHERE uid = ?", *uid).next() ? uid : std::nullopt;
}

Value Call::recordOf(int uid) const
{
    const Value record = base::parseJson(uid == zodavUid ? content.zodav() : players.userData(uid).value_or("null"));
    if (!record.isRecord())
        throw base::Error("This player is unknown here.");
    return record;
}

} // namespace backend
