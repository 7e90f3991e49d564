#include "zezuvuro/core/tutorial/TutorialManager.h"

#include "corvex/core/ObjectConstructor.h"
#include "tests/support/LogRecorder.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/core/save/SavedParts.h"
#include "zezuvuro/core/tutorial/Tutorial.h"
#include "zezuvuro/data/static/SequenceData.h"

#include <gmock/gmock.h>

using namespace zezuvuro;

namespace {

/// Remembers what the scope has under "button" when the step starts.
struct PeekAction : Action {
    void start() override
    {
        Action::start();
        seen = actionQueue()->getObjectInScope("button").as<Object>().get();
        complete();
    }
    static inline const Object* seen = nullptr;
};

struct TutorialManagerTest : testing::Test {
    TutorialManagerTest()
    {
        ObjectConstructor::instance()->add<PeekAction, Action>("test::PeekAction");
        world.define(R"({"tweakables": {"tutorialActive": true, "disabledTutorialIds": "off,alsoOff"}})");
        world.player->hasAcceptedTermsOfService = true;
        SaveManager::instance()->completeLoad();
    }

    static Value record(std::string_view classType, std::string_view arguments)
    {
        return Value::record(
            {{"classType", concat({"com.zezuzudedodoruvazu.", classType})}, {"args", parseJson(arguments)}});
    }
    static Value waitFor(std::string_view event)
    {
        return record("corvex.core.action.WaitForEventAction", concat({"[\"", event, "\"]"}));
    }
    static Value peek() { return Value::record({{"classType", "test.PeekAction"}}); }
    static Value fromLevel(int level)
    {
        return record("zezuvuro.data.condition.LevelRangeCondition", concat({R"([{"minLevel": )", level, "}]"}));
    }
    static void define(const std::string& key, std::initializer_list<Value> steps, const Value& condition = {})
    {
        Value data = Value::record({{"sequence", Value::record({{"key", key}, {"actions", Value::list(steps)}})}});
        if (condition.isRecord())
            data.set("condition", condition);
        StaticDataManager::instance()->addParsedStaticData(make<TutorialData>(key, data));
    }
    void load(std::initializer_list<Value> completed = {})
    {
        tutorials->deserialize(Value::record({{"completedTutorialKeys", Value::list(completed)}}));
    }
    std::string lastSavedTutorials() const
    {
        return toJson(parseJson(world.backend->requests.back().params["userData"].text())["tutorialInfo"]);
    }

    SmallWorld world;
    const Ref<TutorialManager> tutorials = TutorialManager::instance();
};

} // namespace

TEST_F(TutorialManagerTest, aCompletedTutorialIsSavedClearsTheFlagsAndLetsTheNextOneStart)
{
    define("introTutorial", {waitFor("GO")});
    define("growOpTutorial", {waitFor("GO_ON")},
        record("zezuvuro.data.condition.TutorialsCompletedCondition",
            R"([{"tutorials": [{"name": "introTutorial", "isCompleted": true}]}])"));
    load();
    EXPECT_TRUE(tutorials->isTutorialRunning("introTutorial"));
    EXPECT_FALSE(tutorials->isTutorialRunning("growOpTutorial"));
    tutorials->setTutorialFlag(TUTORIAL_FLAG_FOCUS_SEED, "mint");
    EXPECT_EQ(getTutorialFlag(TUTORIAL_FLAG_FOCUS_SEED), Value("mint"));

    globalEvents()->dispatch("GO");
    EXPECT_TRUE(getTutorialFlag(TUTORIAL_FLAG_FOCUS_SEED).isNull());
    EXPECT_EQ(lastSavedTutorials(), R"({"completedTutorialKeys":["introTutorial"]})");
    EXPECT_TRUE(tutorials->isTutorialRunning("growOpTutorial"));

    tutorials->setTutorialFlag(TUTORIAL_FLAG_CLEANUP_TUTORIAL_FLAG_OVERRIDE, true);
    tutorials->setTutorialFlag(TUTORIAL_FLAG_DISABLE_WATER, true);
    globalEvents()->dispatch("GO_ON");
    EXPECT_FALSE(tutorials->hasActiveTutorials());
    EXPECT_TRUE(isTutorialFlagSet(TUTORIAL_FLAG_DISABLE_WATER));
}

TEST_F(TutorialManagerTest, theTermsOfServiceComeBeforeOrAfterTheTutorials)
{
    define("startTutorial", {waitFor("GO")});
    define("raccoonTeaser", {waitFor("GO")});
    world.player->hasAcceptedTermsOfService = false;
    const auto takeMessages = [&] { return std::exchange(world.messages->queued, {}).size(); };

    load();
    EXPECT_EQ(takeMessages(), 0U) << "The running tutorial asks by itself.";

    load({"startTutorial"});
    EXPECT_EQ(takeMessages(), 1U);
    EXPECT_FALSE(tutorials->isTutorialRunning("raccoonTeaser"));
    tutorials->checkForInactiveTutorials(); // The player has closed the terms.
    EXPECT_TRUE(tutorials->isTutorialRunning("raccoonTeaser"));
    EXPECT_FALSE(tutorials->hasActiveTutorials()) << "It is a secondary one.";
    EXPECT_TRUE(tutorials->isTutorialComplete("jobsTutorial"));

    world.define(R"({"tweakables": {"tutorialActive": false}})");
    load();
    EXPECT_EQ(takeMessages(), 1U);
    EXPECT_FALSE(tutorials->hasActiveTutorials());
}

