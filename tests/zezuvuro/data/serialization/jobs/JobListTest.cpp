#include "zezuvuro/data/serialization/jobs/JobList.h"

#include "corvex/utils/Rndm.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/core/jobs/JobBoardEffectorManager.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/static/JobData.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

struct Feature : EventDispatcher, IJobBoardEffector {
    Items getJobBoardEffectorData() const override { return items; }
    void ask(Items wanted)
    {
        items = std::move(wanted);
        dispatch(EVENT_UPDATE_WEIGHTS);
    }

    Items items;
};

class JobListTest : public testing::Test {
protected:
    JobListTest()
    {
        world.define(R"({
            "Item": {
                "mint": {"type": "stash", "jobBoardWeight": 3, "sellPrice": 3, "xp": 1, "character": "olga",
                    "weightMultiplierContest": 0.5, "weightMultiplierLTQ": 4},
                "flour": {"type": "stash", "jobBoardWeight": 1, "sellPrice": 10, "xp": 2, "weightMultiplierLTQ": 0.3}},
            "JobItemSettings": {"mint": {"0": {"min": 2, "max": 4}}, "flour": {"0": {"min": 1, "max": 2}}},
            "Character": {"olga": {}, "finn": {}, "bruno": {}, "voriz": {}},
            "Job": {
                "early": {"minLevel": 1, "maxLevel": 2, "minJobItems": 1, "maxJobItems": 2, "singleItemModifier": 1,
                    "minXPReward": 1, "maxXPReward": 2, "minGoldReward": 4, "maxGoldReward": 5},
                "late": {"minLevel": 3, "maxLevel": 4, "minJobItems": 1, "maxJobItems": 1,
                    "minXPReward": 1, "maxXPReward": 1, "minGoldReward": 1, "maxGoldReward": 1}},
            "Upgrade": {"vehicle1": {"type": "vehicle", "level": 1, "typeData": {"jobSlot": 3}}},
            "Vehicle": {"9": {"type": "rental", "assetName": "Truck", "rentalTime": 600, "jobTime": 5,
                "coinMultiplier": 1.5, "xpMultiplier": 2}}})");
        Rndm::instance()->setSeed(12345);
        JobBoardEffectorManager::instance()->init(karma, chains);
    }

    Ref<JobList> jobs() const { return world.player->jobList(); }

    static std::string saved(JobInfo::Status status, int coins = 30, std::string_view item = "mint")
    {
        return concat({R"({"character": "olga", "expReward": 2, "coinsReward": )", coins, R"(, "jobStatus": )",
            static_cast<int>(status), R"(, "requirements": [{"item": ")", item, R"(", "quantity": 3}]})"});
    }
    void load(const std::string& jobList, int level = 1)
    {
        Value record = world.player->serialize();
        record.set("level", level);
        record.set("jobList", parseJson(jobList));
        world.load(record);
        jobs()->activateJobDisposalTimers();
    }
    /// One digit for each job.
    std::string statuses() const
    {
        std::string digits;
        for (const Ref<JobInfo>& job : jobs()->list())
            digits += concat({static_cast<int>(job->jobStatus())});
        return digits;
    }
    std::string board() const
    {
        std::string text;
        for (const Ref<JobInfo>& job : jobs()->list()) {
            text += job->character + ":";
            for (const auto& [item, quantity] : job->requirements)
                text += concat({" ", quantity, " ", item});
            text += concat({" for ", job->coinsReward(), "/", job->expReward(), "; "});
        }
        return text;
    }

    SmallWorld world;
    const Ref<Feature> karma = make<Feature>();
    const Ref<Feature> chains = make<Feature>();
};

using enum JobInfo::Status;

} // namespace

TEST_F(JobListTest, theSameSeedGivesTheSameOrders)
{
    jobs()->fillUpJobList();
    const std::string drawn = board();
    EXPECT_EQ(drawn, "olga: 3 flour for 120/6; finn: 4 mint 1 flour for 110/6; bruno: 2 mint 1 flour for 64/8; ");
    world.restart();
    EXPECT_EQ(board(), drawn);
}

TEST_F(JobListTest, aListenerThatAsksForAFillUpDoesNotOverfillTheBoard)
{
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, {jobs(), [this] { jobs()->fillUpJobList(); }});
    world.forget();
    jobs()->fillUpJobList();
    EXPECT_EQ(statuses(), "000");
    EXPECT_EQ(world.updates.size(), 3U);
}

