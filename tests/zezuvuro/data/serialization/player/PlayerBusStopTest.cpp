#include "corvex/utils/Rndm.h"
#include "tests/support/FarmScript.h"
#include "tests/support/GameContent.h"
#include "tests/support/workerJobs.h"
#include "zezuvuro/data/static/WorkerTaskData.h"
#include "zezuvuro/rules/WorkerPlacement.h"

#include <gmock/gmock.h>

using namespace zezuvuro;

namespace {

struct PlayerBusStopTest : testing::Test {
    SmallWorld world;
    PlayerInfo& player = *world.player;

    int secondsLeft() const { return toInt32(std::round(player.busStopWorkerCountdown()->timeLeftInSeconds())); }
};

struct SavedBusStop : PlayerBusStop {
    explicit SavedBusStop(PlayerInfo& player) : PlayerBusStop(player) { setUp(); }
    ~SavedBusStop() { release(); }
    using PlayerBusStop::restore;
    using PlayerBusStop::save;
};

} // namespace

TEST_F(PlayerBusStopTest, whoComesIsOfTheRarityOrTheNearestBelow)
{
    std::map<std::string, int> visitors;
    for (int i = 0; i < 100; ++i)
        ++visitors[player.getRandomWorker()->key()];
    EXPECT_THAT(visitors, testing::ElementsAre(testing::Pair("1", 100))) << "the other is still locked";

    player.setLevel(2);
    visitors.clear();
    for (int i = 0; i < 200; ++i)
        ++visitors[player.getRandomWorker()->key()];
    EXPECT_THAT(
        visitors, testing::ElementsAre(testing::Pair("1", testing::Gt(80)), testing::Pair("2", testing::Gt(40))));
    EXPECT_TRUE(world.sent("error").empty());
}

TEST(BusStopOfANewFarm, firstBringsWhoIsOfUseAndNobodyTwiceWhoIsNot)
{
    SmallWorld world(GameContent::read().settings);
    world.load(GameContent::read().newPlayer.copy());
    FarmScript::run(world, "level 5\nbuild mill\nbuild busStop");
    const auto visitor = [&] {
        world.player->clearCurrentBusStopWorker();
        world.player->setRandomBusStopWorker();
        return world.player->getWorkerInfo(world.player->busStopWorkerId());
    };
    const auto keysOfMany = [&] {
        std::set<std::string> keys;
        for (int i = 0; i < 30; ++i)
            keys.insert(visitor()->data()->key());
        return keys;
    };
    EXPECT_THAT(keysOfMany(), testing::ElementsAre("5")) << "The mill has no place for a second miller.";

    while (!world.player->slackerCapacityReached())
        becomeSlacker(visitor());
    EXPECT_THAT(keysOfMany(), testing::ElementsAre("1", "2"))
        << "Norbert is there already, and would have to go to bed.";

    FarmScript::run(world, "level 8\ngive currency coins 1000\nbuild mill");
    EXPECT_THAT(keysOfMany(), testing::IsSubsetOf({"1", "9"})) << "Now there is work.";
}

TEST(BusStopOfANewFarm, bringsEverybodySomeDay)
{
    SmallWorld world(GameContent::read().settings);
    world.load(GameContent::read().newPlayer.copy());
    FarmScript::run(world, "level 20");
    Rndm::instance()->setSeed(1);
    std::set<std::string> visitors;
    for (int i = 0; i < 2000; ++i)
        visitors.insert(world.player->getRandomWorker()->key());
    for (const Ref<WorkerData>& worker : allDefinitions<WorkerData>())
        EXPECT_TRUE(!worker->busStopOnly() || visitors.contains(worker->key())) << worker->key();
}

