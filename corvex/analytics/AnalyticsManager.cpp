#include "corvex/analytics/AnalyticsManager.h"

#include "base/Error.h"
#include "corvex/analytics/QuentaErrorEvent.h"

#include <algorithm>

namespace corvex {

namespace {

void addTo(std::vector<Ref<IAnalyticLogger>>& loggers, const Ref<IAnalyticLogger>& logger)
{
    if (logger && !std::ranges::count(loggers, logger))
        loggers.push_back(logger);
}

} // namespace

void AnalyticsManager::addLogger(const Ref<IAnalyticLogger>& logger)
{
    addTo(_loggers, logger);
}

void AnalyticsManager::removeLogger(const Ref<IAnalyticLogger>& logger)
{
    std::erase(_loggers, logger);
}

void AnalyticsManager::addErrorLogger(const Ref<IAnalyticLogger>& logger)
{
    addTo(_errorLoggers, logger);
}

void AnalyticsManager::removeErrorLogger(const Ref<IAnalyticLogger>& logger)
{
    std::erase(_errorLoggers, logger);
}

void AnalyticsManager::sendAnalytic(const Ref<QuentaEvent>& event)
{
    event->setUser(_userStats);
    bool isForErrorLoggers = !_errorLoggers.empty() && as<QuentaErrorEvent>(event);
    auto loggers = isForErrorLoggers ? _errorLoggers : _loggers;
    for (const Ref<IAnalyticLogger>& logger : loggers)
        guard([&] { logger->logEvent(event); }); // No failure of a logger reaches the one who reports something.
    event->setUser(nullptr);
}

} // namespace corvex