TEST_F(JobListTest, theFillUpDropsOnlyOpenSurplusAndReopensPendingJobs)
{
    const std::string pending = saved(JOB_STATUS_PENDING), open = saved(JOB_STATUS_OPEN);
    load(concat({R"({"list": [)", pending, ",", pending, ",", saved(JOB_STATUS_COLLECT), ",", open, ",", open, "]}"}));
    jobs()->fillUpJobList();
    EXPECT_EQ(statuses(), "0020");
}

TEST_F(JobListTest, aDeliveryTakesTheGoodsAndPaysOnceWithTheRentalsMultiplier)
{
    load(R"({"list": [)" + saved(JOB_STATUS_OPEN, 31) + "]}");
    world.player->vehicles()->rentVehicle(9);
    world.player->addBudToStash("mint", 4);
    const Ref<JobInfo> job = jobs()->list().front();

    jobs()->deliver(job, {.zizazuviSpent = 2, .missingItems = {{"mint", 1}}});
    EXPECT_EQ(world.player->getNumOfStashItem("mint"), 1);
    EXPECT_EQ(statuses(), "000");
    EXPECT_EQ(world.sent("jobCompleted").at(0)["productsSold"], Value("mint,3"));
    EXPECT_EQ(world.sent("jobCompleted").at(0)["missingProductsPurchased"], Value("mint,1"));
    EXPECT_THROW(jobs()->deliver(job, {}), Error);
    EXPECT_FALSE(jobs()->collectFinishedJob()) << "It is still on the road.";

    jobs()->arrive();
    world.restart();
    EXPECT_TRUE(jobs()->collectFinishedJob());
    EXPECT_FALSE(jobs()->collectFinishedJob());
    EXPECT_EQ(world.player->coins(), 46);
    EXPECT_EQ(world.player->vehicles()->coinTally, 46);
    EXPECT_EQ(world.player->vehicles()->expTally, 4);
}

TEST_F(JobListTest, aFinishedJobOnTheBoardIsPaidAndTheVansJobIsLeftAlone)
{
    load(concat({R"({"currentlyDoingJob": )", saved(JOB_STATUS_COMPLETING, 40), R"(, "list": [)",
        saved(JOB_STATUS_COLLECT, 25), "]}"}));
    EXPECT_TRUE(jobs()->collectFinishedJob());
    EXPECT_EQ(world.player->coins(), 25);
    EXPECT_EQ(jobs()->currentlyDoingJob()->jobStatus(), JOB_STATUS_COMPLETING);
    EXPECT_EQ(statuses(), "000");
}

TEST_F(JobListTest, anOrderThatAnOldFarmHasStartedIsPaid)
{
    load(concat({R"({"list": [)", saved(JOB_STATUS_COMPLETING, 25), "]}"}));
    EXPECT_TRUE(jobs()->collectFinishedJob());
    EXPECT_FALSE(jobs()->collectFinishedJob());
    EXPECT_EQ(world.player->coins(), 25);
}

TEST_F(JobListTest, aTrashedJobIsReplacedAfterItsWaitAlsoAcrossARestart)
{
    jobs()->fillUpJobList();
    jobs()->trash(jobs()->list()[1]);
    world.pass(500);
    world.restart();
    jobs()->activateJobDisposalTimers();
    world.pass(99);
    EXPECT_EQ(statuses(), "050");
    world.pass(2);
    EXPECT_EQ(statuses(), "000");
}

TEST_F(JobListTest, whatCannotBeDrawnComesLater)
{
    jobs()->fillUpJobList();
    jobs()->trash(jobs()->list()[1]);
    std::vector<Ref<JobData>> tunings = allDefinitions<JobData>();
    for (const Ref<JobData>& tuning : tunings)
        StaticDataManager::instance()->removeStaticData(tuning);
    world.pass(601);
    EXPECT_EQ(statuses(), "050");
    world.player->addBudToStash("mint", 9);
    world.player->addBudToStash("flour", 9);
    jobs()->deliver(jobs()->list()[0], {});
    EXPECT_EQ(statuses(), "550");
    world.restart();
    jobs()->activateJobDisposalTimers();
    jobs()->updateBoard();
    EXPECT_EQ(statuses(), "550");

    for (const Ref<JobData>& tuning : tunings)
        StaticDataManager::instance()->addParsedStaticData(tuning);
    world.pass(601);
    EXPECT_EQ(statuses(), "000");
    for (const Ref<JobInfo>& job : jobs()->list())
        EXPECT_FALSE(job->requirements.empty());
}

