#include "corvex/Corvex.h"
#include "tests/support/workerJobs.h"

#include <gmock/gmock.h>

using namespace zezuvuro;

namespace {

struct WorkerInfoTest : testing::Test {
    SmallWorld world;
    RestoreContext context;

    /// The worker after a save, and some time with the game closed.
    Ref<WorkerInfo> reload(const Ref<WorkerInfo>& worker, double seconds = 0)
    {
        const Value saved = worker->serialize().copy();
        worker->dispose();
        world.pass(seconds);
        return restore(saved);
    }
    Ref<WorkerInfo> restore(const Value& saved)
    {
        auto restored = make<WorkerInfo>();
        restored->deserialize(saved, context);
        return restored;
    }
};

} // namespace

TEST_F(WorkerInfoTest, theBonusGrowsWithLevelAndRarity)
{
    world.player->setLevel(10);
    for (int i = 0; i < 50; ++i) {
        const int bonus = make<WorkerInfo>("2", i)->bonusValue();
        EXPECT_GE(bonus, 20);
        EXPECT_LE(bonus, 30);
    }
    EXPECT_EQ(make<WorkerInfo>("3", 0)->bonusValue(), -1) << "has no building";
}

TEST_F(WorkerInfoTest, aForgedWorkerBecomesAPoorOne)
{
    Value forged = make<WorkerInfo>("2", 7)->serialize();
    forged.set("bonusValue", 5000);
    context.isOwn = false;
    EXPECT_EQ(restore(forged)->bonusValue(), 5000) << "on a visited farm, which we cannot check";

    context.isOwn = true;
    Ref<WorkerInfo> worker = restore(forged);
    EXPECT_EQ(worker->data()->key(), "22");
    EXPECT_EQ(worker->bonusValue(), 1);
    EXPECT_EQ(world.sent("error").size(), 1U);
    EXPECT_EQ(reload(worker)->id(), 7);
    EXPECT_EQ(world.sent("error").size(), 1U) << "is signed by now";

    forged.remove("hash");
    EXPECT_EQ(restore(forged)->bonusValue(), 1);
    context.areUnsignedAllowed = true;
    EXPECT_EQ(restore(forged)->bonusValue(), 5000) << "from before there were signatures";

    Corvex::platformProperties().environment = "dev";
    forged.set("hash", "written by hand");
    EXPECT_EQ(restore(forged)->bonusValue(), 5000);
}

TEST_F(WorkerInfoTest, aRepeaterWorksUntilItNeedsMaterials)
{
    auto worker = make<WorkerInfo>("1", 1);
    worker->setAsSlacker();
    for (int use = 1; use <= 3; ++use) {
        EXPECT_FALSE(worker->isMaintenanceRequired());
        world.pass(300);
        ASSERT_TRUE(worker->isSlackerCollectReady());
        worker->collectSlackerItem();
        EXPECT_FALSE(worker->isSlackerCollectReady());
        EXPECT_EQ(world.player->getNumOfStashItem("mint"), use);
    }
    EXPECT_TRUE(worker->isMaintenanceRequired());
    EXPECT_TRUE(worker->slackerTime()->finished());
    EXPECT_EQ(worker->getMaintenanceInputResources().front().subSource, "slacker_1");

    const int resupplies = world.count("RESUPPLY");
    worker->doMaintenance();
    EXPECT_EQ(world.count("RESUPPLY"), resupplies + 1);
    world.pass(300);
    EXPECT_TRUE(worker->isSlackerCollectReady());
}

TEST_F(WorkerInfoTest, whatDoesNotFitGoesToTheGiftBox)
{
    auto worker = make<WorkerInfo>("1", 1);
    world.player->addBudToStash("mint", 20);
    worker->collectSlackerItem();
    EXPECT_EQ(world.player->getNumOfStashItem("mint"), 20);
    EXPECT_EQ(world.player->giftItems().size(), 1U);
}

