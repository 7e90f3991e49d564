#pragma once

#include "corvex/analytics/QuentaEvent.h"
#include "corvex/core/Runtime.h"

namespace corvex {

/// Sends events on to one service.
class IAnalyticLogger : public Object {
public:
    using EventList = std::vector<Ref<QuentaEvent>>;

    virtual void logEvent(const Ref<QuentaEvent>& event) = 0;
    /// Events that belong together.
    virtual void batchLogEvents(const EventList& events)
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

    /// Unix time in seconds; -1 while no session is started. The event that begins a session sets it, the game ends it.
    double sessionStartTime = -1;
    bool sessionStarted() const { return sessionStartTime != -1; }

    /// Adding one twice is adding it once.
    void addLogger(const Ref<IAnalyticLogger>& logger);
    void removeLogger(const Ref<IAnalyticLogger>& logger);
    /// Once there are any, errors go only to these.
    void addErrorLogger(const Ref<IAnalyticLogger>& logger);
    void removeErrorLogger(const Ref<IAnalyticLogger>& logger);

    void sendAnalytic(const Ref<QuentaEvent>& event);
    /// An event of any name with any members.
    void sendSimple(std::string_view name, const Value& members = Value::record());
    /// Events that belong together. What goes to the error loggers is taken off the list, and reaches them last first.
    void sendBatchAnalytic(std::vector<Ref<QuentaEvent>>& events);

private:
    bool isForErrorLoggers(const Ref<QuentaEvent>& event) const;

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
