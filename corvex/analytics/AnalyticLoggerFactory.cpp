#include "corvex/analytics/AnalyticLoggerFactory.h"

#include "base/Json.h"
#include "corvex/analytics/QuentaLogger.h"
#include "corvex/Corvex.h"
#include "corvex/utils/Debugger.h"

namespace corvex {

void AnalyticsDebugLogger::logEvent(const Ref<QuentaEvent>& event)
{
    Debugger::log(this, toJson(event->eventData()));
}

AnalyticLoggerFactory::AnalyticLoggerFactory()
{
    add("quenta", [] { return Ref<IAnalyticLogger>(make<QuentaLogger>()); });
    add("debug",
        [] { return Corvex::properties().debugMode ? Ref<IAnalyticLogger>(make<AnalyticsDebugLogger>()) : nullptr; });
}

void AnalyticLoggerFactory::add(std::string_view key, Maker maker)
{
    _makers[std::string(key)] = std::move(maker);
}

Ref<IAnalyticLogger> AnalyticLoggerFactory::construct(std::string_view key) const
{
    const auto place = _makers.find(key);
    const Ref<IAnalyticLogger> made = place == _makers.end() ? nullptr : place->second();
    if (!made)
        Debugger::logWarning(this, "Ignoring unrecognized analytics logger key ", key);
    return made;
}

} // namespace corvex
