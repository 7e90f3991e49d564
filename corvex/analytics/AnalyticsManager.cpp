#include "corvex/analytics/AnalyticsManager.h"

#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/utils/LogFailure.h"

#include <algorithm>

namespace corvex {

namespace {

void addTo(std::vector<Ref<IAnalyticLogger>>& loggers, const Ref<IAnalyticLogger>& logger)
{
    if (logger && !std::ranges::count(loggers, logger))
        loggers.push_back(logger);
}

/// The game can do without analytics: a logger that fails leaves a line in the log, and the others still get the event.
template <class Call> void callEach(std::vector<Ref<IAnalyticLogger>> loggers, Call call)
{
    for (const Ref<IAnalyticLogger>& logger : loggers)
        logFailure("AnalyticsManager", [&] { call(*logger); });
}

} // namespace

void AnalyticsManager::addLogger(const Ref<IAnalyticLogger>& logger)
{
    addTo(_loggers, logger);
    if (logger)
        own(logger); // The game loop and the events of the game may still know it.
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

bool AnalyticsManager::isForErrorLoggers(const Ref<QuentaEvent>& event) const
{
    return !_errorLoggers.empty() && as<QuentaErrorEvent>(event);
}

void AnalyticsManager::sendAnalytic(const Ref<QuentaEvent>& event)
{
    event->setUser(_userStats);
    callEach(
        isForErrorLoggers(event) ? _errorLoggers : _loggers, [&](IAnalyticLogger& logger) { logger.logEvent(event); });
    event->setUser(nullptr);
}

void AnalyticsManager::sendSimple(std::string_view name, const Value& members)
{
    sendAnalytic(make<SimpleQuentaEvent>(name, members));
}

void AnalyticsManager::sendBatchAnalytic(std::vector<Ref<QuentaEvent>>& events)
{
    const std::vector<Ref<QuentaEvent>> all = events;
    std::vector<Ref<QuentaEvent>> errors;
    std::ranges::copy_if(all.rbegin(), all.rend(), std::back_inserter(errors),
        [this](const Ref<QuentaEvent>& event) { return isForErrorLoggers(event); });
    std::erase_if(events, [this](const Ref<QuentaEvent>& event) { return isForErrorLoggers(event); });

    for (const Ref<QuentaEvent>& event : all)
        event->setUser(_userStats);
    if (!errors.empty())
        callEach(_errorLoggers, [&](IAnalyticLogger& logger) { logger.batchLogEvents(errors); });
    if (!events.empty())
        callEach(_loggers, [&](IAnalyticLogger& logger) { logger.batchLogEvents(events); });
    for (const Ref<QuentaEvent>& event : all)
        event->setUser(nullptr);
}

} // namespace corvex
