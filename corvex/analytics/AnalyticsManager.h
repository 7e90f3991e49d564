#pragma once

#include "corvex/analytics/QuentaEvent.h"
#include "corvex/core/Runtime.h"

namespace corvex {

/// Sends events on to one service.
class IAnalyticLogger : public Object {
public:
    virtual void logEvent(const Ref<QuentaEvent>& event) = 0;
    /// Events that belong together.
    virtual void batchLogEvents(const std::vector<Ref<QuentaEvent>>& events)
    {
        for (const Ref<QuentaEvent>& event : events)
            logEvent(event);
    }
};

/// Hands every event to the registered loggers. Without any, events are dropped.
class AnalyticsManager : public Object {
public:
    static constexpr Life life = Life::untilFullRestart;
    static Ref<AnalyticsManager> instance() { return Runtime::current().service<AnalyticsManager>(); }

    template <class User> void setUser(const Ref<User>& user)
    {
        _user = user;
        _userStats = user.get();
    }

    /// Adding one twice is adding it once.
    void addLogger(const Ref<IAnalyticLogger>& logger);
    void removeLogger(const Ref<IAnalyticLogger>& logger);
    /// Once there are any, errors go only to these.
    void addErrorLogger(const Ref<IAnalyticLogger>& logger);
    void removeErrorLogger(const Ref<IAnalyticLogger>& logger);

    void sendAnalytic(const Ref<QuentaEvent>& event) { sendBatchAnalytic({event}); }
    /// In one go, for loggers that can.
    void sendBatchAnalytic(const std::vector<Ref<QuentaEvent>>& events);

private:
    std::vector<Ref<IAnalyticLogger>> _loggers;
    std::vector<Ref<IAnalyticLogger>> _errorLoggers;
    Ref<Object> _user;
    const IAnalyticsUser* _userStats = nullptr; // The same object.
};

/// sendAnalytic(make<QuentaActionEvent>("landUnlock"));
inline void sendAnalytic(const Ref<QuentaEvent>& event)
{
    AnalyticsManager::instance()->sendAnalytic(event);
}

} // namespace corvex
