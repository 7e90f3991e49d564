#include "zezuvuro/data/serialization/Countdown.h"
#include "tests/support/SmallWorld.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace zezuvuro;

namespace {

struct Owner : Object {
    void onEnd()
    {
        ++ends;
        wasFinished = countdown->finished();
        if (again > 0)
            countdown->setCountdownInSeconds(std::exchange(again, 0));
    }
    int ends = 0;
    bool wasFinished = false;
    double again = 0;
    Ref<Countdown> countdown;
};

struct CountdownTest : testing::Test {
    CountdownTest() { owner->countdown = countdown = make<Countdown>(method<&Owner::onEnd>(owner)); }
    ~CountdownTest() override { countdown->dispose(); }

    double now() { return CoreEngine::currentTime().seconds(); }

    SmallWorld world;
    Ref<Owner> owner = make<Owner>();
    Ref<Countdown> countdown;
};

} // namespace

TEST_F(CountdownTest, tellsOnceWhenItEndsAndMayGoOnAtOnce)
{
    EXPECT_TRUE(countdown->finished());
    EXPECT_TRUE(std::isnan(countdown->timeLeftInMillis()));

    int events = 0;
    Ref<Owner> listener = make<Owner>();
    countdown->listen(Countdown::COUNTDOWN_FINISHED, {listener, [&] { events += owner->ends == 0; }});
    countdown->setCountdownInSeconds(30);
    owner->again = 60;
    world.pass(29);
    EXPECT_EQ(owner->ends, 0);
    world.pass(1);
    EXPECT_EQ(owner->ends, 1);
    EXPECT_TRUE(owner->wasFinished);
    EXPECT_EQ(events, 1) << "Listeners hear it before the owner.";
    EXPECT_EQ(countdown->timeLeftInSeconds(), 60);

    world.pass(100);
    world.pass(100);
    EXPECT_EQ(owner->ends, 2);
    EXPECT_EQ(countdown->timeSinceEndedInSeconds(), 140);
}

TEST_F(CountdownTest, keepsItsTimeWhilePaused)
{
    countdown->setCountdownInSeconds(30);
    countdown->setPaused(true);
    world.pass(100);
    EXPECT_EQ(countdown->timeLeftInSeconds(), 30);
    EXPECT_EQ(countdown->endTimeInSeconds(), now() + 30);
    countdown->partialFastForwardInMillis(10000);
    EXPECT_FALSE(countdown->paused());
    EXPECT_EQ(countdown->timeLeftInSeconds(), 20);
    countdown->partialFastForwardInMillis(20000);
    world.tick();
    EXPECT_EQ(owner->ends, 1);
}

TEST_F(CountdownTest, waitsWhileItIsHeldAndWhileAllAre)
{
    countdown->setCountdownInSeconds(1);
    countdown->setOnHold(true);
    world.pass(5);
    EXPECT_TRUE(countdown->finished());
    EXPECT_EQ(owner->ends, 0);

    countdown->setOnHold(false);
    CoreEngine::setCountdownsHeld(true);
    world.pass(5);
    EXPECT_EQ(owner->ends, 0);
    CoreEngine::setCountdownsHeld(false);
    world.tick();
    EXPECT_EQ(owner->ends, 1);
}

TEST_F(CountdownTest, anotherOneMayStopItInTheTickOfItsEnd)
{
    Ref<Owner> other = make<Owner>();
    Ref<Countdown> first = make<Countdown>(WeakCallback<>(other, [this] { countdown->stop(); }));
    first->setCountdownInSeconds(1);
    countdown->setCountdownInSeconds(1);
    world.pass(1);
    world.tick();
    EXPECT_EQ(owner->ends, 0);
}

TEST_F(CountdownTest, withoutAnEndThereIsNothingToFastForward)
{
    countdown->fastForward();
    EXPECT_EQ(countdown->serialize(), Value(-1));
    world.tick();
    EXPECT_EQ(owner->ends, 0);
}

TEST_F(CountdownTest, isSavedAsItsEnd)
{
    auto restored = [this](const Value& saved, Countdown::AfterLoad afterLoad = Countdown::AfterLoad::runs) {
        countdown->dispose();
        countdown = owner->countdown = make<Countdown>(method<&Owner::onEnd>(owner), afterLoad);
        countdown->deserialize(saved);
        return countdown;
    };
    for (const Value& none : {Value(), Value(nullptr), Value(0), Value(-1), Value::record({{"endTime", -1}})})
        EXPECT_TRUE(restored(none)->finished());

    countdown->setCountdownInSeconds(90.5);
    EXPECT_EQ(restored(countdown->serialize())->timeLeftInSeconds(), 90.5);
    countdown->setPaused(true);
    Value saved = countdown->serialize();
    world.pass(86400);
    EXPECT_EQ(restored(saved)->timeLeftInSeconds(), 90.5) << "The time away does not count.";

    restored(now() + 10, Countdown::AfterLoad::waits);
    world.pass(20);
    EXPECT_EQ(owner->ends, 0);
    EXPECT_TRUE(countdown->finished());
    countdown->activate();
    world.tick();
    EXPECT_EQ(owner->ends, 1);
}
