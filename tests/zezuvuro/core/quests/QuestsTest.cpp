#include "tests/support/LogRecorder.h"
#include "tests/support/workerJobs.h"
#include "zezuvuro/core/quests/AchievementManager.h"
#include "zezuvuro/core/quests/LimitedTimeQuestManager.h"
#include "zezuvuro/core/save/SavedParts.h"
#include "zezuvuro/data/serialization/rewards/ItemObject.h"
#include "zezuvuro/data/static/WorkerTaskData.h"

#include <gmock/gmock.h>

using namespace zezuvuro;
using testing::ElementsAre;

namespace {

std::string condition(std::string_view name, std::string_view params)
{
    return concat({R"({"classType": "com.zezuzudedodoruvazu.zezuvuro.data.condition.quest.)", name,
        R"(Condition", "args": [{)", params, "}]}"});
}

std::string errands(int count)
{
    return condition("Raccoon", concat({R"("count": )", count}));
}

std::string mints(int count)
{
    return condition("HasItem", concat({R"("itemIds": ["mint"], "count": )", count}));
}

std::string step(const std::string& conditions, int coins = 10)
{
    return concat(
        {R"({"completeConditions": [)", conditions, R"(], "awards": [{"item": "coins", "quantity": )", coins, "}]}"});
}

struct Quests : testing::Test {
    Quests() { world.define(R"({"tweakables": {"questSystemEnabled": true, "maxActiveQuests": 2}})"); }

    void define(std::string_view key, const std::string& steps, std::string_view more = R"("playerLevel": 1)")
    {
        world.define(concat({R"({"Quest": {")", key, R"(": {)", more, R"(, "steps": [)", steps, "]}}}"}));
    }
    /// A chain of two quests, "first" and "second". The times are seconds from now.
    void defineChain(double start, double end)
    {
        define("first", step(errands(3)), R"("type": "limitedTime")");
        define("second", step(errands(1)), R"("type": "limitedTime")");
        const double now = CoreEngine::currentTime().seconds();
        const Value chain = Value::record(
            {{"questIdList", Value::list({"first", "second"})}, {"startTime", now + start}, {"endTime", now + end}});
        chains->updateQuestChains(Value::record({{"summer", chain}}), nullptr);
    }
    void defineAchievement(std::initializer_list<int> counts)
    {
        Value tiers = Value::list();
        Value awards = Value::list();
        for (const int count : counts) {
            tiers.push(Value::record({{"count", count}}));
            awards.push(Value::record({{"item", "coins"}, {"quantity", count * 100}}));
        }
        world.define(
            concat({R"({"Achievement": {"7": {"numOfTiers": )", static_cast<int>(counts.size()), R"(, "requirement": )",
                errands(1), R"(, "tiers": )", toJson(tiers), R"(, "awards": )", toJson(awards), "}}}"}));
    }

    void start(std::string_view record = "{}") { SavedParts::restore(parseJson(record)); }
    std::string saved() const
    {
        Value record = Value::record();
        SavedParts::save(record);
        return toJson(record);
    }
    void restart()
    {
        const std::string record = saved();
        SavedParts::end();
        start(record);
    }

    void runErrands(int count)
    {
        while (count-- > 0)
            globalEvents()->dispatch(Events::RACCOON_SENT_OFF);
    }
    void giveMints(int count) { make<ItemObject>("mint", count)->award("test", ""); }
    int ownedMints() const { return world.player->getNumOfStashItem("mint"); }
    std::vector<std::string> activeKeys() const
    {
        std::vector<std::string> keys;
        for (const Ref<QuestInfo>& quest : quests->getActiveQuests())
            keys.push_back(quest->questData()->key());
        return keys;
    }

    SmallWorld world;
    const Ref<QuestManager> quests = QuestManager::instance();
    const Ref<JobChainManager> jobs = allowWorkerJobs(world);
    const Ref<LimitedTimeQuestManager> chains = LimitedTimeQuestManager::instance();
    const Ref<AchievementManager> achievements = AchievementManager::instance();
};

} // namespace

