/*
 * Runs the ready-made actions and counts how often each completes. A test passes an action to
 * start(), which resets the counter, listens and then starts it; the test then lets time pass,
 * sends global events or pushes screens, and checks the counter. The last test makes its actions
 * from class names instead and runs them through a queue, before and after a save.
 */
#include "corvex/core/action/ActionQueue.h"
#include "corvex/core/action/BasicFunctionAction.h"
#include "corvex/core/action/EventActions.h"
#include "corvex/core/action/ToggleInteractionAction.h"
#include "corvex/core/action/TweenAction.h"
#include "corvex/core/action/WaitAction.h"
#include "corvex/core/action/WaitForConditionAction.h"
#include "corvex/core/ObjectConstructor.h"
#include "stage/Tween.h"
#include "tests/support/UiTest.h"

using namespace corvex;

namespace {

struct BuiltInActionsTest : UiTest {
    /// Starts the step and tells whether it is complete, now and later.
    template <class T> Ref<T> start(const Ref<T>& action)
    {
        // Reset and listener come before the start, because some actions complete while they are
        // being started.
        completions = 0;
        running = action;
        action->listen("ACTION_COMPLETE", unowned([this](Event&) { ++completions; }));
        action->start();
        return action;
    }
    // Describes a condition as data, by class name and arguments; counting("PLANT", 2) is met by
    // the second PLANT.
    static Value counting(const char* event, int count)
    {
        return Value::record({{"classType", "com.zezuzudedodoruvazu.corvex.data.condition.EventCountCondition"},
            {"args", Value::list({Value::record({{"eventId", event}, {"count", count}})})}});
    }

    int completions = 0;
    // Keeps the action alive when a test drops the returned reference, until the next start()
    // replaces it.
    Ref<Action> running;
};

} // namespace

TEST_F(BuiltInActionsTest, waitsInTheTimeOfTheLoop)
{
    // Even a wait of zero seconds completes on the next tick and not inside start().
    start(make<WaitAction>(0));
    EXPECT_EQ(completions, 0);
    tick();
    EXPECT_EQ(completions, 1);

    Ref<WaitAction> paused = start(make<WaitAction>(0.2));
    tickFor(0.1);
    // The 0.4 seconds that follow are enough for both the old and the new wait to end, so a count
    // of 1 shows that pausing has really stopped the old one.
    paused->pause();
    paused->start();
    tickFor(0.4);
    EXPECT_EQ(completions, 1);

    start(make<WaitAction>(0.1))->dispose();
    tickFor(0.3);
    EXPECT_EQ(completions, 0);
}

TEST_F(BuiltInActionsTest, waitsForAnEventWithTheRightData)
{
    // The text "5" matches the number 5, and a null buyer matches an event without a buyer. An
    // event without data or with item 6 does not match, and a second match does not complete the
    // step again.
    start(make<WaitForEventAction>("SOLD", Value::record({{"item", "5"}, {"buyer", nullptr}})));
    globalEvents()->dispatch("SOLD");
    globalEvents()->dispatch("SOLD", Value::record({{"item", 6}}));
    EXPECT_EQ(completions, 0);
    globalEvents()->dispatch("SOLD", Value::record({{"item", 5}}));
    globalEvents()->dispatch("SOLD", Value::record({{"item", 5}}));
    EXPECT_EQ(completions, 1);
}

TEST_F(BuiltInActionsTest, waitsUntilALayerIsOnTop)
{
    start(make<WaitForScreenRevealedAction>(std::string(ScreenManager::SCREEN_LAYER_DIALOG)));
    screens->pushScreen(ScreenManager::SCREEN_LAYER_GAME, make<ScreenBase>());
    EXPECT_EQ(completions, 0);
    screens->pushScreen(ScreenManager::SCREEN_LAYER_DIALOG, make<ScreenBase>());
    EXPECT_EQ(completions, 1);
    // The dialog layer is already on top, so this one completes during start().
    start(make<WaitForScreenRevealedAction>(std::string(ScreenManager::SCREEN_LAYER_DIALOG)));
    EXPECT_EQ(completions, 1);
}

TEST_F(BuiltInActionsTest, waitsForAllConditionsAndSavesHowFarTheyAre)
{
    Value conditions = Value::list({counting("PLANT", 2), counting("HARVEST", 1)});
    // The first action has seen one PLANT of two and the one HARVEST. With its progress saved, a
    // single further PLANT completes the restored action; without it, the counts begin at zero and
    // that PLANT is not enough.
    for (bool saveInfo : {true, false}) {
        Ref<WaitForConditionAction> first = start(make<WaitForConditionAction>(conditions, saveInfo));
        globalEvents()->dispatch("PLANT");
        globalEvents()->dispatch("HARVEST");
        Value saved = first->serialize();
        // Still held here, the first action would otherwise see the second PLANT too, complete,
        // and spoil the shared count.
        first->dispose();

        auto restored = make<WaitForConditionAction>();
        restored->deserialize(saved);
        start(restored);
        globalEvents()->dispatch("PLANT");
        EXPECT_EQ(completions, saveInfo ? 1 : 0);
    }
}

TEST_F(BuiltInActionsTest, completesAFunctionStepAtOnceOrWhenItSays)
{
    std::string called;
    start(make<BasicFunctionAction>(
        std::vector<Callback<>>{unowned([&] { called += 'a'; }), unowned([&] { called += 'b'; })}));
    EXPECT_EQ(called, "ab");
    EXPECT_EQ(completions, 1);

    Callback<> complete;
    // The step hands out its own completion and stays open until that is called.
    start(BasicFunctionAction::withCompletion(unowned([&](Callback<> done) { complete = done; })));
    EXPECT_EQ(completions, 0);
    complete();
    EXPECT_EQ(completions, 1);
}

TEST_F(BuiltInActionsTest, waitsForTheLastTween)
{
    auto sprite = make<SpriteBase>();
    // After 0.2 seconds the shorter tween is over but the longer one is not; after 0.4 both are.
    start(make<TweenAction>(std::vector{make<Tween>(sprite, 0.1), make<Tween>(sprite, 0.3)}));
    tickFor(0.2);
    EXPECT_EQ(completions, 0);
    tickFor(0.2);
    EXPECT_EQ(completions, 1);
}

TEST_F(BuiltInActionsTest, areMadeFromData)
{
    auto queue = make<ActionQueue>();
    std::string sent;
    globalEvents()->listen("SIGN", unowned([&](Event& event) { sent += toText(event.data()); }));
    for (const Value& arguments : {Value::list({"SIGN", false, "a"}), Value::list({"SIGN", false, "b"})})
        queue->enqueueAction(ObjectConstructor::instance()->createFromName<Action>(
            "com.zezuzudedodoruvazu.corvex.core.action::SendEventAction", arguments));
    // Saved before the start, while both steps are still waiting, so the restored queue sends "a"
    // and "b" once more.
    Value saved = queue->serialize();
    queue->start();
    EXPECT_EQ(sent, "ab");
    auto restored = make<ActionQueue>();
    restored->deserialize(saved);
    restored->start();
    EXPECT_EQ(sent, "abab");
}
