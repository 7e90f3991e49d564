#include "zezuvuro/analytics/FirebaseLogger.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/analytics/QuentaScreenEvent.h"
#include "tests/support/ScriptedServices.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/analytics/AnalyticEvents.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

TEST(FirebaseLogger, sendsOneEventATickAndLeavesItToOthersAsItWas)
{
    SmallWorld world;
    const auto firebase = make<device::ScriptedFirebase>();
    Runtime::current().device().firebase = firebase;
    const auto logger = make<FirebaseLogger>();
    const auto visit = make<QuentaActionEvent>("visit", "list");
    logger->batchLogEvents({make<QuentaScreenEvent>("farm", "HomeScreen"), make<QuentaScreenEvent>("shack", "GrowOp"),
        visit, make<UiEvent>("button", "hud")});

    world.tick();
    ASSERT_EQ(firebase->events.size(), 2);
    EXPECT_EQ(toJson(firebase->events[0].parameters), R"({"screen_name":"shack","screen_class":"GrowOp"})");
    EXPECT_EQ(firebase->events[1].name, "visit");
    EXPECT_EQ(toJson(firebase->events[1].parameters), R"({"source":"list"})");
    world.tick();
    EXPECT_EQ(firebase->events[2].name, "ui");
    EXPECT_EQ(visit->eventData()["name"], Value("visit"));
    EXPECT_TRUE(visit->eventData().has("event"));
}