TEST_F(Quests, theFirstOpenOnesByLevelAndPriorityAreActive)
{
    define("late", step(errands(5)), R"("playerLevel": 2)");
    define("third", step(errands(5)), R"("playerLevel": 1, "priority": 2)");
    define("second", step(errands(5)), R"("playerLevel": 1, "priority": 1)");
    define("first", step(errands(1)));
    start();
    EXPECT_THAT(activeKeys(), ElementsAre("first", "second"));
    EXPECT_TRUE(quests->hasUnviewedQuests);

    runErrands(1);
    quests->getActiveQuest("first")->finishCurrentStep();
    restart();
    EXPECT_THAT(activeKeys(), ElementsAre("second", "third"));
    EXPECT_TRUE(quests->isComplete("first"));
    EXPECT_DOUBLE_EQ(quests->getActiveQuest("second")->currentStepInfo()->getPercentage(), 0.2);

    quests->completeActiveQuests();
    for (const Ref<QuestInfo>& quest : quests->getActiveQuests())
        quest->finishCurrentStep();
    EXPECT_FALSE(quests->hasActiveQuests());
    EXPECT_EQ(quests->getNextQuestAvalibleLevel(1), 2);
}

TEST_F(Quests, aClaimTakesTheGoodsAndPaysOnce)
{
    define("tea", step(mints(2) + "," + errands(1), 10) + "," + step(mints(3), 20));
    start();
    std::vector<std::string> events;
    for (const auto type : {Events::QUEST_PROGRESS, Events::QUEST_STEP_COMPLETE, Events::QUEST_UPDATED})
        globalEvents()->listen(type, unowned([&events, type] { events.emplace_back(type); }));
    const Ref<QuestInfo> quest = quests->getActiveQuest("tea");

    giveMints(4);
    EXPECT_FALSE(quest->finishCurrentStep());
    runErrands(1);
    EXPECT_THAT(events, ElementsAre("QUEST_PROGRESS", "QUEST_STEP_COMPLETE", "QUEST_PROGRESS"));
    EXPECT_DOUBLE_EQ(quest->getPercentage(), 0.5);

    const auto claimAgain = unowned([&] { quest->finishCurrentStep(); });
    globalEvents()->listen(Events::RECEIVED_REWARD, claimAgain);
    EXPECT_TRUE(quest->finishCurrentStep());
    EXPECT_FALSE(quest->finishCurrentStep());
    EXPECT_EQ(world.player->coins(), 10);
    EXPECT_EQ(ownedMints(), 2);
    EXPECT_EQ(quest->currentStepName(), "quest_tea_1");
}

TEST_F(Quests, aStepWhoseGoodsAreSpentCountsAgain)
{
    define("tea", step(mints(2)));
    define("party", step(mints(2)), R"("type": "limitedTime")");
    chains->updateQuestChains(parseJson(R"({"summer": {"questIdList": ["party"]}})"), nullptr);
    start();
    const auto quest = [&] { return quests->getActiveQuest("tea"); };
    const auto party = [&] { return chains->activeQuestChainList().at(0)->activeQuest(); };
    const auto expectReady = [&](bool isReady) {
        EXPECT_EQ(quest()->isReadyToClaim(), isReady);
        EXPECT_EQ(party()->isReadyToClaim(), isReady);
    };
    int notices = 0;
    globalEvents()->listen(Events::QUEST_STEP_COMPLETE, unowned([&] { ++notices; }));

    giveMints(2);
    expectReady(true);
    const std::string savedWhenReady = saved();
    make<ItemObject>("mint", 1)->removeOwned("test");
    expectReady(false);
    EXPECT_FALSE(quest()->finishCurrentStep());
    SavedParts::end();
    start(savedWhenReady); // By a version in which such a quest stayed ready.
    expectReady(false);

    giveMints(1);
    expectReady(true);
    EXPECT_EQ(notices, 4);
    EXPECT_TRUE(quest()->finishCurrentStep());
    EXPECT_FALSE(party()->isReadyToClaim()) << "The same mints cannot pay for both.";
    EXPECT_EQ(ownedMints(), 0);
}

TEST_F(Quests, oneThatOutgrewItsDefinitionEndsWithoutPayingAgain)
{
    define("tea", step(errands(1)) + "," + step(errands(1)));
    start();
    runErrands(1);
    quests->getActiveQuest("tea")->finishCurrentStep();

    define("tea", step(mints(1))); // Also without a place for the saved count.
    restart();
    restart();
    giveMints(1);
    EXPECT_TRUE(quests->getActiveQuest("tea")->finishCurrentStep());
    EXPECT_TRUE(quests->isComplete("tea"));
    EXPECT_EQ(world.player->coins(), 10);
    EXPECT_EQ(ownedMints(), 1);
}

