// The definitions, texts and list of files that a game fetches at its start.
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
    return call.content.settings(call.form.textOr("language", "en"), quality, call.address, call.nowMillis,
        Value::record({{"limitedTimeQuestChains", chains}}));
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
