#pragma once

#include "base/Callback.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/remote/http/Response.h"

namespace corvex {

/// Keeps events until they are delivered, also over the end of the game.
class IAnalyticCacher : public Object {
public:
    using EventList = std::vector<Ref<QuentaEvent>>;

    /// Keeps it as waiting, then calls back with it.
    virtual void cacheEvent(const Ref<QuentaEvent>& event, Callback<void(const Ref<QuentaEvent>&)> then) = 0;
    virtual void cacheBatchEvents(const EventList& events, Callback<void(const EventList&)> then) = 0;
    virtual void removeBatchEvents(const EventList& events) = 0;
    virtual void flagBatchAsSending(const EventList& events) = 0;
    /// They wait again.
    virtual void flagBatchAsCached(const EventList& events) = 0;
    static constexpr int all = -1;
    /// Calls back with the events that wait, but not with more than `max`.
    virtual void getCachedEvents(Callback<void(const EventList&)> then, int max = all) = 0;

    // One at a time.
    virtual void removeEvent(const Ref<QuentaEvent>& event) { removeBatchEvents({event}); }
    virtual void flagAsSending(const Ref<QuentaEvent>& event) { flagBatchAsSending({event}); }
    virtual void flagAsCached(const Ref<QuentaEvent>& event) { flagBatchAsCached({event}); }
};

/// Sends events to the makers' own analytics service, signed. What that service does not count is left out.
///
/// Without a cache an event is sent once, whether it arrives or not. With one it waits there until it has;
/// each delivery takes some waiting ones along.
class QuentaLogger : public IAnalyticLogger {
public:
    /// Throws when the service's address or keys are not set.
    explicit QuentaLogger(Ref<IAnalyticCacher> cacher = nullptr);

    void logEvent(const Ref<QuentaEvent>& event) override;
    void batchLogEvents(const EventList& events) override;

protected:
    virtual void sendEvent(const Ref<QuentaEvent>& event);
    virtual void sendBatchEvents(const EventList& events);
    /// A copy of the event's record with what the service wants to know of the app.
    virtual Value getEventData(const Ref<QuentaEvent>& event) const;

private:
    void post(std::string_view path, const Value& params, const Value& events, double timestamp,
        Callback<void(const Response&)> onSuccess, Callback<void(const Response&)> onError);
    void sendWaiting();

    void onSendSuccess(const Response& response);
    void onSendError(const Response& response);
    void onSendBatchSuccess(const Response& response);
    void onSendBatchError(const Response& response);

    Ref<IAnalyticCacher> _cacher;
};

} // namespace corvex
