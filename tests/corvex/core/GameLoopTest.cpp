#include "corvex/core/GameLoop.h"

#include "corvex/Corvex.h"
#include "stage/DelayedCall.h"
#include "stage/Tween.h"
#include "tests/support/FailureRecorder.h"
#include "tests/support/TestDevice.h"

#include <gtest/gtest.h>

using namespace corvex;

namespace {

struct GameLoopTest : testing::Test {
    GameLoopTest()
    {
        Corvex::properties().frameRate = 50;
        loop = GameLoop::instance();
    }

    void tick(double millis = 20)
    {
        machine.manualClock->advance(millis);
        machine.timers->runDue();
    }
    Callback<> note(char what)
    {
        return unowned([this, what] { happened += what; });
    }
    std::string whatHappened() { return std::exchange(happened, ""); }

    device::TestDevice machine;
    Runtime runtime{&machine};
    Ref<GameLoop> loop;
    std::string happened;
};

struct Updateable : Object, IUpdateable {
    explicit Updateable(std::function<void(double)> call) : onUpdate(std::move(call)) {}
    void update(double milliseconds) override { onUpdate(milliseconds); }
    std::function<void(double)> onUpdate;
};

} // namespace

TEST_F(GameLoopTest, runsWhatIsDeferredInATickAtTheStartOfTheNext)
{
    loop->addUpdateable(make<Updateable>([this](double) { happened += 'u'; }));
    loop->queueForNextRunLoop(unowned([this] {
        happened += 'a';
        loop->queueForNextRunLoop(note('b'));
    }));
    tick(); // Deferred from outside: the first tick only takes notice.
    EXPECT_EQ(whatHappened(), "u");
    tick();
    EXPECT_EQ(whatHappened(), "au");
    tick();
    EXPECT_EQ(whatHappened(), "bu");
}

TEST_F(GameLoopTest, takesBackEveryPendingCallOfAFunction)
{
    const Callback<> wanted = note('w');
    const Callback<> unwanted = note('x');
    loop->queueForNextRunLoop(unwanted);
    loop->queueForNextRunLoop(wanted);
    tick();
    loop->queueForNextRunLoop(unwanted);
    loop->queueForNextRunLoop(wanted);
    loop->clearQueuedMethod(unwanted);
    tick();
    tick();
    EXPECT_EQ(whatHappened(), "ww");
}

TEST_F(GameLoopTest, tellsHowMuchTimePassedUpToAnUpperBound)
{
    std::vector<double> times;
    loop->addUpdateable(make<Updateable>([&](double milliseconds) { times.push_back(milliseconds); }));
    tick(20);
    tick(70); // One long tick, not three.
    loop->deactivate();
    tick(600000);
    loop->activate();
    tick(20);
    EXPECT_EQ(times, (std::vector<double>{20, 70, GameLoop::MAX_FRAME_TIME}));
}

TEST_F(GameLoopTest, givesEachFrameOfADriftingScreenOneTick)
{
    int ticks = 0;
    loop->addUpdateable(make<Updateable>([&](double) { ++ticks; }));
    for (const auto& [framesPerSecond, framesPerTick] :
        {std::pair(49.9, 1), {50.0, 1}, {50.1, 1}, {62.0, 1}, {99.9, 2}, {100.1, 2}, {120.0, 2}}) {
        ticks = 0;
        for (int frame = 1; frame <= 600; ++frame) {
            tick(1000 / framesPerSecond + (frame % 2 ? 1 : -1)); // None comes exactly in time.
            ASSERT_NEAR(ticks, frame / framesPerTick, framesPerTick - 1) << framesPerSecond;
        }
    }
}

TEST_F(GameLoopTest, letsUpdateablesComeAndGoDuringATick)
{
    Ref<Updateable> added = make<Updateable>([this](double) { happened += 'a'; });
    Ref<Updateable> removed = make<Updateable>([this](double) { happened += 'r'; });
    Ref<Updateable> disposed = make<Updateable>([this](double) { happened += 'd'; });
    loop->addUpdateable(make<Updateable>([&](double) {
        loop->addUpdateable(added);
        loop->removeUpdateable(removed);
        disposed->dispose();
    }));
    loop->addUpdateable(removed);
    loop->addUpdateable(removed);
    loop->addUpdateable(disposed);
    tick();
    EXPECT_EQ(whatHappened(), "ra");
    tick();
    EXPECT_EQ(whatHappened(), "a");

    loop->removeUpdateable(added);
    loop->addUpdateable(added);
    tick();
    EXPECT_EQ(whatHappened(), "a");
}

TEST_F(GameLoopTest, neverMakesACallThatWasTakenBackInTheSameTick)
{
    auto call = make<stage::DelayedCall>(note('c'), 0.05);
    loop->addAnimatable(call);
    tick();
    loop->addUpdateable(make<Updateable>([&](double) { loop->removeAnimatable(call); }));
    tick(100);
    tick(100);
    EXPECT_EQ(whatHappened(), "");
}

TEST_F(GameLoopTest, goesOnAfterAFailure)
{
    FailureRecorder failures;
    loop->queueForNextRunLoop(unowned([] { throw Error("call"); }));
    loop->queueForNextRunLoop(note('n'));
    loop->addUpdateable(make<Updateable>([](double) { throw Error("update"); }));
    loop->addUpdateable(make<Updateable>([&](double) { note('u')(); }));
    loop->addAnimatable(make<stage::DelayedCall>(unowned([] { throw Error("delayed"); }), 0.01));
    loop->addAnimatable(make<stage::DelayedCall>(note('d'), 0.01));
    tick();
    tick();
    EXPECT_EQ(failures.messages, (std::vector<std::string>{"update", "delayed", "call", "update"}));
    EXPECT_EQ(whatHappened(), "udnu");
}