TEST_F(WorkerInfoTest, timeStandsStillInStorage)
{
    auto worker = make<WorkerInfo>("1", 1);
    worker->setAsSlacker();
    world.pass(210);
    worker->putInStorage();
    worker = reload(worker, 24 * 60 * 60);
    EXPECT_NEAR(worker->slackerTime()->timeLeftInSeconds(), 90, 1);

    worker->setAsSlacker(worker->storedTimeRemainingMillis());
    world.pass(88);
    EXPECT_FALSE(worker->isSlackerCollectReady());
    world.pass(3);
    EXPECT_TRUE(worker->isSlackerCollectReady());
}

TEST_F(WorkerInfoTest, aFedSlackerWaitsForFoodAfterEachRun)
{
    auto worker = make<WorkerInfo>("2", 1);
    worker->setAsSlacker();
    world.pass(10000);
    EXPECT_FALSE(worker->isSlackerCollectReady());

    worker->startContraption({{"stash", "mint", 2}});
    EXPECT_EQ(world.sent("contraption").front()["hashId"], Value("mint_2:"));
    worker = reload(worker, 600);
    world.tick();
    ASSERT_TRUE(worker->isSlackerCollectReady());
    worker->collectSlackerItem();
    EXPECT_EQ(world.player->getNumOfStorageItem("nail"), 1);
    EXPECT_TRUE(worker->slackerTime()->finished());
}

TEST_F(WorkerInfoTest, whoStopsSlackingLeavesNothingBehind)
{
    auto worker = make<WorkerInfo>("1", 1);
    worker->setAsSlacker();
    worker->stopSlacking();
    world.pass(300);
    EXPECT_FALSE(worker->isSlackerCollectReady());
}

TEST_F(WorkerInfoTest, aQuestSlackerHasAJobAfterEachCooldown)
{
    const Ref<JobChainManager> jobs = allowWorkerJobs(world);
    auto worker = make<WorkerInfo>("3", 8);
    world.player->addWorkerInfo(worker);
    int readyTimes = 0;
    worker->listen(WorkerInfo::EVENT_SLACKER_QUEST_READY, unowned([&] { ++readyTimes; }));
    worker->setAsSlacker();
    for (int round = 1; round <= 2; ++round) {
        EXPECT_FALSE(jobs->hasActiveQuests());
        world.pass(900);
        EXPECT_EQ(readyTimes, round);
        EXPECT_TRUE(jobs->hasActiveQuests("3_8"));
        worker->completeSlackerQuest();
    }
    world.pass(900);
    world.player->addWorkerToStorage("8", 1, "map");
    world.player->removeWorkerInfo(8, "boot");
    EXPECT_FALSE(jobs->hasActiveQuests()) << "The job stays without its worker.";
}

TEST_F(WorkerInfoTest, aFriendsQuestSlackerHasNoJobForTheVisitor)
{
    const Ref<JobChainManager> jobs = allowWorkerJobs(world);
    const auto visited = make<PlayerInfo>();
    visited->addWorkerInfoByKey("3")->setAsSlacker();
    world.pass(900);
    EXPECT_FALSE(jobs->hasActiveQuests());
    visited->dispose();
}

TEST_F(WorkerInfoTest, withoutAJobAQuestSlackerTriesAgain)
{
    auto worker = world.player->addWorkerInfoByKey("3");
    worker->setAsSlacker();
    world.pass(900);
    EXPECT_NEAR(worker->slackerTime()->timeLeftInSeconds(), 900, 1);
}

TEST_F(WorkerInfoTest, usesAreForgottenWhenThereIsNoLimitAnyMore)
{
    Value saved = make<WorkerInfo>("2", 1)->serialize();
    saved.set("useCount", 2);
    Ref<WorkerInfo> worker = restore(saved);
    EXPECT_EQ(worker->useCount(), 0);
    EXPECT_FALSE(worker->slackerTime()->finished());
}
