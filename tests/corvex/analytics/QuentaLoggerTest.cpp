#include "corvex/analytics/QuentaLogger.h"

#include "base/Json.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/Corvex.h"
#include "tests/support/FailureRecorder.h"
#include "tests/support/LocalServer.h"
#include "tests/support/SentForm.h"
#include "tests/support/TestDevice.h"

#include <gmock/gmock.h>

using namespace corvex;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;

namespace {

const std::string secret = "not a secret";

struct QuentaLoggerTest : testing::Test {
    QuentaLoggerTest()
    {
        Corvex::properties().quentaUrl = server.url("/api/events/");
        Corvex::properties().quentaAppId = "farm";
        Corvex::properties().quentaAppSecret = secret;
        Corvex::platformProperties().platformName = "android";
        Corvex::platformProperties().clientVersion = "1.2";
        server.answer("/api/events/logEvent/", {.body = R"({"success": true, "authentication": true})"});
        server.answer("/api/events/logBatchEvent/", {.body = R"({"authentication": true})"});
    }
    /// What the service got, once it has so much.
    std::vector<SentForm> forms(std::size_t count)
    {
        device.runUntil([&] { return server.requests().size() >= count; });
        device.run(100);
        std::vector<SentForm> all;
        for (const device::LocalServer::Request& request : server.requests())
            all.emplace_back(request.body);
        return all;
    }

    device::LocalServer server;
    device::TestDevice device;
    Runtime runtime{&device};
};

TEST_F(QuentaLoggerTest, sendsASignedFormForEachEvent)
{
    auto logger = make<QuentaLogger>();
    logger->logEvent(
        make<QuentaEvent>("action", std::initializer_list<Value::Entry>{{"name", "visit"}, {"isNew", true}}));
    // What the service does not count.
    logger->logEvent(make<SimpleQuentaEvent>("anything"));
    logger->logEvent(make<QuentaQuestEndEvent>("first harvest"));
    logger->logEvent(make<QuentaEvent>("level_up"));

    const std::vector<SentForm> sent = forms(1);
    ASSERT_EQ(sent.size(), 1);
    EXPECT_TRUE(sent[0].isSignedWith(secret));
    EXPECT_THAT(sent[0].params,
        ElementsAre(Pair("appId", "farm"), Pair("appVersion", "1.2"), Pair("event", "action"), Pair("isNew", "1"),
            Pair("name", "visit"), Pair("platform", "android"), Pair("signature", testing::_),
            Pair("timestamp", testing::_), Pair("user", "null")));
}

TEST_F(QuentaLoggerTest, sendsABatchAsOneFormWithASignatureForEachEvent)
{
    const auto purchase = make<QuentaCurrencyEvent>();
    purchase->addCurrencyOut({.currency = "coins", .amount = 5});
    const auto old = make<QuentaActionEvent>("visit");
    old->timestamp = 1000;
    make<QuentaLogger>()->batchLogEvents({purchase, make<SimpleQuentaEvent>("anything"), old});

    const SentForm sent = forms(1)[0];
    EXPECT_TRUE(sent.isSignedWith(secret));
    const Value events = parseJson(sent.params.at("events"));
    ASSERT_EQ(events.size(), 2);
    EXPECT_EQ(parseJson(events[0]["currencyOut"].text())[0]["amount"], Value(5));
    EXPECT_EQ(events[1]["timestamp"], Value(1000));
    for (const Value& event : events.items())
        for (const auto& [key, value] : event.entries())
            EXPECT_TRUE(value.isText() || value.isNumber()) << key.text();
    const Value signature = events[1]["signature"];
    events[1].remove("signature");
    EXPECT_EQ(signature, Value(make<HMACAuthenticator>(secret)->createSignature(events[1])));
}

TEST_F(QuentaLoggerTest, aBatchOfWhatIsLeftOutIsAnEmptyList)
{
    make<QuentaLogger>()->batchLogEvents({make<QuentaQuestBeginEvent>("first harvest")});
    EXPECT_EQ(forms(1)[0].params.at("events"), "[]");
}

/// Keeps events in memory.
struct MemoryCache : IAnalyticCacher {
    void cacheEvent(const Ref<QuentaEvent>& event, Callback<void(const Ref<QuentaEvent>&)> then) override
    {
        waiting.push_back(event);
        then(event);
    }
    void cacheBatchEvents(const EventList& events, Callback<void(const EventList&)> then) override
    {
        waiting.insert(waiting.end(), events.begin(), events.end());
        then(events);
    }
    void removeBatchEvents(const EventList& events) override { move(events, sending, nullptr); }
    void flagBatchAsSending(const EventList& events) override { move(events, waiting, &sending); }
    void flagBatchAsCached(const EventList& events) override { move(events, sending, &waiting); }
    void getCachedEvents(Callback<void(const EventList&)> then, int max) override
    {
        const std::size_t count = std::min(waiting.size(), static_cast<std::size_t>(max));
        then({waiting.begin(), waiting.begin() + static_cast<std::ptrdiff_t>(count)});
    }
    void move(const EventList& events, EventList& from, EventList* to)
    {
        for (const Ref<QuentaEvent>& event : events) {
            std::erase(from, event);
            if (to)
                to->push_back(event);
        }
    }
    EventList waiting, sending;
};

TEST_F(QuentaLoggerTest, whatDidNotArriveWaitsForTheNextSuccess)
{
    const auto cache = make<MemoryCache>();
    const auto logger = make<QuentaLogger>(cache);
    server.answer("/api/events/logEvent/", {.status = 500});
    for (int i = 0; i < 12; ++i)
        logger->logEvent(make<QuentaActionEvent>("visit"));
    device.runUntil([&] { return cache->waiting.size() == 12; });

    server.answer("/api/events/logEvent/", {.body = R"({"success": true, "authentication": true})"});
    logger->logEvent(make<QuentaActionEvent>("visit"));
    device.runUntil([&] { return cache->waiting.empty() && cache->sending.empty(); });
    const std::vector<SentForm> sent = forms(15);
    ASSERT_EQ(sent.size(), 15) << "Nothing is sent when nothing waits.";
    EXPECT_EQ(parseJson(sent[13].params.at("events")).size(), 10);
    EXPECT_EQ(parseJson(sent[14].params.at("events")).size(), 2);
}

TEST_F(QuentaLoggerTest, developersHearOfEventsThatTheServiceRefuses)
{
    Corvex::properties().extendedErrorsEnabled = true;
    const auto logger = make<QuentaLogger>(make<MemoryCache>());
    FailureRecorder failures;
    server.answer("/api/events/logEvent/", {.body = R"({"success": false, "authentication": true})"});
    server.answer("/api/events/logBatchEvent/",
        {.body = R"({"authentication": true, "response": [{"success": true, "authentication": true}, {}]})"});
    logger->logEvent(make<QuentaActionEvent>("one"));
    device.runUntil([&] { return failures.messages.size() == 1; });
    logger->batchLogEvents(
        {make<SimpleQuentaEvent>("skipped"), make<QuentaActionEvent>("two"), make<QuentaActionEvent>("three")});
    device.runUntil([&] { return failures.messages.size() == 2; });
    EXPECT_THAT(failures.messages[0], HasSubstr("Failed Event Sending: {\"event\":\"action\""));
    EXPECT_THAT(failures.messages[1], testing::AllOf(HasSubstr("three"), Not(HasSubstr("two"))));
}

} // namespace
