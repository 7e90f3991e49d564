#include "corvex/analytics/AnalyticsManager.h"

#include "base/Json.h"
#include "corvex/analytics/AnalyticLoggerFactory.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/Corvex.h"
#include "tests/support/FailureRecorder.h"
#include "tests/support/LogRecorder.h"
#include "tests/support/TestDevice.h"

#include <gmock/gmock.h>

using namespace corvex;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Player : Object, IAnalyticsUser {
    Value userStats() const override { return Value::record({{"level", 3}}); }
};

/// Notes what it gets: the names of single events, and those of a batch in brackets.
struct Notes : IAnalyticLogger {
    void logEvent(const Ref<QuentaEvent>& event) override
    {
        names.push_back(event->name());
        data = event->eventData();
    }
    void batchLogEvents(const EventList& events) override
    {
        std::string batch = "[";
        for (const Ref<QuentaEvent>& event : events)
            batch += " " + event->name();
        names.push_back(batch + " ]");
    }
    std::vector<std::string> names;
    Value data;
};

struct AnalyticsTest : testing::Test {
    AnalyticsTest() { manager->addLogger(notes); }

    Value dataOf(const Ref<QuentaEvent>& event)
    {
        sendAnalytic(event);
        return notes->data;
    }

    device::TestDevice device;
    Runtime runtime{&device};
    const Ref<AnalyticsManager> manager = AnalyticsManager::instance();
    const Ref<Notes> notes = make<Notes>();
};

TEST_F(AnalyticsTest, everyLoggerGetsEveryEventOnce)
{
    manager->addLogger(notes);
    manager->addLogger(nullptr);
    const auto player = make<Player>();
    manager->setUser(player);
    manager->sendSimple("level_up", Value::record({{"level", 4}, {"event", "another"}, {"user", 5}}));
    EXPECT_THAT(notes->names, ElementsAre("level_up"));
    EXPECT_EQ(notes->data["event"], Value("level_up"));
    EXPECT_EQ(notes->data["user"]["level"], Value(3));
    EXPECT_EQ(notes->data["level"], Value(4));

    manager->removeLogger(notes);
    sendAnalytic(make<QuentaSessionBeginEvent>());
    EXPECT_FALSE(manager->sessionStarted()) << "An event that nobody wants is not built.";
}

TEST_F(AnalyticsTest, errorsGoToTheirOwnLoggersIfThereAreAny)
{
    auto event = [](const char* name) { return Ref<QuentaEvent>(make<QuentaActionEvent>(name)); };
    auto error = [] { return Ref<QuentaEvent>(make<QuentaErrorEvent>("reason", "", "")); };
    sendAnalytic(error());
    const auto errors = make<Notes>();
    manager->addErrorLogger(errors);
    sendAnalytic(error());
    const Ref<QuentaEvent> first = error(), last = error();
    std::vector<Ref<QuentaEvent>> batch{event("a"), first, event("b"), last};
    manager->sendBatchAnalytic(batch);
    std::vector<Ref<QuentaEvent>> onlyErrors{error()};
    manager->sendBatchAnalytic(onlyErrors);
    EXPECT_THAT(notes->names, ElementsAre("error", "[ action action ]"));
    EXPECT_THAT(errors->names, ElementsAre("error", "[ error error ]", "[ error ]"));
    EXPECT_EQ(batch.size(), 2);
}

TEST_F(AnalyticsTest, aLoggerThatFailsHoldsUpNobody)
{
    struct Broken : IAnalyticLogger {
        void logEvent(const Ref<QuentaEvent>&) override { throw Error("broken"); }
    };
    FailureRecorder failures; // In play they end in the fatal dialog.
    LogRecorder log;
    const auto second = make<Notes>();
    manager->addLogger(make<Broken>());
    manager->addLogger(second);
    sendAnalytic(make<QuentaCurrencyEvent>());
    EXPECT_EQ(second->names.size(), 1);
    EXPECT_THAT(failures.messages, IsEmpty());
    EXPECT_TRUE(log.has("broken"));
}

TEST_F(AnalyticsTest, sessionsAreMeasuredInWholeSeconds)
{
    EXPECT_EQ(dataOf(make<QuentaSessionEndEvent>())["duration"], Value(-1));
    for (const double year2038 : {0.0, 2'147'483'648'000.0}) {
        device.manualClock->setWallTime({year2038 + 100'900});
        sendAnalytic(make<QuentaSessionBeginEvent>());
        device.manualClock->setWallTime({year2038 + 201'400});
        EXPECT_EQ(dataOf(make<QuentaSessionEndEvent>())["duration"], Value(101));
    }
}

TEST_F(AnalyticsTest, aUserUpdateTellsWhatIsKnown)
{
    Corvex::platformProperties().platformModel = "One";
    const auto event = make<QuentaUserUpdateEvent>();
    event->setAge(18, 24);
    event->email = "me@example.com";
    const Value user = dataOf(event)["user"];
    EXPECT_EQ(user["age"], Value("18-24"));
    EXPECT_EQ(user["locale"], Value("en"));
    EXPECT_EQ(user["ip"], Value("127.0.0.1"));
    EXPECT_EQ(user["deviceModel"], Value("One"));
    EXPECT_FALSE(user.has("gender"));
    EXPECT_FALSE(user.has("macAddress"));
    EXPECT_FALSE(user.has("android_id"));
}

TEST_F(AnalyticsTest, aDeviceIsToldFromOthersWithoutItsId)
{
    std::set<std::string> prints;
    for (const char* id : {"first", "second", "first"}) {
        Corvex::platformProperties().platformUserId = id;
        const std::string event = toJson(dataOf(make<QuentaUserUpdateEvent>()));
        EXPECT_THAT(event, testing::Not(testing::HasSubstr(id)));
        prints.insert(event);
    }
    EXPECT_EQ(prints.size(), 2);
}

TEST_F(AnalyticsTest, amountsMayBeLarge)
{
    const auto event = make<QuentaCurrencyEvent>();
    event->addCurrencyIn({.currency = "coins", .amount = 3e9, .balance = 4e9});
    const Value entry = dataOf(event)["currencyIn"][0];
    EXPECT_EQ(entry["amount"], Value(3e9));
    EXPECT_EQ(entry["currencyBalance"], Value(4e9));
    EXPECT_FALSE(notes->data.has("currencyOut"));
}

TEST_F(AnalyticsTest, loggersAreMadeByName)
{
    LogRecorder log;
    const Ref<AnalyticLoggerFactory> factory = AnalyticLoggerFactory::instance();
    EXPECT_THROW(factory->construct("quenta"), Error) << "It is not set up.";
    EXPECT_FALSE(factory->construct("debug"));
    EXPECT_TRUE(log.has("Ignoring unrecognized analytics logger key debug"));

    Corvex::properties().debugMode = true;
    factory->construct("debug")->logEvent(make<QuentaActionEvent>("visit", "map"));
    EXPECT_TRUE(log.has(R"("name":"visit","source":"map")"));

    EXPECT_FALSE(factory->construct("mine"));
    factory->add("mine", [] { return Ref<IAnalyticLogger>(make<Notes>()); });
    EXPECT_TRUE(as<Notes>(factory->construct("mine")));
}

} // namespace