TEST(BusStopOfANewFarm, bringsAReplacementToABuildingInWhichNobodyIsLeft)
{
    const struct {
        int level;
        const char* building;
        std::vector<std::string> missing;
    } cases[] = {{5, "bakery", {"bread"}}, {6, "pasture", {"milk", "butter"}}, {7, "dairy", {"butter"}}};
    for (const auto& [level, building, missing] : cases) {
        SmallWorld world(GameContent::read().settings);
        world.load(GameContent::read().newPlayer.copy());
        FarmScript::run(world, concat({"level ", level, "\nbuild mill\nbuild ", building, "\nbuild busStop"}));
        const Ref<ContraptionInfo> place = world.player->contraptions().find(building)->front();
        for (int slot = 0; slot < place->slotCount(); ++slot)
            if (place->getWorkerInProductSlot(SlotId{slot}))
                place->removeWorkerFromProductSlot(SlotId{slot});
        for (int i = 0; i < 20; ++i) {
            world.player->clearCurrentBusStopWorker();
            world.player->setRandomBusStopWorker();
            const Ref<WorkerData> visitor = world.player->getWorkerInfo(world.player->busStopWorkerId())->data();
            EXPECT_EQ(visitor->contraption, building);
            EXPECT_LE(visitor->unlockLevel, level) << "A tap would only name that level.";
            const Ref<QuestInfo> job = JobChainManager::instance()->getActiveJobChain(visitor->key());
            for (const std::string& item : missing)
                EXPECT_EQ(toJson(job->questData()->getStep(0)).find(item), std::string::npos)
                    << "Nobody makes " << item;
        }
    }
}

TEST_F(PlayerBusStopTest, aWorkerWaitsWithAJobAndLeavesUnlessTakenOn)
{
    const Ref<JobChainManager> jobs = allowWorkerJobs(world);
    player.updateBusStopWorkerStatus();
    const int firstId = player.busStopWorkerId();
    EXPECT_EQ(player.busStopWorkerState(), WorkerInfo::WS_IN_PROGRESS);
    EXPECT_TRUE(jobs->hasActiveQuests("1"));
    EXPECT_EQ(secondsLeft(), 1800);

    world.pass(1800);
    EXPECT_EQ(player.busStopWorkerState(), WorkerInfo::WS_COOLDOWN);
    EXPECT_FALSE(player.getWorkerInfo(firstId));
    EXPECT_FALSE(jobs->hasActiveQuests());
    EXPECT_EQ(secondsLeft(), 3600);

    world.pass(3600);
    Ref<WorkerInfo> second = player.getWorkerInfo(player.busStopWorkerId());
    second->setState(WorkerInfo::WS_PENDING_ASSIGNMENT);
    world.pass(1800);
    EXPECT_EQ(player.busStopWorkerId(), second->id());
    EXPECT_FALSE(player.getLimboWorker());

    player.clearCurrentBusStopWorker(PlayerInfo::Visitor::staysOnFarm);
    EXPECT_EQ(player.getLimboWorker(), second);
}

TEST_F(PlayerBusStopTest, analyticsTellWhoCameByBusAlsoAfterARestart)
{
    allowWorkerJobs(world);
    for (const bool isRestarted : {false, true}) {
        player.setRandomBusStopWorker();
        const Ref<WorkerInfo> visitor = player.getWorkerInfo(player.busStopWorkerId());
        SavedBusStop loaded(player);
        if (isRestarted) {
            visitor->setSource(WorkerInfo::SUBSOURCE_SLACKER); // As every worker's is after a load.
            loaded.restore(player.serialize(), {});
        }
        visitor->setAsSlacker();
        EXPECT_EQ(world.sent("worker").back()["source"], Value("busStop"));
    }
    EXPECT_EQ(world.sent("worker").size(), 2U);
}

TEST_F(PlayerBusStopTest, withoutAJobTheNextWorkerComesLater)
{
    player.updateBusStopWorkerStatus();
    EXPECT_EQ(player.busStopWorkerId(), PlayerInfo::nobody);
    EXPECT_EQ(player.busStopWorkerState(), "WS_COOLDOWN");
    EXPECT_TRUE(player.busStopAvailableForUser());
    EXPECT_EQ(secondsLeft(), 3600);
    EXPECT_FALSE(player.getWorkerInfo(0));
}

