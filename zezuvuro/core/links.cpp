#include "zezuvuro/core/links.h"

#include "base/Convert.h"
#include "corvex/Corvex.h"
#include "corvex/remote/http/Writer.h"
#include "corvex/utils/LogFailure.h"
#include "device/Device.h"
#include "zezuvuro/core/backend/CachedGameSettings.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"

namespace zezuvuro {

using namespace corvex;

void openLink(const std::string& address, const Value& query)
{
    if (address.empty())
        return;
    std::string link = address;
    if (query.isRecord()) {
        const std::size_t fragment = std::min(link.find('#'), link.size());
        link.insert(fragment, (link.find('?') < fragment ? "&" : "?") + make<QueryWriter>()->writeData(query));
    }
    logFailure("openLink", [&] { Runtime::current().device().system->openLink(link); });
}

Value deviceQuery()
{
    const PlatformProperties& platform = Corvex::platformProperties();
    return Value::record(
        {{"platformId", supportId()}, {"platform", platform.platformName}, {"version", platform.clientVersion},
            {"deviceModel", platform.platformModel}, {"deviceOS", platform.platformVersion}});
}

std::string supportId()
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const int uid = player ? player->internalId() : 0;
    return uid > 0 ? numberToText(uid) : textOr(CachedGameSettings::read(), "supportId", "");
}

void keepSupportId()
{
    if (const std::string id = supportId(); id != textOr(CachedGameSettings::read(), "supportId", ""))
        CachedGameSettings::change("supportId", id);
}

} // namespace zezuvuro