TEST_F(Quests, aBrokenDefinitionCostsOnlyItsQuestAndOnlyWhileItIsBroken)
{
    define("a", step(errands(4)));
    define("b", step(errands(4)));
    start();
    runErrands(2);

    LogRecorder log;
    define("a", step(errands(4)) + "," + step(condition("Unheard", "")));
    define("empty", "");
    restart();
    EXPECT_THAT(activeKeys(), ElementsAre("b"));
    EXPECT_TRUE(log.has("UnheardCondition"));

    define("a", step(errands(4)));
    restart();
    EXPECT_DOUBLE_EQ(quests->getActiveQuest("a")->currentStepInfo()->getPercentage(), 0.5);
}

TEST_F(Quests, whatWasWithdrawnGoesOnWhenItComesBack)
{
    const auto defineAll = [&] {
        define("a", step(errands(4)));
        defineAchievement({8});
    };
    defineAll();
    start();
    runErrands(2);

    const Ref<StaticDataManager> definitions = StaticDataManager::instance();
    definitions->removeStaticData(findDefinition<QuestData>("a"));
    definitions->removeStaticData(findDefinition<AchievementData>("7"));
    restart();
    runErrands(1);
    EXPECT_FALSE(quests->hasActiveQuests());
    EXPECT_TRUE(achievements->activeAchievements().empty());

    defineAll();
    restart();
    EXPECT_DOUBLE_EQ(quests->getActiveQuest("a")->currentStepInfo()->getPercentage(), 2.0 / 4);
    EXPECT_DOUBLE_EQ(achievements->activeAchievements().at(0)->currentCondition()->percentComplete(), 2.0 / 8);
}

TEST_F(Quests, progressGoesOnlyToATaskOfItsKind)
{
    const std::string harvest = condition("Harvest", R"("plantId": "any", "count": 10)");
    const auto progressWith = [&](const std::string& tasks) {
        define("a", step(tasks));
        restart();
        std::string progress;
        for (const Ref<ZeZuvuroCondition>& task : quests->getActiveQuest("a")->currentStepInfo()->completeConditions())
            progress += concat({task->completeCount(), "/", task->targetCount(), " "});
        return progress;
    };
    define("a", step(errands(12)));
    start();
    runErrands(11);
    EXPECT_EQ(progressWith(harvest), "0/10 ");
    EXPECT_EQ(progressWith(harvest + "," + errands(20)), "0/10 11/20 ");
    EXPECT_EQ(progressWith(mints(5)), "0/5 ");
    EXPECT_EQ(progressWith(errands(12)), "11/12 ") << "The change is taken back.";
}

TEST_F(Quests, aCountThatIsNoNumberCanStillBeReached)
{
    define("a", step(condition("Raccoon", R"("count": "ten")")));
    start();
    runErrands(1);
    EXPECT_TRUE(quests->hasQuestsPendingCompletion("a"));
}

TEST_F(Quests, switchingThemOffLosesNothing)
{
    define("done", step(errands(1)));
    define("begun", step(errands(2)));
    start();
    runErrands(1);
    quests->getActiveQuest("done")->finishCurrentStep();
    const Ref<WorkerData> worker = findDefinition<WorkerData>("1");
    jobs->activateJobChain(WorkerTaskData::generateJobChain(*worker), "before");

    world.define(R"({"tweakables": {"questSystemEnabled": false}})");
    restart();
    EXPECT_FALSE(quests->hasActiveQuests());
    jobs->activateJobChain(WorkerTaskData::generateJobChain(*worker), "meanwhile");

    world.define(R"({"tweakables": {"questSystemEnabled": true}})");
    restart();
    EXPECT_THAT(activeKeys(), ElementsAre("begun"));
    EXPECT_TRUE(jobs->hasActiveQuests("before"));
    EXPECT_TRUE(jobs->hasActiveQuests("meanwhile"));
}

