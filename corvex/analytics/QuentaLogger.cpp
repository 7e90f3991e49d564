#include "corvex/analytics/QuentaLogger.h"

#include "base/Convert.h"
#include "base/Error.h"
#include "base/Json.h"
#include "corvex/Corvex.h"
#include "corvex/remote/http/Request.h"

#include <algorithm>

namespace corvex {

namespace {

constexpr int resentAtOnce = 10;

constexpr std::string_view PROHIBITED_EVENT_TYPES[] = {"notification_scheduled", "screen_view", "karma_action",
    "spend_virtual_currency", "worker_removed", "level_up", "questStep", "workerStorage", "purchase_soft",
    "list_for_sale", "questComplete", "worker_placed", "altrev_video", "decorationStorage", "notification_opened",
    "gizmo_upgrade", "notification_received"};

bool isSkipped(const Ref<QuentaEvent>& event)
{
    return event->audience() == QuentaEvent::Audience::allButQuenta
        || std::ranges::count(PROHIBITED_EVENT_TYPES, event->name());
}

/// In a batch, events are texts and numbers only.
Value flatten(const Value& data)
{
    Value flat = Value::record();
    for (const auto& [key, value] : data.entries())
        if (value.isFlag())
            flat.set(key, value.flag() ? 1 : 0);
        else
            flat.set(key, value.isText() || value.isNumber() ? value : Value(toJson(value)));
    return flat;
}

bool says(const Value& reply, std::string_view member)
{
    return reply.isRecord() && truthy(reply[member]);
}

/// What the service says of one event of a batch.
bool isAccepted(const Value& answers, std::size_t index)
{
    return index < answers.size() && says(answers[index], "authentication") && says(answers[index], "success");
}

} // namespace

QuentaLogger::QuentaLogger(Ref<IAnalyticCacher> cacher) : _cacher(std::move(cacher))
{
    const CorvexProperties& properties = Corvex::properties();
    if (properties.quentaUrl.empty() || properties.quentaAppId.empty() || properties.quentaAppSecret.empty())
        throw Error("Please check your CorvxProperties config. quentaUrl, quentaAppId and quentaAppSecret are not all "
                    "setup correctly.");
}

void QuentaLogger::logEvent(const Ref<QuentaEvent>& event)
{
    event->eventData(); // The cache may call back later, when the event no longer knows its user.
    if (_cacher)
        _cacher->cacheEvent(event, method<&QuentaLogger::sendEvent>(this));
    else
        sendEvent(event);
}

void QuentaLogger::batchLogEvents(const EventList& events)
{
    for (const Ref<QuentaEvent>& event : events)
        event->eventData();
    if (_cacher)
        _cacher->cacheBatchEvents(events, method<&QuentaLogger::sendBatchEvents>(this));
    else
        sendBatchEvents(events);
}

Value QuentaLogger::getEventData(const Ref<QuentaEvent>& event) const
{
    Value data = event->eventData().copy();
    data.set("appId", Corvex::properties().quentaAppId);
    data.set("platform", Corvex::platformProperties().platformName);
    data.set("appVersion", Corvex::platformProperties().clientVersion);
    return data;
}

void QuentaLogger::sendEvent(const Ref<QuentaEvent>& event)
{
    if (isSkipped(event))
        return;
    if (_cacher)
        _cacher->flagAsSending(event);
    post("logEvent/", getEventData(event), event, event->timestamp, method<&QuentaLogger::onSendSuccess>(this),
        method<&QuentaLogger::onSendError>(this));
}

void QuentaLogger::sendBatchEvents(const EventList& events)
{
    if (_cacher)
        _cacher->flagBatchAsSending(events);
    Value outgoing = Value::list();
    for (const Ref<QuentaEvent>& event : events)
        if (!isSkipped(event)) {
            const auto signer = make<HMACAuthenticator>(Corvex::properties().quentaAppSecret, event->timestamp);
            outgoing.push(flatten(signer->signData(getEventData(event))));
        }
    post("logBatchEvent/",
        Value::record({{"events", outgoing}, {"appId", Corvex::properties().quentaAppId},
            {"platform", Corvex::platformProperties().platformName},
            {"appVersion", Corvex::platformProperties().clientVersion}}),
        toValue(events), HMACAuthenticator::now, method<&QuentaLogger::onSendBatchSuccess>(this),
        method<&QuentaLogger::onSendBatchError>(this));
}

void QuentaLogger::post(std::string_view path, const Value& params, const Value& events, double timestamp,
    Callback<void(const Response&)> onSuccess, Callback<void(const Response&)> onError)
{
    const CorvexProperties& properties = Corvex::properties();
    auto request = make<Request>(concat({properties.quentaUrl, path}), params, make<JSONResponse>(nullptr, events),
        Request::METHOD_POST, make<HMACAuthenticator>(properties.quentaAppSecret, timestamp));
    if (_cacher) {
        request->setOnSuccess(std::move(onSuccess));
        request->setOnError(std::move(onError));
    }
    request->send();
}

void QuentaLogger::sendWaiting()
{
    _cacher->getCachedEvents({this,
                                 [this](const EventList& events) {
                                     if (!events.empty()) // An empty batch would be followed by another, for ever.
                                         sendBatchEvents(events);
                                 }},
        resentAtOnce);
}

void QuentaLogger::onSendSuccess(const Response& response)
{
    const auto event = response.userData().as<QuentaEvent>();
    const Value& reply = response.params();
    if (Corvex::properties().extendedErrorsEnabled && !(says(reply, "success") && says(reply, "authentication")))
        throw Error("Failed Event Sending: ", toJson(event->eventData()));
    _cacher->removeEvent(event);
    sendWaiting();
}

void QuentaLogger::onSendError(const Response& response)
{
    _cacher->flagAsCached(response.userData().as<QuentaEvent>());
}

void QuentaLogger::onSendBatchSuccess(const Response& response)
{
    EventList events;
    readValue(response.userData(), events);
    if (Corvex::properties().extendedErrorsEnabled && says(response.params(), "authentication")) {
        const Value answers = response.params()["response"];
        std::string refused;
        std::size_t posted = 0;
        for (const Ref<QuentaEvent>& event : events)
            if (!isSkipped(event) && !isAccepted(answers, posted++))
                refused += (refused.empty() ? "" : ",") + toJson(event->eventData());
        if (!refused.empty())
            throw Error("Failed Batch Event Sending: ", refused);
    }
    _cacher->removeBatchEvents(events);
    sendWaiting();
}

void QuentaLogger::onSendBatchError(const Response& response)
{
    EventList events;
    readValue(response.userData(), events);
    _cacher->flagBatchAsCached(events);
}

} // namespace corvex
