// The definitions, texts and list of files that a game fetches at its start.
#include "backend/services/Service.h"

namespace backend {

namespace {

std::string getGameSettings(const Call& call)
{
    const std::string quality = call.form.textOr("contentQuality", call.form.textOr("screenQuality", ""));
    return call.content.settings(call.form.textOr("language", "en"), quality, call.address, call.nowMillis);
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
