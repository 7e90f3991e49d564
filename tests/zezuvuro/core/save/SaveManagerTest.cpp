#include "tests/support/FailureRecorder.h"
#include "tests/support/LogRecorder.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/core/messages/OneTimeTriggerManager.h"
#include "zezuvuro/core/quests/QuestManager.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"

#include <gmock/gmock.h>

using namespace zezuvuro;

namespace {

struct SaveManagerTest : testing::Test {
    SaveManagerTest() { world.tick(); } // The first check comes one interval later.

    std::vector<RecordedBackend::Call> calls(std::string_view service) const
    {
        std::vector<RecordedBackend::Call> found = world.backend->requests;
        std::erase_if(found, [&](const RecordedBackend::Call& call) { return call.service != service; });
        return found;
    }
    std::vector<RecordedBackend::Call> saved() const { return calls("service/saveUserData"); }
    static Value recordOf(const RecordedBackend::Call& save) { return parseJson(save.params["userData"].text()); }
    std::vector<std::string> dialogs() const
    {
        std::vector<std::string> texts;
        for (const RecordedDialogs::Dialog& dialog : world.dialogs->dialogs)
            texts.push_back(dialog.text);
        return texts;
    }
    /// What a start does, up to the moment when all managers are there.
    void load(const Value& userData)
    {
        saves->init("player-1", "android");
        world.player->reset();
        saves->load();
        calls("service/getUserData")
            .back()
            .answer(
                Value::record({{"user", Value::record({{"uid", 7}, {"sessionKey", "s"}, {"userData", userData}})}}));
    }

