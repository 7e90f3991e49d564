#include "zezuvuro/data/serialization/worker/DezoInfo.h"
#include "tests/support/workerJobs.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

TEST(DezoInfo, comesWithTheLevelAndStaysAwayWithoutAJob)
{
    SmallWorld world;
    Ref<DezoInfo> dezo = world.player->dezoInfo();
    const int changes = world.count("DEZO_STATUS_UPDATED");
    dezo->activateDezoCountdown();
    EXPECT_TRUE(dezo->countdown()->finished());

    world.player->setLevel(4);
    auto update = make<PlayerInfoUpdateEventData>();
    update->levelChanged = true;
    announce(update);
    EXPECT_EQ(dezo->state(), WorkerInfo::WS_COOLDOWN);
    EXPECT_NEAR(dezo->countdown()->timeLeftInSeconds(), 7200, 1);
    EXPECT_EQ(world.count("DEZO_STATUS_UPDATED"), changes + 1);
}

TEST(DezoInfo, bringsAJobAtEachVisit)
{
    SmallWorld world;
    const Ref<JobChainManager> jobs = allowWorkerJobs(world);
    world.player->setLevel(4);
    Ref<DezoInfo> dezo = world.player->dezoInfo();
    dezo->activateDezoCountdown();
    for (int visit = 0; visit < 2; ++visit) {
        EXPECT_EQ(dezo->state(), WorkerInfo::WS_IN_PROGRESS);
        EXPECT_TRUE(jobs->hasActiveQuests("30"));
        world.pass(3600);
        EXPECT_EQ(dezo->state(), WorkerInfo::WS_COOLDOWN);
        EXPECT_FALSE(jobs->hasActiveQuests());
        world.pass(7200);
    }
}

TEST(DezoInfo, hisCooldownCountsFromTheEndOfTheVisit)
{
    SmallWorld world;
    Ref<DezoInfo> dezo = world.player->dezoInfo();
    dezo->setState(WorkerInfo::WS_IN_PROGRESS);
    dezo->countdown()->setCountdownInSeconds(100);
    const Value saved = dezo->serialize();
    EXPECT_EQ(saved.size(), 4U);

    world.pass(1100);
    RestoreContext context;
    auto restored = make<DezoInfo>();
    restored->deserialize(saved, context);
    EXPECT_EQ(restored->state(), WorkerInfo::WS_IN_PROGRESS);
    world.player->setLevel(4);
    restored->activateDezoCountdown();
    world.tick();
    EXPECT_EQ(restored->state(), WorkerInfo::WS_COOLDOWN);
    EXPECT_NEAR(restored->countdown()->timeLeftInSeconds(), 6200, 1);
}

TEST(DezoInfo, staysAwayAsLongAsEverWhenTheGameWasClosedAtHisAward)
{
    SmallWorld world;
    world.player->setLevel(4);
    Ref<DezoInfo> dezo = world.player->dezoInfo();
    dezo->setState(WorkerInfo::WS_IN_PROGRESS);
    dezo->countdown()->setCountdownInSeconds(100);
    const Ref<Hold> award = dezo->detain();
    world.pass(200);
    const Value saved = dezo->serialize();

    RestoreContext context;
    auto restored = make<DezoInfo>();
    restored->deserialize(saved, context);
    restored->activateDezoCountdown();
    EXPECT_EQ(restored->state(), WorkerInfo::WS_COOLDOWN);
    EXPECT_NEAR(restored->countdown()->timeLeftInSeconds(), 7200, 1);
}
