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

void AnalyticsManager::sendBatchAnalytic(const std::vector<Ref<QuentaEvent>>& events)
{
    std::vector<Ref<QuentaEvent>> forAll, forErrorLoggers;
    for (const Ref<QuentaEvent>& event : events) {
        event->setUser(_userStats);
        (!_errorLoggers.empty() && as<QuentaErrorEvent>(event) ? forErrorLoggers : forAll).push_back(event);
    }
    // No failure of a logger reaches the one who reports something.
    auto send = [](auto loggers, const std::vector<Ref<QuentaEvent>>& some) {
        for (const Ref<IAnalyticLogger>& logger : loggers)
            guard([&] { some.size() == 1 ? logger->logEvent(some[0]) : logger->batchLogEvents(some); });
    };
    if (!forErrorLoggers.empty())
        send(_errorLoggers, forErrorLoggers);
    if (!forAll.empty())
        send(_loggers, forAll);
    for (const Ref<QuentaEvent>& event : events)
        event->setUser(nullptr);
}

} // namespace corvex
