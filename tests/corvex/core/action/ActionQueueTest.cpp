/*
 * Drives an ActionQueue through running, pausing, skipping, failing, disposal, saving and scope
 * lookups. Step writes what happens to it into one static text, and the fixture adds the queue's
 * own events to the same text, so a single comparison shows what happened and in which order. A
 * Step stays open until the test completes it, while Calling completes inside its own start, which
 * covers calls that come back into the queue while it is still starting a step.
 */
#include "corvex/core/action/ActionQueue.h"

#include "base/Error.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/core/ObjectConstructor.h"
#include "tests/support/FailureRecorder.h"

#include <gtest/gtest.h>

using namespace corvex;

namespace {

/// Tells what happens to it, and completes when the test says so.
class Step : public Action {
public:
    explicit Step(std::string n = "step") : name(std::move(n)) {}

    void start() override
    {
        Action::start();
        story += name + " ";
    }
    void pause() override
    {
        Action::pause();
        story += name + "-paused ";
    }
    Value serialize() const override { return Value::record({{"name", name}}); }
    void deserialize(const Value& saved) override { name = textOr(saved, "name", ""); }

    // Static, so that steps the test holds no reference to, such as restored ones, report here
    // too. It outlives a test, so the fixture has to clear it.
    static inline std::string story;
    std::string name;

protected:
    void onDispose() override
    {
        story += name + "-disposed ";
        Action::onDispose();
    }
};

/// Calls something in its start and then completes.
class Calling : public Action {
public:
    // The call runs while this step is already started, and complete() follows even if the call
    // has made the queue skip the step. If the call throws, complete() is not reached.
    explicit Calling(Callback<> call) : _call(std::move(call)) {}
    void start() override
    {
        Action::start();
        _call();
        complete();
    }

private:
    Callback<> _call;
};

struct ActionQueueTest : testing::Test {
    ActionQueueTest()
    {
        Step::story.clear();
        // Completing steps do not show up here: the first test completes two of them, yet
        // ACTION_COMPLETE stands in the text once, for the queue itself.
        for (const char* type : {"ACTION_COMPLETE", "ACTION_QUEUE_COMPLETE", "ACTION_QUEUE_YIELDED"})
            queue->listen(type, unowned([](Event& event) { Step::story += std::string(event.type().text()) + " "; }));
    }
    Ref<Step> enqueue(const char* name)
    {
        auto step = make<Step>(name);
        queue->enqueueAction(step);
        return step;
    }

    // Declared before the queue, so it is there when the queue is made and goes after it.
    Runtime runtime;
    Ref<ActionQueue> queue = make<ActionQueue>();
};

} // namespace

TEST_F(ActionQueueTest, runsItsStepsInOrderAndTellsItsOwnQueueFirst)
{
    Ref<Step> a = enqueue("a");
    Ref<Step> b = enqueue("b");
    queue->start();
    a->complete();
    b->complete();
    EXPECT_EQ(Step::story, "a b ACTION_QUEUE_YIELDED ACTION_COMPLETE ACTION_QUEUE_COMPLETE ");
    EXPECT_FALSE(a->actionQueue());
}

// A started queue that is empty stays started, so "a" runs as soon as it is added. With the
// auto-pause set, running out stops the queue, and "b" waits for another start().
TEST_F(ActionQueueTest, startsANewStepAtOnceWhenItRanOutUnlessItPausesItself)
{
    queue->start();
    Ref<Step> a = enqueue("a");
    EXPECT_TRUE(a->running());

    queue->setAutoPauseWhenEmpty(true);
    a->complete();
    Ref<Step> b = enqueue("b");
    EXPECT_FALSE(b->running());
    queue->start();
    EXPECT_TRUE(b->running());
}

// Pausing reaches the current step, and starting the queue again calls start() on that same step a
// second time.
TEST_F(ActionQueueTest, startsAPausedStepAgain)
{
    enqueue("a");
    queue->start();
    queue->pause();
    queue->start();
    EXPECT_EQ(Step::story, "a a-paused a ");
}

TEST_F(ActionQueueTest, movesOnWhenASkippedStepStillCompletes)
{
    // The first call leaves this step and starts "b", the second disposes "b" and starts "c". Then
    // this step completes although it is no longer the current one, and that still moves the queue
    // on to "d". The one action counted at the end is the running "d".
    queue->enqueueAction(make<Calling>(Callback<>(queue, [this] {
        queue->runNextAction();
        queue->runNextAction();
    })));
    for (const char* name : {"b", "c", "d"})
        enqueue(name);
    queue->start();
    EXPECT_EQ(Step::story, "b b-disposed c d ");
    EXPECT_EQ(queue->numActions(), 1);
}