    SmallWorld world;
    const Ref<SaveManager> saves = SaveManager::instance();
};

/// The player is there and can be saved.
struct Saving : SaveManagerTest {
    Saving() { saves->completeLoad(); }
};

TEST_F(SaveManagerTest, aBlockFromBeforeARestartReleasesNothing)
{
    Ref<Hold> old = saves->blockSaving();
    saves->init("player-1", "android");
    EXPECT_FALSE(saves->areSavesBlocked());

    Ref<Hold> block = saves->blockSaving();
    old = nullptr;
    EXPECT_TRUE(saves->areSavesBlocked());
    block = nullptr;
    EXPECT_FALSE(saves->areSavesBlocked());
}

TEST_F(Saving, manyChangesAreOneSave)
{
    for (int i = 0; i < 10; ++i)
        flagForSave();
    world.pass(4);
    EXPECT_EQ(saved().size(), 0);
    world.pass(1);
    ASSERT_EQ(saved().size(), 1);
    EXPECT_EQ(recordOf(saved()[0])["level"], Value(1));
    EXPECT_EQ(saved()[0].timestamp, CoreEngine::currentTime().millis);
    EXPECT_FALSE(saved()[0].params.has("adsToUpdate"));
    EXPECT_FALSE(saved()[0].params.has("addToLeaderboard"));
    saved()[0].answer(Value::record());
    world.pass(5);
    EXPECT_EQ(saved().size(), 1) << "Nothing has changed.";
}

TEST_F(Saving, ordinarySavesWaitWhileTheyAreHeldBackAndForcedOnesDoNot)
{
    Ref<Hold> block = saves->blockSaving();
    flagForSave();
    world.pass(5);
    EXPECT_EQ(saved().size(), 0);
    saves->save(true);
    EXPECT_EQ(saved().size(), 1);
    saved()[0].answer(Value::record());

    flagForSave();
    block = nullptr;
    TutorialManager::instance()->setTutorialFlag("SAVE_OVERRIDE", true);
    world.pass(5);
    EXPECT_EQ(saved().size(), 1);
    TutorialManager::instance()->setTutorialFlag("SAVE_OVERRIDE", false);
    world.pass(5);
    EXPECT_EQ(saved().size(), 2);
}

TEST_F(Saving, aSaveForcedDuringALevelUpStoresTheExperienceOnce)
{
    globalEvents()->listen(
        zezuvuro::Events::PLAYER_INFO_UPDATED, {saves, [&](Event& event) {
                                                    if (event.data().as<PlayerInfoUpdateEventData>()->levelChanged)
                                                        saves->save(true);
                                                }});
    world.player->addExperience(60, "job");
    ASSERT_EQ(saved().size(), 1);
    EXPECT_EQ(recordOf(saved()[0])["level"], Value(1));
    EXPECT_EQ(recordOf(saved()[0])["experience"], Value(60));
}

TEST_F(Saving, aReplyThatOneReaderCannotUseStillReachesTheOthers)
{
    struct BrokenMessages : MessageManager {
        void appendMessages(const Value&, bool, bool) override { throw Error("Unreadable messages"); }
    };
    Runtime::current().provide<MessageManager>(make<BrokenMessages>());
    const LogRecorder log;
    saves->save(true);
    saved()[0].answer(Value::record({{"mvp", true}}));
    EXPECT_TRUE(log.has("Unreadable messages"));
    EXPECT_TRUE(world.player->isMVP);
}

TEST_F(Saving, anAppThatGoesToTheBackgroundIsSavedAtOnce)
{
    const auto leave = [] {
        Runtime::current().device().window->setActive(false);
        Runtime::current().device().window->setActive(true);
    };
    flagForSave();
    leave();
    ASSERT_EQ(saved().size(), 1);
    saved()[0].answer(Value::record());
    leave();
    EXPECT_EQ(saved().size(), 1) << "Nothing has changed.";
}

TEST_F(Saving, oneOperationIsNeverCutInTwo)
{
    {
        SaveManager::Operation operation;
        world.player->addBudToStash("mint", 1);
        saves->save(true);
        EXPECT_EQ(saved().size(), 0);
        world.player->addBudToStash("mint", 1);
    }
    ASSERT_EQ(saved().size(), 1);
    EXPECT_EQ(recordOf(saved()[0])["stash"][0]["quantity"], Value(2));
}

TEST_F(Saving, statesArriveInTheOrderInWhichTheyWereSaved)
{
    for (int mint = 1; mint <= 3; ++mint) {
        world.player->addBudToStash("mint", 1);
        saves->save(true);
    }
    for (std::size_t i = 0; i < 3; ++i) {
        ASSERT_EQ(saved().size(), i + 1) << "One waits for the other.";
        EXPECT_EQ(recordOf(saved()[i])["stash"][0]["quantity"], Value(i + 1));
        saved()[i].answer(Value::record());
    }
    EXPECT_EQ(saved().size(), 3);
}

TEST_F(Saving, aServerThatDoesNotAnswerIsAskedAgainUntilThePlayerDecides)
{
    struct Listener : Object {
        void onFailed() { ++failures; }
        int failures = 0;
    };
    const auto listener = make<Listener>();
    saves->listen(SaveManager::GAME_DATA_SAVE_FAILED, method<&Listener::onFailed>(listener));
    flagForSave();
    for (std::size_t attempt = 1; attempt <= 14; ++attempt) {
        world.pass(attempt <= 3 ? 5 : 1); // Faster from the fourth on.
        ASSERT_EQ(saved().size(), attempt);
        EXPECT_EQ(listener->failures, 0);
        saved().back().fail();
        EXPECT_EQ(world.popups->popups.empty(), attempt < 4) << attempt;
    }
    EXPECT_EQ(listener->failures, 1);
    EXPECT_EQ(dialogs().back(), "SAVE_ERROR_DIALOG_CONTENT");
    world.pass(5);
    EXPECT_EQ(saved().size(), 14);
}

TEST_F(Saving, oneAnswerEndsTheTryingAgain)
{
    flagForSave();
    for (int attempt = 1; attempt <= 7; ++attempt) {
        world.pass(5);
        saved().back().fail();
    }
    world.pass(1);
    saved().back().answer(Value::record());
    flagForSave();
    world.pass(4);
    EXPECT_EQ(saved().size(), 8);
    world.pass(1);
    EXPECT_EQ(saved().size(), 9);
}

TEST_F(Saving, whatAFailedSaveReportedIsReportedAgain)
{
    world.player->addDeruvadazeAdToUpdate(12);
    saves->save(true);
    EXPECT_EQ(toJson(saved()[0].params["adsToUpdate"]), "[12]");
    saved()[0].fail();
    world.pass(5);
    ASSERT_EQ(saved().size(), 2);
    EXPECT_EQ(toJson(saved()[1].params["adsToUpdate"]), "[12]");
}

TEST_F(Saving, whatTheEmptyPipeHasCollectedOutlastsAFailedSave)
{
    const auto collect = [&](const char* source) {
        world.player->addPotbuckPipeAccumulation("resupplyGizmo", source, 1, 1000);
    };
    const auto sent = [&] { return toJson(saved().back().params["potbuckPipeActions"]); };
    collect("a");
    saves->save(true);
    collect("b");
    saves->save(true);
    collect("c");
    EXPECT_EQ(sent(), R"(["resupplyGizmo"])");
    saved().back().fail();
    EXPECT_EQ(world.player->getPotbuckPipeBalance(), 3);
    EXPECT_EQ(sent(), R"(["resupplyGizmo","resupplyGizmo"])") << "The second save tells of both.";
    saved().back().answer(Value::record());
    EXPECT_EQ(world.player->getPotbuckPipeBalance(), 1);
}

TEST_F(Saving, aFailedSaveIsTriedAgainWhateverHoldsSavesBack)
{
    Ref<Hold> block = saves->blockSaving(); // A new level waits to be collected.
    TutorialManager::instance()->setTutorialFlag("SAVE_OVERRIDE", true);
    saves->save(true);
    for (std::size_t attempt = 1; attempt < 14; ++attempt) {
        saved().back().fail();
        world.pass(5);
        ASSERT_GT(saved().size(), attempt) << "The spinner would stay for good.";
    }
    saved().back().answer(Value::record());
    EXPECT_FALSE(saves->isSaving());
    const std::size_t attempts = saved().size();
    flagForSave();
    world.pass(5);
    EXPECT_EQ(saved().size(), attempts) << "What is new waits as usual.";
}

TEST_F(Saving, whatAFailureHasLeftHalfDoneIsNeverSaved)
{
    world.player->addBudToStash("mint", 1);
    saves->save(true);
    world.player->addBudToStash("mint", 1);
    saves->save(true); // Waits for the first one.
    const std::size_t sent = saved().size();
    EXPECT_THROW(
        {
            const SaveManager::Operation buying;
            world.player->addBudToStash("mint", 1);
            saves->save(true);
            throw Error("The land is not there.");
        },
        Error);
    EXPECT_EQ(saved().size(), sent);
    saves->distrustState();
    saved().back().answer(Value::record());
    EXPECT_EQ(recordOf(saved().back())["stash"][0]["quantity"], Value(2)) << "What was whole still arrives.";
    saved().back().answer(Value::record());

    bool hasEnded = false;
    saves->saveThen(unowned([&] { hasEnded = true; })); // The player closes the window.
    EXPECT_TRUE(hasEnded);
    EXPECT_EQ(saved().size(), 2);
}

TEST_F(Saving, aContestThatBeginsDuringASaveIsJoinedWithTheNextOne)
{
    saves->save(true);
    KarmaManager::instance()->isNewContest = true;
    for (const bool joins : {false, true, false}) {
        EXPECT_EQ(saved().back().params.has("addToLeaderboard"), joins) << saved().size();
        saved().back().answer(Value::record());
        saves->save(true);
    }
}

TEST_F(Saving, savesThatWaitedWhenTheFarmWasErasedAreNotSent)
{
    for (int i = 0; i < 3; ++i)
        saves->save(true);
    saves->stopSaving();
    saved()[0].answer(Value::record());
    EXPECT_EQ(saved().size(), 1);
}

TEST_F(Saving, aClockThatIsSetBackHoldsNothingUp)
{
    saves->save(true);
    saved()[0].answer(Value::record());
    const double timestamp = saved()[0].timestamp;

    flagForSave();
    CoreEngine::setCurrentTime(CoreEngine::currentTime() + -86400000);
    world.tick();
    world.pass(5);
    ASSERT_EQ(saved().size(), 2);
    EXPECT_GE(saved()[1].timestamp, timestamp) << "The backend would take it for an old one.";
}

TEST_F(Saving, whoeverEndsTheGameWaitsUntilItIsSaved)
{
    std::string ended;
    const auto end = [&](const char* name) { return unowned([&, name] { ended += name; }); };
    saves->saveThen(end("a"));
    EXPECT_EQ(ended, "");
    saved()[0].answer(Value::record());
    EXPECT_EQ(ended, "a");
    saves->saveThen(end("b"));
    saved()[1].fail();
    EXPECT_EQ(ended, "ab") << "Without a connection, the game ends all the same.";

    saves->init("player-1", "android");
    saves->saveThen(end("c"));
    EXPECT_EQ(ended, "abc") << "There is nothing to save.";
}

TEST_F(Saving, aStateThatCannotBeWrittenIsReportedOnceAndSavedLater)
{
    LogRecorder log;
    QuestManager::instance()->deserialize(
        Value::record({{"completed", Value::record({{"tidy_up", make<Object>()}})}})); // No JSON.
    flagForSave();
    world.pass(5);
    world.pass(5);
    EXPECT_EQ(saved().size(), 0);
    EXPECT_EQ(world.sent("error").size(), 1);
    EXPECT_TRUE(dialogs().empty());

    QuestManager::instance()->deserialize(nullptr);
    world.pass(5);
    EXPECT_EQ(saved().size(), 1);
}

TEST_F(SaveManagerTest, nothingIsSavedBeforeTheLoadedStateIsWhole)
{
    const Value quests = parseJson(R"({"completed": {"tidy_up": 1}, "activeChains": {}})");
    load(Value::record({{"level", 3}, {"questInfo", quests}}));
    EXPECT_EQ(world.player->level(), 3);
    saves->save(true); // A purchase that was completed meanwhile.
    world.pass(5);
    EXPECT_EQ(saved().size(), 0);

    QuestManager::instance()->deserialize(quests);
    saves->completeLoad();
    world.pass(5);
    ASSERT_EQ(saved().size(), 1);
    EXPECT_EQ(toJson(recordOf(saved()[0])["questInfo"]), toJson(quests));
}

TEST_F(SaveManagerTest, aNewPlayerIsSavedAtOnceWithAllThatTheBackendGave)
{
    world.count("NEW_PLAYER_INSTALLED");
    load(Value::record({{"isNew", true}, {"level", 1}, {"coins", 200}, {"questInfo", "first quest"}}));
    ASSERT_EQ(saved().size(), 1);
    const Value record = recordOf(saved()[0]);
    EXPECT_EQ(record["isNew"], Value(false));
    EXPECT_EQ(record["coins"], Value(200));
    EXPECT_EQ(record["questInfo"], Value("first quest"));
    EXPECT_EQ(world.sent("install").size(), 1);
    EXPECT_EQ(world.count("NEW_PLAYER_INSTALLED"), 1);
    EXPECT_EQ(Backend::instance()->sessionKey(), "s");
}

TEST_F(SaveManagerTest, aPlayerWhoCannotBeReadIsNeverSaved)
{
    struct Listener : Object {
        void onFailed() { ++failures; }
        int failures = 0;
    };
    const auto listener = make<Listener>();
    saves->listen(SaveManager::GAME_DATA_LOAD_FAILED, method<&Listener::onFailed>(listener));
    LogRecorder log;
    load(Value::record({{"level", nullptr}, {"coins", 200}}));
    load(Value::record({{"coins", 200}}));
    EXPECT_EQ(listener->failures, 2);
    saves->save(true);
    world.pass(5);
    EXPECT_EQ(saved().size(), 0);
}

TEST_F(SaveManagerTest, theRecordOfANewerGameStaysAsItIs)
{
    load(Value::record({{"level", 3}, {"dataTransform", Value::record({{"version", "99"}})}}));
    EXPECT_THAT(dialogs(), testing::ElementsAre("newVersion"));
    saves->completeLoad();
    saves->save(true);
    world.pass(5);
    EXPECT_EQ(saved().size(), 0);
}

TEST_F(SaveManagerTest, repliesToTheGameBeforeARestartAreNotHeard)
{
    saves->completeLoad();
    saves->save(true);
    const RecordedBackend::Call old = saved()[0];
    saves->init("player-1", "android");
    old.answer(Value::record({{"mvp", true}}));
    old.fail();
    EXPECT_FALSE(world.player->isMVP);
}

TEST_F(SaveManagerTest, aFriendsFarmComesWithWhatIsKnownOfThem)
{
    Ref<PlayerInfo> visited;
    std::string error;
    const auto visit = [&] {
        saves->loadFriendData("amy-1", "android", unowned([&](const Ref<PlayerInfo>& player) { visited = player; }),
            unowned([&](const Response& response) { error = response.error().value_or("?"); }));
        return calls("service/getFriendData").back();
    };
    const auto reply = [](int uid, const Value& userData) {
        return Value::record({{"friendData",
            Value::record(
                {{"uid", uid}, {"platformId", "amy-1"}, {"platforms", Value::record()}, {"userData", userData}})}});
    };
    visit().answer(reply(12, Value::record({{"level", 9}, {"profileName", "Amy"}, {"population", 4}})));
    ASSERT_TRUE(visited);
    EXPECT_EQ(visited->userSummary->name(), "Amy");
    EXPECT_EQ(visited->userSummary->uid(), 12);
    EXPECT_EQ(visited->userSummary->population(), 4);
    EXPECT_EQ(world.player->level(), 1);
    visited->dispose();

    visit().answer(reply(0, Value::record({{"level", 9}})));
    EXPECT_EQ(visited->userSummary, SocialManager::instance()->zodav());
    visited->dispose();

    LogRecorder log;
    visited = nullptr;
    visit().answer(reply(12, "no record"));
    EXPECT_FALSE(visited);
    EXPECT_NE(error, "");
}

} // namespace
