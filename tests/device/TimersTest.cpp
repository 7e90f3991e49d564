#include "device/Timers.h"

#include "base/Error.h"
#include "tests/support/FailureRecorder.h"
#include "tests/support/ManualClock.h"

#include <gmock/gmock.h>

namespace device {
namespace {

struct TimersTest : testing::Test {
    Ref<ManualClock> clock = make<ManualClock>();
    Ref<Timers> timers = make<Timers>(clock);
    std::vector<std::string> calls;

    Callback<> note(std::string what)
    {
        return unowned([this, what] { calls.push_back(what); });
    }
    void runAt(double millis)
    {
        clock->advance(millis - clock->steadyTime().millis);
        timers->runDue();
    }
};

TEST_F(TimersTest, aRepeatingTimerKeepsItsGridAndDoesNotCatchUp)
{
    int fired = 0;
    struct Loop : Object {};
    auto loop = make<Loop>();
    timers->every(1000.0 / 48, {loop, [&] { ++fired; }});
    for (int frame = 1; frame <= 60; ++frame)
        runAt(frame * 1000.0 / 60 + 0.001);
    EXPECT_EQ(fired, 48);

    runAt(5000); // One long frame.
    EXPECT_EQ(fired, 49);

    loop->dispose();
    runAt(6000);
    EXPECT_EQ(fired, 49);
    EXPECT_FALSE(timers->nextDue());
}

TEST_F(TimersTest, theEarliestIsCalledFirstAndMayStopTheOthers)
{
    Ref<Timer> stopped;
    timers->after(30, note("third"));
    timers->after(10, unowned([&] {
        calls.push_back("first");
        stopped->dispose();
        timers->after(0, note("next round"));
        throw Error("A failure in one timer leaves the others alone.");
    }));
    stopped = timers->after(20, note("stopped"));

    FailureRecorder failures;
    runAt(40);
    EXPECT_EQ(failures.messages.size(), 1u);
    EXPECT_THAT(calls, testing::ElementsAre("first", "third"));
    runAt(40);
    EXPECT_THAT(calls, testing::ElementsAre("first", "third", "next round"));
}

TEST_F(TimersTest, aStoppedTimerLetsGoOfItsReceiver)
{
    struct Owner : Object {
        Ref<Timer> timer;
    };
    const ObjectWatch watch;
    {
        auto owner = make<Owner>();
        owner->timer = timers->after(10, {owner, [] {}});
        owner->timer->dispose();
    }
    runAt(20);
    EXPECT_EQ(watch.report(), "");
}

} // namespace
} // namespace device
