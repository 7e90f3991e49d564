#include "zezuvuro/core/backend/CachedGameSettings.h"

#include "base/Error.h"
#include "base/Json.h"
#include "corvex/core/Runtime.h"
#include "corvex/utils/Debugger.h"
#include "device/Device.h"

namespace zezuvuro {

using namespace corvex;

Value CachedGameSettings::read()
{
    const Ref<device::Folder> cache = Runtime::current().device().cache;
    if (!cache->has(FILE_NAME))
        return Value::record();
    try {
        if (const Value settings = parseJson(cache->read(FILE_NAME)); settings.isRecord())
            return settings;
        throw Error("It holds no record.");
    } catch (const Error& error) {
        Debugger::logWarning("CachedGameSettings", FILE_NAME, " is damaged, so it is deleted: ", error.message());
        guard([&] { cache->remove(FILE_NAME); });
        return Value::record();
    }
}

void CachedGameSettings::write(const Value& settings)
{
    try {
        Runtime::current().device().cache->write(FILE_NAME, toJson(settings));
    } catch (const Error& error) {
        Debugger::logWarning("CachedGameSettings", "The settings are not kept: ", error.message());
    }
}

void CachedGameSettings::change(Name member, const Value& value)
{
    Value settings = read();
    settings.set(member, value);
    write(settings);
}

} // namespace zezuvuro