TEST_F(PlayerBusStopTest, aWaitCanBeShortened)
{
    player.busStopWorkerCountdown()->setCountdownInSeconds(1000);
    player.reduceBusStopCooldownTime(0.25, 60);
    EXPECT_EQ(secondsLeft(), 100);
    player.reduceBusStopCooldownTime(0.25, 60, 30);
    EXPECT_EQ(secondsLeft(), 70);
    player.reduceBusStopCooldownTime(0.25, 60);
    EXPECT_EQ(secondsLeft(), 0);
}

TEST_F(PlayerBusStopTest, nobodyIsFoundWhenAllAreWithdrawn)
{
    world.define(R"({"Worker": {"1": {"active": false}, "2": {"active": false}, "3": {"active": false},
        "22": {"active": false}, "30": {"active": false}}})");
    const int changes = world.count("WORKER_STATUS_UPDATED");
    player.setRandomBusStopWorker();
    EXPECT_FALSE(player.busStopAvailableForUser());
    EXPECT_EQ(world.sent("error").size(), 2U);
    EXPECT_EQ(world.count("WORKER_STATUS_UPDATED"), changes + 1);
}

TEST_F(PlayerBusStopTest, aVisitThatEndedWhileTheGameWasClosedShortensTheCooldown)
{
    Ref<WorkerInfo> worker = player.addWorkerInfoByKey("1");
    Value saved = Value::record({{"busStopLevel", 1}});
    const double end = CoreEngine::currentTime().millis / 1000 + 100;
    saved.set("busStop", Value::record({{"countdown", end}, {"workerId", worker->id()}}));
    world.pass(700);

    SavedBusStop busStop(player);
    busStop.restore(saved, {});
    EXPECT_EQ(busStop.busStopWorkerState(), "WS_IN_PROGRESS");
    EXPECT_TRUE(busStop.busStopWorkerCountdown()->finished()) << "waits for the game";
    busStop.activateBusStopWorkerCountdown();
    world.tick();
    EXPECT_EQ(busStop.busStopWorkerId(), PlayerInfo::nobody);
    EXPECT_NEAR(busStop.busStopWorkerCountdown()->timeLeftInSeconds(), 3000, 1);
    EXPECT_FALSE(player.getWorkerInfo(worker->id()));
}

TEST_F(PlayerBusStopTest, theCooldownGoesOnWhileAVisitorWaitsToBePlaced)
{
    allowWorkerJobs(world);
    world.restart(); // The first one prepares the record.
    for (const bool isRestarted : {false, true}) {
        world.player->setRandomBusStopWorker();
        world.player->getWorkerInfo(world.player->busStopWorkerId())->setState(WorkerInfo::WS_PENDING_ASSIGNMENT);
        world.pass(1800);
        world.pass(600);
        if (isRestarted)
            world.restart();
        world.tick();
        world.pass(400);
        world.player->clearCurrentBusStopWorker(PlayerInfo::Visitor::staysOnFarm);
        EXPECT_NEAR(world.player->busStopWorkerCountdown()->timeLeftInSeconds(), 2600, 2) << isRestarted;
    }
}

TEST_F(PlayerBusStopTest, aVisitedFarmHasItsLevelAndNoTimer)
{
    player.upgradeBusStop();
    auto visited = make<PlayerInfo>();
    visited->deserialize(player.serialize());
    EXPECT_EQ(visited->busStopLevel(), 2);
    EXPECT_TRUE(visited->busStopWorkerCountdown()->finished());
    visited->dispose();
}

TEST_F(PlayerBusStopTest, theBusComesAgainAfterAStartAtWhichNobodyCould)
{
    world.restart(); // The first one prepares the record.
    const Ref<JobChainManager> jobs = allowWorkerJobs(world);
    const Ref<WorkerTaskData> tasks = WorkerTaskData::getData();
    StaticDataManager::instance()->removeStaticData(tasks);
    world.pass(3600);
    EXPECT_FALSE(world.player->busStopAvailableForUser());
    StaticDataManager::instance()->addParsedStaticData(tasks);
    world.restart();
    EXPECT_EQ(world.player->busStopWorkerState(), WorkerInfo::WS_IN_PROGRESS);
}
