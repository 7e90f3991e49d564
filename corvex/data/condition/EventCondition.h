#pragma once

#include "corvex/data/condition/Condition.h"

namespace base {
class Event;
}

namespace corvex {

/// Watches the global event named by "eventId".
class EventCondition : public Condition {
public:
    using Condition::Condition;

    void addEventListeners(WeakCallback<> onEventFunction) override;
    void removeEventListeners() override;

protected:
    /// Each condition handles its event its own way.
    virtual void onEvent(Event& event);
    void callEventFunction() { _eventCallback(); }
    /// An "eventId" that is missing or empty is never listened for.
    void listenForEvent();
    void unlistenForEvent();

private:
    WeakCallback<> _eventCallback;
};

} // namespace corvex
