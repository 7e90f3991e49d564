#include "zezuvuro/core/CoroutineScheduler.h"
#include "corvex/core/GameLoop.h"
#include "tests/support/FailureRecorder.h"
#include "tests/support/TestDevice.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

struct CoroutineSchedulerTest : testing::Test {
    void tick(double millis = 21)
    {
        device.manualClock->advance(millis);
        device.timers->runDue();
    }
    /// Notes its name with each of its steps, which take so long.
    CoroutineScheduler::Step work(char name, int steps, double millis = 0)
    {
        return unowned([=, this]() mutable {
            done += name;
            device.manualClock->advance(millis);
            return --steps == 0;
        });
    }

    device::TestDevice device;
    Runtime runtime{&device};
    Ref<CoroutineScheduler> scheduler = CoroutineScheduler::defaultScheduler();
    std::string done;
};

TEST_F(CoroutineSchedulerTest, takesTurnsAndGoesOnWithWhatComesLast)
{
    scheduler->schedule(work('A', 3), unowned([this] { scheduler->schedule(work('C', 1)); }));
    scheduler->schedule(work('B', 3), unowned([this] { done += '!'; }));
    tick();
    EXPECT_EQ(done, "ABABAB!C");
    EXPECT_TRUE(scheduler->isIdle());
}

TEST_F(CoroutineSchedulerTest, leavesTimeForTheGameButNeverStandsStill)
{
    scheduler->schedule(work('A', 100, 20));
    tick();
    EXPECT_EQ(done, "AAA");
    done.clear();
    for (int i = 0; i < 5; ++i)
        tick(200);
    EXPECT_EQ(done, "AAA") << "A slow device has one turn in five ticks, but a whole one.";
}

TEST_F(CoroutineSchedulerTest, aStepThatFailsEndsItsTaskOnly)
{
    FailureRecorder failures;
    scheduler->schedule(unowned([]() -> bool { throw Error("broken"); }), unowned([this] { done += '!'; }));
    scheduler->schedule(work('B', 1));
    tick();
    tick();
    EXPECT_EQ(done, "B");
    EXPECT_EQ(failures.messages, std::vector<std::string>{"broken"});
}