TEST_F(Quests, aGeneratedJobFollowsTheStashAndSurvivesARestart)
{
    start();
    jobs->activateJobChain(WorkerTaskData::generateSlackerQuest(*findDefinition<WorkerData>("3"), "3_8"), "3_8");
    giveMints(4);
    restart();
    EXPECT_TRUE(jobs->hasJobChainPendingCompletion("3_8"));

    make<ItemObject>("mint", 4)->removeOwned("test");
    jobs->getActiveJobChain("3_8")->refreshCompletionStatus();
    EXPECT_FALSE(jobs->getActiveJobChain("3_8")->finishCurrentStep());

    giveMints(4);
    EXPECT_TRUE(jobs->getActiveJobChain("3_8")->finishCurrentStep());
    restart();
    jobs->getActiveJobChain("3_8")->finishCurrentStep();
    EXPECT_EQ(world.player->coins(), 30) << "It stays until its owner removes it, but pays once.";
}

TEST_F(Quests, aStaticJobRunsOnceWhateverItsKey)
{
    define("favour", step(errands(1)), R"("type": "job", "character": "31", "playerLevel": 1)");
    start();
    jobs->activateAvalibleQuests();
    EXPECT_EQ(jobs->getActiveQuests().size(), 1);
    EXPECT_FALSE(quests->hasActiveQuests());

    runErrands(1);
    jobs->getActiveJobChain("31")->finishCurrentStep();
    restart();
    EXPECT_FALSE(jobs->hasActiveQuests());
}

TEST_F(Quests, aCharactersStaticJobsFollowEachOther)
{
    define("favour", step(errands(1)), R"("type": "job", "character": "31", "playerLevel": 1)");
    define("thanks", step(errands(1)), R"("type": "job", "character": "31", "playerLevel": 1, "priority": 1)");
    start();
    jobs->activateAvalibleQuests();
    for (const std::string_view key : {"favour", "thanks"}) {
        const Ref<QuestInfo> job = jobs->getActiveJobChain("31");
        ASSERT_TRUE(job);
        EXPECT_EQ(job->questData()->key(), key);
        runErrands(1);
        job->finishCurrentStep();
    }
    EXPECT_FALSE(jobs->hasActiveQuests());
}

TEST_F(Quests, aChainStartsInTimeAndStaysComplete)
{
    defineChain(60, 600);
    start();
    EXPECT_FALSE(chains->hasCurrentlyRunningQuestChain());
    EXPECT_DOUBLE_EQ(chains->getNextQuestChainStart(), CoreEngine::currentTime().seconds() + 60);

    world.pass(61);
    const Ref<QuestChainInfo> chain = chains->getNextQuestToEnd();
    EXPECT_EQ(chain->activeQuest()->currentStepName(), "ltq_first_0_summer");
    for (const int count : {3, 1}) {
        runErrands(count);
        chain->activeQuest()->finishCurrentStep();
    }
    restart();
    EXPECT_TRUE(chains->activeQuestChainList().at(0)->isChainComplete());
    EXPECT_FALSE(chains->hasCurrentlyRunningQuestChain());
    EXPECT_EQ(world.player->coins(), 20);
}

TEST_F(Quests, aChainAsksTheJobBoardForWhatItStillNeeds)
{
    define("deliver", step(condition("Sell", R"("itemId": "mint", "saleLocation": "jobBoard", "count": 2)")),
        R"("type": "limitedTime")");
    chains->updateQuestChains(parseJson(R"({"tea": {"questIdList": ["deliver"], "eventSlotActive": true}})"), nullptr);
    IJobBoardEffector::Items wanted;
    chains->listen(
        IJobBoardEffector::EVENT_UPDATE_WEIGHTS, unowned([&] { wanted = chains->getJobBoardEffectorData(); }));
    start();
    EXPECT_TRUE(wanted.at("mint").usesEventSlot);
    EXPECT_FALSE(wanted.at("mint").isWeighted);

    globalEvents()->dispatch(
        Events::SOLD_ITEM, Value::record({{"itemId", "mint"}, {"amount", 2}, {"saleLocation", "jobBoard"}}));
    EXPECT_TRUE(wanted.empty());
}

TEST_F(Quests, anEndedChainFailsAndDoesNotStartOver)
{
    defineChain(-60, 60);
    start();
    runErrands(2);
    world.pass(61);
    EXPECT_EQ(world.sent("questFail").at(0)["chainProgress"], Value(0.667));
    restart();
    EXPECT_TRUE(chains->activeQuestChainList().empty());
}

