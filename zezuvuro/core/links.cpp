#include "zezuvuro/core/links.h"

#include "corvex/Corvex.h"
#include "corvex/remote/http/Writer.h"
#include "corvex/utils/LogFailure.h"
#include "device/Device.h"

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
    return Value::record({{"platformId", platform.platformUserId}, {"platform", platform.platformName},
        {"version", platform.clientVersion}, {"deviceModel", platform.platformModel},
        {"deviceOS", platform.platformVersion}});
}

} // namespace zezuvuro