TEST_F(TutorialManagerTest, skipsWhatIsDisabledOutgrownOrBroken)
{
    const LogRecorder log;
    define("alsoOff", {waitFor("GO")});
    define("introTutorial", {waitFor("GO")});
    define("broken", {record("NoSuchAction", "[]")});
    define("mysterySeedTutorial", {waitFor("GO")}, fromLevel(1));
    world.player->setLevel(3);
    load();
    EXPECT_TRUE(log.has("NoSuchAction"));
    EXPECT_FALSE(tutorials->hasActiveTutorials());
    EXPECT_TRUE(tutorials->isTutorialComplete("introTutorial"));

    EXPECT_FALSE(tutorials->isTutorialRunning("mysterySeedTutorial")) << "Its level comes from the tunable.";
    world.player->setLevel(9);
    EXPECT_TRUE(tutorials->isTutorialRunning("mysterySeedTutorial"));
}

TEST_F(TutorialManagerTest, stepsFindTheNewestObjectOfANameUntilItsHoldEnds)
{
    const Ref<Object> first = make<EventDispatcher>(), second = make<EventDispatcher>();
    Ref<Hold> firstName = addToTutorialScope("button", first);
    define("introTutorial", {peek(), waitFor("1"), peek(), waitFor("2"), peek()});
    load();
    EXPECT_EQ(PeekAction::seen, first.get()) << "Already in the very first step.";

    Ref<Hold> secondName = addToTutorialScope("button", second);
    firstName = nullptr;
    globalEvents()->dispatch("1");
    EXPECT_EQ(PeekAction::seen, second.get());

    secondName = nullptr;
    globalEvents()->dispatch("2");
    EXPECT_EQ(PeekAction::seen, nullptr);
    EXPECT_FALSE(second->isDisposed());
}

TEST_F(TutorialManagerTest, aPausedTutorialGoesOnWhenItIsResumed)
{
    define("introTutorial", {waitFor("GO"), peek()});
    load();
    EXPECT_FALSE(tutorials->canPause()) << "A wait for an event would rather not.";
    tutorials->pauseAllActiveTutorials();
    globalEvents()->dispatch("GO");
    EXPECT_TRUE(tutorials->hasRunningTutorials());
    tutorials->resumeAllActiveTutorials();
    EXPECT_TRUE(tutorials->isTutorialComplete("introTutorial"));
}

TEST_F(TutorialManagerTest, aTutorialThatEndsDuringTheLoadIsSavedAfterAllOtherParts)
{
    define("introTutorial", {});
    const Ref<SaveManager> saves = SaveManager::instance();
    saves->init("player-1", "android");
    SavedParts::restore(parseJson(R"({"oneTimeTriggers": ["greeting"]})"));
    EXPECT_TRUE(world.backend->requests.empty());
    saves->completeLoad();
    ASSERT_EQ(world.backend->requests.size(), 1U);
    EXPECT_EQ(lastSavedTutorials(), R"({"completedTutorialKeys":["introTutorial"]})");
    EXPECT_THAT(world.backend->requests[0].params["userData"].text(), testing::HasSubstr("greeting"));
}

TEST_F(TutorialManagerTest, aRestartEndsTutorialsWithoutCompletingThem)
{
    define("introTutorial", {waitFor("GO")});
    define("later", {}, fromLevel(2));
    load();
    tutorials->setTutorialFlag(TUTORIAL_FLAG_SAVE_OVERRIDE, true);
    SavedParts::end();
    globalEvents()->dispatch("GO");
    world.player->setLevel(2);
    EXPECT_EQ(toJson(tutorials->serialize()), R"({"completedTutorialKeys":[]})");
    EXPECT_FALSE(isTutorialFlagSet(TUTORIAL_FLAG_SAVE_OVERRIDE));
}

TEST_F(TutorialManagerTest, aRunningTutorialCanBeRestoredFromItsRecord)
{
    define("later", {waitFor("1"), waitFor("2")}, fromLevel(1));
    const Ref<Tutorial> original = findDefinition<TutorialData>("later")->buildTutorial(), restored = make<Tutorial>();
    original->startListening();
    globalEvents()->dispatch("1");
    restored->deserialize(parseJson(toJson(original->serialize())));
    original->dispose();
    EXPECT_EQ(restored->state(), Tutorial::STATE_RUNNING);
    globalEvents()->dispatch("2");
    EXPECT_EQ(restored->state(), Tutorial::STATE_NONE);
}
