// The definitions, texts and list of files that a game fetches at its start.
#include "backend/PublicView.h"
#include "backend/Purchases.h"
#include "backend/QuestCalendar.h"
#include "backend/services/Service.h"
#include "base/Json.h"

namespace backend {

namespace {

using base::Value;

/// The farm of the device that starts the game. There is no session yet, and others may know the id of an account.
int uidOfDevice(const Call& call)
{
    const std::string platform = call.form.textOr("platform", "");
    const auto uid = call.players.uidOfLogin(platform, call.form.textOr("platformId", ""));
    return platform == socialPlatform ? 0 : uid.value_or(0);
}

/// The chains in the player's record. One that cannot be read has none.
Value savedChains(const Call& call, int uid)
{
    const std::optional<std::string> saved = call.players.userData(uid);
    try {
        return saved ? base::parseJson(*saved)["limitedTimeQuestInfo"] : Value();
    } catch (const base::Error&) {
        return {};
    }
}

std::string getGameSettings(const Call& call)
{
    const std::string language = call.form.textOr("language", "en");
    // Those games have no relay, so they cannot read today's layouts, and no text that says so.
    if (call.form.textOr("clientVersion", "") == "0.1")
        throw FatalRefusal(language == "de"
                ? "Das Spiel auf dem befreundeten Rechner ist neuer als deins. Schließe deins, aktualisiere es mit git "
                  "pull und starte es neu."
                : "The game on your friend's computer is newer than yours. Close yours, update it with git pull, and "
                  "start it again.");
    const std::string quality = call.form.textOr("contentQuality", call.form.textOr("screenQuality", ""));
    const int uid = uidOfDevice(call);
    const Value chains =
        datedQuestChains(base::parseJson(call.content.questChains()), call.nowMillis, savedChains(call, uid));
    Value own = Value::record({{"limitedTimeQuestChains", chains}});
    if (call.storeKey) {
        own.set("potbuckPipe", Purchases::pipeRules());
        own.set("potbuckPipeUser", Purchases(call.database(), call.nowMillis).pipeOf(uid));
    }
    return call.content.settings(language, quality, call.address, call.nowMillis, own);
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
