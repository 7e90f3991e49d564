#pragma once

#include "base/Value.h"

#include <string>

namespace corvex {

using namespace base;

/// Whom analytics events are about.
class IAnalyticsUser {
public:
    virtual ~IAnalyticsUser() = default;
    /// A record that goes into the "user" member of every event.
    virtual Value userStats() const = 0;
};

/// Something worth counting. Classes for one kind of event add their members in addEventData().
class QuentaEvent : public Object {
public:
    explicit QuentaEvent(std::string eventName = "") : _eventName(std::move(eventName)) {}

    const std::string& name() const { return _eventName; }
    void setUser(const IAnalyticsUser* user) { _user = user; }

    /// Built at the first read. All loggers share it, so what one adds the next ones see.
    Value eventData();

protected:
    /// An override calls its base's first.
    virtual void addEventData(Value& data);

private:
    std::string _eventName;
    const IAnalyticsUser* _user = nullptr; // Only valid while the manager hands the event out.
    Value _eventData;
};

} // namespace corvex
