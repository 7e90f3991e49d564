// The definitions, texts and list of files that a game fetches at its start.
#include "backend/Purchases.h"
#include "backend/QuestCalendar.h"
#include "backend/services/Service.h"
#include "base/Json.h"

namespace backend {

namespace {

using base::Value;

/// The chains in the record of the player who is starting the game. A record that cannot be read has none.
Value savedChains(const Call& call)
{
    const auto saved = call.players.userData(call.form.textOr("platform", ""), call.form.textOr("platformId", ""));
    try {
        return saved ? base::parseJson(*saved)["limitedTimeQuestInfo"] : Value();
    } catch (const base::Error&) {
        return {};
    }
}

std::string getGameSettings(const Call& call)
{
    const std::string quality = call.form.textOr("contentQuality", call.form.textOr("screenQuality", ""));
    const Value chains =
        datedQuestChains(base::parseJson(call.content.questChains()), call.nowMillis, savedChains(call));
    Value own = Value::record({{"limitedTimeQuestChains", chains}});
    if (call.storeKey) {
        const auto uid = call.players.uidOfLogin(call.form.textOr("platform", ""), call.form.textOr("platformId", ""));
        own.set("potbuckPipe", Purchases::pipeRules());
        own.set("potbuckPipeUser", Purchases(call.database(), call.nowMillis).pipeOf(uid.value_or(0)));
    }
    return call.content.settings(call.form.textOr("language", "en"), quality, call.address, call.nowMillis, own);
}

} // namespace

ServiceTable settingsServices()
{
    static constexpr Service services[] = {
        {"service/getGameSettings", getGameSettings, Service::Access::anyone},
    };
    return services;
}

} // namespace backend
