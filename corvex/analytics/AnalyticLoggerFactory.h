#pragma once

#include "corvex/analytics/AnalyticsManager.h"

#include <map>

namespace corvex {

/// Writes events to the log, for developers.
class AnalyticsDebugLogger : public IAnalyticLogger {
public:
    void logEvent(const Ref<QuentaEvent>& event) override;
};

/// Makes loggers by the names that the game's settings list: "quenta", "debug", and those added by the game.
class AnalyticLoggerFactory : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<AnalyticLoggerFactory> instance() { return Runtime::current().service<AnalyticLoggerFactory>(); }

    using Maker = Callback<Ref<IAnalyticLogger>()>;

    AnalyticLoggerFactory();
    void add(std::string_view key, Maker maker);
    /// Null for an unknown name, and for "debug" outside debug mode. Throws when the logger is not set up.
    Ref<IAnalyticLogger> construct(std::string_view key) const;

private:
    std::map<std::string, Maker, std::less<>> _makers;
};

} // namespace corvex
