#include "corvex/analytics/QuentaEvents.h"

#include "base/Text.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/Corvex.h"
#include "corvex/NativeUtils.h"
#include "device/Crypto.h"
#include "device/Device.h"

#include <cmath>

namespace corvex {

namespace {

double unixSeconds()
{
    return std::floor(Runtime::current().device().clock->wallTime().millis / 1000);
}

} // namespace

void QuentaSessionBeginEvent::addEventData(Value& data)
{
    QuentaEvent::addEventData(data);
    AnalyticsManager::instance()->sessionStartTime = unixSeconds();
}

QuentaSessionEndEvent::QuentaSessionEndEvent(
    std::string_view callStack, std::string_view exception, std::string_view reason)
    : QuentaEvent("sessionEnd", {{"callStack", callStack}, {"exception", exception}, {"reason", reason}})
{
}

void QuentaSessionEndEvent::addEventData(Value& data)
{
    QuentaEvent::addEventData(data);
    const Ref<AnalyticsManager> manager = AnalyticsManager::instance();
    data.set("duration", manager->sessionStarted() ? unixSeconds() - manager->sessionStartTime : -1);
}

void QuentaUserUpdateEvent::setAge(int minAge, int maxAge)
{
    _age = maxAge == 0 ? concat({minAge, "+"}) : concat({minAge, "-", maxAge});
}

void QuentaUserUpdateEvent::addEventData(Value& data)
{
    QuentaEvent::addEventData(data);
    Value user = data["user"].isRecord() ? data["user"].copy() : Value::record();
    const PlatformProperties& platform = Corvex::platformProperties();
    const std::string language = locale.empty() ? Runtime::current().device().system->language() : locale;
    const std::string ip = NativeUtils::instance()->getIpAddress();
    // Tells devices apart. The id itself opens the farm, so it is for the game's backend only.
    const std::string& id = platform.platformUserId;
    const std::string fingerprint = id.empty() ? "" : device::toHex(device::hmacSha1("android_id", id));
    const std::initializer_list<std::pair<const char*, std::string_view>> known = {{"age", _age}, {"name", realName},
        {"alias", playerAlias}, {"gender", gender}, {"locale", language}, {"ip", ip}, {"advertisingID", advertisingId},
        {"email", email}, {"openId", platform.openId}, {"appleId", platform.appleId},
        {"macAddress", platform.macAddress}, {"deviceModel", platform.platformModel},
        {"deviceOs", platform.platformVersion}, {"android_id", fingerprint}};
    for (const auto& [key, text] : known)
        if (!text.empty())
            user.set(key, text);
    data.set("user", user);
}

} // namespace corvex