TEST_F(JobListTest, loadingLowersRewardsToWhatTheGoodsAreWorthToday)
{
    // At most 5 mints of 3 coins, times 5, by the tuning of an earlier level.
    load(concat({R"({"currentlyDoingJob": )", saved(JOB_STATUS_COLLECT, 1080), R"(, "list": [)",
             saved(JOB_STATUS_OPEN, 74), ",", saved(JOB_STATUS_OPEN, 76), ",", saved(JOB_STATUS_OPEN, 0, "withdrawn"),
             R"(, {"from": "the future"}]})"}),
        3);
    EXPECT_EQ(statuses(), "005");
    EXPECT_EQ(jobs()->list()[0]->coinsReward(), 74);
    EXPECT_EQ(jobs()->list()[1]->coinsReward(), 75);
    EXPECT_EQ(jobs()->getCollectJob()->coinsReward(), 75);
    world.tick();
    EXPECT_EQ(statuses(), "000");
    EXPECT_EQ(jobs()->serialize()["list"][3]["from"], Value("the future"));
}

TEST_F(JobListTest, anOrderOnTheRoadPaysForGoodsThatWereWithdrawnMeanwhile)
{
    load(concat({R"({"currentlyDoingJob": )", saved(JOB_STATUS_COLLECT, 1080, "withdrawn"), "}"}));
    EXPECT_TRUE(jobs()->collectFinishedJob());
    EXPECT_EQ(world.player->coins(), 1080);
}

TEST_F(JobListTest, anOrderStaysAsItIsWhileNothingTellsHowManyOfItsGoodsAreAskedFor)
{
    world.define(R"({"Item": {"honey": {"type": "stash", "sellPrice": 3, "xp": 1}}})");
    load(concat({R"({"list": [)", saved(JOB_STATUS_OPEN, 1080, "honey"), "]}"}));
    ASSERT_EQ(statuses(), "0");
    EXPECT_EQ(jobs()->list()[0]->coinsReward(), 1080);
}

TEST_F(JobListTest, aLevelWithoutTuningTakesTheNearest)
{
    load("{}", 5);
    jobs()->fillUpJobList();
    ASSERT_EQ(statuses(), "000");
    for (const Ref<JobInfo>& job : jobs()->list())
        EXPECT_EQ(job->requirements.size(), 1U);
}

TEST_F(JobListTest, oneHotJobIsBuiltAroundTheLargestStock)
{
    world.define(R"({"tweakables": {"hotJobsActive": true}})");
    world.player->addBudToStash("mint", 2);
    world.player->addBudToStash("flour", 5);
    jobs()->fillUpJobList();
    EXPECT_TRUE(jobs()->list()[0]->isHotJob);
    EXPECT_EQ(jobs()->list()[0]->guaranteedItemId, "flour");
    EXPECT_FALSE(jobs()->list()[1]->isHotJob || jobs()->list()[2]->isHotJob);
}

TEST_F(JobListTest, featuresShiftWeightsForAsLongAsTheyAsk)
{
    const Ref<JobBoardEffectorManager> effectors = JobBoardEffectorManager::instance();
    karma->ask({{"mint", {.isWeighted = true}}});
    EXPECT_EQ(effectors->getWeightForItem("mint"), 1);
    chains->ask({{"mint", {.isWeighted = true}}, {"flour", {.isWeighted = true}}});
    EXPECT_EQ(effectors->getWeightForItem("mint"), 12);

    jobs()->fillUpJobList();
    EXPECT_EQ(board().find("flour"), std::string::npos) << "Its weight is 0.";
    karma->ask({});
    chains->ask({});
    EXPECT_EQ(effectors->getWeightForItem("mint"), 3);
}

TEST_F(JobListTest, theEventSlotHasAJobWhileAFeatureWantsOne)
{
    chains->ask({{"flour", {.usesEventSlot = true}}});
    jobs()->updateBoard();
    world.player->addBudToStash("mint", 9);
    world.player->addBudToStash("flour", 9);
    const Ref<JobInfo> first = jobs()->eventJob();
    jobs()->deliver(first, {});
    EXPECT_EQ(world.sent("jobCompleted").at(0)["jobSlot"], Value(8));
    jobs()->trash(jobs()->eventJob());
    world.pass(2);
    EXPECT_EQ(jobs()->eventJob()->character, "voriz");
    EXPECT_EQ(jobs()->eventJob()->requirements.front().item, "flour");
    EXPECT_FALSE(jobs()->eventJob()->isTrashed());

    chains->ask({});
    jobs()->updateBoard();
    EXPECT_FALSE(jobs()->eventJob());
}