TEST_F(ActionQueueTest, completesOnceWhenItsLastStepSkipsItself)
{
    // The skip empties the queue before the step itself completes, so the late completion must not
    // send the two events again. The queue also stays started, which is why the next step runs at
    // once.
    queue->enqueueAction(make<Calling>(Callback<>(queue, [this] { queue->runNextAction(); })));
    queue->start();
    EXPECT_EQ(Step::story, "ACTION_COMPLETE ACTION_QUEUE_COMPLETE ");
    EXPECT_TRUE(enqueue("next")->running());
}

TEST_F(ActionQueueTest, goesOnAfterAStepThatThrows)
{
    FailureRecorder failures;
    // The error leaves start() before complete(), so the queue has to report it and move on by
    // itself.
    queue->enqueueAction(make<Calling>(unowned([] { throw Error("no such tile"); })));
    Ref<Step> next = enqueue("next");
    queue->start();
    EXPECT_TRUE(next->running());
    EXPECT_EQ(failures.messages, std::vector<std::string>{"no such tile"});
}

TEST_F(ActionQueueTest, runsToItsEndWhenNobodyHoldsIt)
{
    Ref<Step> a = enqueue("a");
    Ref<Step> b = enqueue("b");
    // Does not keep the queue alive, so it shows that a started queue lives on without an owner
    // and is released after its last event.
    WeakRef<ActionQueue> watched = queue;
    queue->start();
    queue = nullptr;
    a->complete();
    b->complete();
    EXPECT_EQ(Step::story, "a b ACTION_QUEUE_YIELDED ACTION_COMPLETE ACTION_QUEUE_COMPLETE ");
    EXPECT_FALSE(watched);
}

TEST_F(ActionQueueTest, disposesAPausedStepToo)
{
    enqueue("a");
    enqueue("b");
    queue->start();
    queue->pause();
    // The waiting "b" is disposed before the current "a".
    queue->dispose();
    EXPECT_EQ(Step::story, "a a-paused b-disposed a-disposed ");
}

TEST_F(ActionQueueTest, savesAndRestoresWhatIsLeft)
{
    // The saved data names the class, and a step can be made from it again only under a registered
    // name.
    ObjectConstructor::instance()->add<Step, Action>("game.core.action::Step");
    Ref<Step> a = enqueue("a");
    enqueue("b");
    queue->start();
    Value saved = queue->serialize();
    EXPECT_EQ(textOrThrow(saved["currentAction"], "cls"), "game.core.action::Step");

    Step::story.clear();
    auto restored = make<ActionQueue>();
    restored->deserialize(saved);
    EXPECT_EQ(Step::story, "");
    restored->start();
    // Restoring makes new steps, so "a" has to be reached through the restored queue, where it
    // starts from its beginning.
    restored->currentAction()->complete();
    EXPECT_EQ(Step::story, "a b ");
}

TEST_F(ActionQueueTest, writesAStepThatCannotBeRestoredAndRefusesToReadIt)
{
    // Saving an unregistered kind of step goes through; the error comes only when the data is
    // read.
    queue->enqueueAction(make<ActionQueue>());
    Value saved = queue->serialize();
    EXPECT_THROW(make<ActionQueue>()->deserialize(saved), Error);
}

TEST_F(ActionQueueTest, reportsALookupThatLeadsThroughNothing)
{
    struct Logger : IAnalyticLogger {
        void logEvent(const Ref<QuentaEvent>& event) override { reasons += textOr(event->eventData(), "reason", ""); }
        std::string reasons;
    };
    auto logger = make<Logger>();
    AnalyticsManager::instance()->addLogger(logger);

    queue->setObjectInScope("home", Value::record({{"panel", Value::record({{"row", 3}})}}));
    EXPECT_EQ(queue->getObjectInScope("home.panel.row"), Value(3));
    EXPECT_TRUE(queue->getObjectInScope("home.other").isNull());
    EXPECT_TRUE(queue->getObjectInScope("nobody").isNull());
    EXPECT_EQ(logger->reasons, "");
    // A missing last part, as in "home.other", gives null silently. Here the missing "other" lies
    // in the middle of the path, and that is reported.
    EXPECT_TRUE(queue->getObjectInScope("home.other.row").isNull());
    EXPECT_EQ(logger->reasons, "encountered NULL object while attempting to retrieve object in scope: home.other.row");
}

TEST_F(ActionQueueTest, cleansUpOnlyWhatItOwns)
{
    auto owned = make<Step>("owned");
    auto lent = make<Step>("lent");
    auto special = make<Step>("special");
    auto inner = make<ActionQueue>();
    // Objects set on the inner queue now land in the outer one, so disposing the inner queue
    // cleans up nothing. Later "owned" is disposed, "lent" is left alone, and "special" gets its
    // own cleanup in place of dispose().
    inner->setOverrideScopeActionQueue(queue);
    inner->setObjectInScope("a", owned, true);
    inner->setObjectInScope("b", lent);
    inner->setObjectInScope("c", special, true, unowned([](const Value&) { Step::story += "by-hand "; }));
    inner->dispose();
    EXPECT_EQ(Step::story, "");
    queue->dispose();
    EXPECT_EQ(Step::story, "owned-disposed by-hand ");
}