TEST_F(Quests, anEndedChainWaitsForItsRewardToBeClaimed)
{
    defineChain(-60, 60);
    start();
    runErrands(3);
    world.pass(61);
    restart();
    chains->removeExpiredQuests();
    const Ref<QuestChainInfo> chain = chains->activeQuestChainList().at(0);
    ASSERT_TRUE(chain->unclaimedReward());

    Ref<Hold> dialog = chain->keep();
    chain->isRewardClaimed = true;
    chains->removeExpiredQuests();
    EXPECT_TRUE(chain->activeQuest()->finishCurrentStep());
    dialog = nullptr;
    chains->removeExpiredQuests();
    EXPECT_TRUE(chains->activeQuestChainList().empty());
}

TEST_F(Quests, achievementTiersCountFromZeroAndPayOneByOne)
{
    defineAchievement({2, 3});
    start();
    runErrands(4);
    restart();
    const Ref<AchievementInfo> achievement = achievements->activeAchievements().at(0);
    EXPECT_EQ(achievement->tierNumber(), 1);
    achievement->claimReward();
    achievement->claimReward();
    EXPECT_EQ(world.player->coins(), 200);
    EXPECT_FALSE(achievements->hasPendingRewards());

    runErrands(1);
    achievement->claimReward();
    restart();
    EXPECT_EQ(world.player->coins(), 500);
    EXPECT_TRUE(achievements->isComplete("7"));
    EXPECT_TRUE(achievements->activeAchievements().empty());
}

TEST_F(Quests, achievementsFollowAChangedNumberOfTiers)
{
    const auto load = [&](int tiers, int rewards) {
        start(concat({R"({"achievementInfo": {"activeAchievements": {"7": {"key": "7", "achievementComplete": true,
            "tierNumber": )",
            tiers, R"(, "rewardIndex": )", rewards, "}}}}"}));
    };
    defineAchievement({1, 2});
    load(1, 1);
    EXPECT_FALSE(achievements->activeAchievements().at(0)->achievementComplete());
    load(5, 5);
    EXPECT_TRUE(achievements->isComplete("7"));

    load(3, 1);
    EXPECT_TRUE(achievements->activeAchievements().empty()) << "Two rewards wait until the tier is back.";
    defineAchievement({1, 2, 3});
    restart();
    EXPECT_EQ(achievements->activeAchievements().at(0)->tierNumber(), 3);
    EXPECT_EQ(achievements->activeAchievements().at(0)->rewardIndex(), 1);

    start(R"({"achievementInfo": {"completed": [null, null, null, null, null, null, null, 1]}})");
    EXPECT_TRUE(achievements->activeAchievements().empty());
}

TEST_F(Quests, oneWhoseKindIsMisspeltForAWhileGoesOnAfterwards)
{
    const std::string steps = step(mints(3)) + "," + step(mints(4));
    const auto define = [&](std::string_view kind) {
        this->define("31", steps, concat({R"("playerLevel": 1, "character": "31", "type": ")", kind, "\""}));
    };
    define("job");
    start();
    giveMints(3);
    ASSERT_TRUE(jobs->getActiveJobChain("31")->finishCurrentStep());
    define("jbo");
    restart();
    define("job");
    restart();
    EXPECT_EQ(jobs->getActiveJobChain("31")->currentStepNum(), 1);
}

TEST_F(Quests, jobsThatAreSavedAmongTheQuestsAreKeptOnce)
{
    define("first", step(errands(2)));
    define("31", step(mints(3)), R"("type": "job", "character": "31", "playerLevel": 1)");
    start();
    runErrands(1);
    Value record = parseJson(saved());
    record["questInfo"]["activeChains"].set("31", record["jobChainInfo"]["activeChains"]["31"]);
    record.remove("jobChainInfo");
    SavedParts::end();
    start(toJson(record));
    const Value separated = parseJson(saved());
    EXPECT_EQ(
        toJson(separated["questInfo"]["activeChains"]["first"]), toJson(record["questInfo"]["activeChains"]["first"]));
    EXPECT_EQ(separated["questInfo"]["activeChains"].size(), 1u);
    EXPECT_EQ(separated["jobChainInfo"]["activeChains"].size(), 1u);
    EXPECT_TRUE(jobs->getActiveJobChain("31"));
}
