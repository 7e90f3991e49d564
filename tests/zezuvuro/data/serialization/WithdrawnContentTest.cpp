#include "tests/support/workerJobs.h"
#include "zezuvuro/core/save/SavedParts.h"
#include "zezuvuro/core/social/Trade.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/isometric/ObstacleTileInfo.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/serialization/worker/DezoInfo.h"

using namespace zezuvuro;

namespace {

// What a player has may name things that were withdrawn since they were here last. It must not block anything else.

struct WithdrawnContent : testing::Test {
    WithdrawnContent() { world.restart(); } // Adds what every farm has.

    /// Saves, names another item in place of each mint and flour in the record, and loads that.
    void withdrawGoods(std::string_view part)
    {
        Value record = world.player->serialize();
        SavedParts::save(record);
        std::string text = toJson(record[part]);
        for (const std::string_view item : {"\"mint\"", "\"flour\""})
            for (std::size_t at = text.find(item); at != text.npos; at = text.find(item, at))
                text.replace(at, item.size(), "\"withdrawn\"");
        record.set(part, parseJson(text));
        SavedParts::end();
        world.load(record);
        SavedParts::restore(record);
        world.player->activateBusStopWorkerCountdown();
        world.player->dezoInfo()->activateDezoCountdown();
        world.player->renewLostSlackerQuests();
    }
    std::string wantedBy(std::string_view jobKey) const
    {
        const Ref<QuestInfo> job = jobs->getActiveJobChain(jobKey);
        return job ? job->currentStepInfo()->completeConditions().at(0)->actionText() : "";
    }

    SmallWorld world;
    const Ref<JobChainManager> jobs = allowWorkerJobs(world);
};

} // namespace

TEST_F(WithdrawnContent, whoeverAskedForItThinksOfSomethingElse)
{
    world.player->setLevel(world.player->dezoInfo()->unlockLevel());
    world.player->setBusStopWorker(WorkerData::getWorkerById("1"));
    const Ref<WorkerInfo> dreamer = world.player->addWorkerInfoByKey("3");
    const std::string dreamersJob = dreamer->slackerQuestKey();
    dreamer->setAsSlacker();
    dreamer->slackerTime()->fastForward();
    world.player->dezoInfo()->startNewDezoTasks();
    world.tick();
    const std::string keys[] = {"1", dreamersJob, std::string(WorkerData::dezoId)};
    for (const std::string& key : keys)
        ASSERT_EQ(wantedBy(key), "mint") << key;

    withdrawGoods("jobChainInfo");
    for (const std::string& key : keys)
        EXPECT_EQ(wantedBy(key), "mint") << key;
    EXPECT_NEAR(world.player->busStopWorkerCountdown()->timeLeftInSeconds(), 1800, 1) << "The visitor stays as long.";
}

TEST_F(WithdrawnContent, aVisitorWhoWasWithdrawnMakesRoomForTheNext)
{
    world.player->setRandomBusStopWorker();
    Value record = world.player->serialize();
    record["workers"][0].set("dataId", "withdrawn");
    world.load(record);
    world.tick();
    EXPECT_EQ(world.player->busStopWorkerState(), WorkerInfo::WS_IN_PROGRESS);
}

TEST_F(WithdrawnContent, aBuildingMakesSomethingElse)
{
    world.player->addBudToStash("mint", 3);
    world.player->getContraption("mill")->upgrade();
    world.player->getContraption("mill")->startProduction(SlotId{0});
    withdrawGoods("contraptions");
    world.pass(120);
    world.player->getContraption("mill")->collect();
    EXPECT_EQ(world.player->getNumOfStashItem("flour"), 2) << "drawn anew from the recipe";

    world.player->addBudToStash("mint", 3);
    world.player->getContraption("mill")->startProduction(SlotId{0});
    world.define(R"({"Upgrade": {"mill1": {"type": "mill", "level": 1, "typeData": {"runTime": 120, "xp": 4,
        "inputs": [{"id": "mint", "quantity": 3}], "output": {"id": "withdrawn", "quantity": 2}}}}})");
    Value record = world.player->serialize();
    const Value slot = record["contraptions"]["mill"][0]["productSlots"][1];
    slot["output"].set("id", "withdrawn");
    slot["inputs"].push(Value::record({{"id", "wood"}, {"type", ""}, {"quantity", 2}}));
    world.load(record);
    EXPECT_TRUE(world.player->getContraption("mill")->isIdle());
    EXPECT_EQ(world.player->getNumOfStashItem("mint"), 3) << "All that was put in comes back.";
    EXPECT_EQ(world.player->getNumOfStorageItem("wood"), 2);
    EXPECT_FALSE(world.player->getContraption("mill")->canMakeProduct(SlotId{0}));
}

TEST_F(WithdrawnContent, whatWasPaidForALevelComesBackOnce)
{
    const double coins = world.player->coins();
    world.player->upgradeInfo()->upgrade(
        *findDefinition<UpgradeData>("stash2"), make<UpgradeBuildingIdentifier>("stash")); // For 100 coins and 2 wood.
    Value record = world.player->serialize();
    record["upgradeInfo"]["currentUpgrade"].set("subType", "withdrawn");
    for (int start = 0; start < 2; ++start) { // The first one ends before the farm is there.
        world.load(record);
        record = world.player->serialize();
    }
    for (int times = 0; times < 2; ++times)
        world.player->upgradeInfo()->activateCountdown();
    EXPECT_EQ(world.player->coins(), coins + 100);
    EXPECT_EQ(world.player->getNumOfStorageItem("wood"), 2);
}

TEST_F(WithdrawnContent, whatWaitsToBeTakenBecomesSomethingElse)
{
    const auto obstacle = [&] {
        Ref<ObstacleTileInfo> found;
        for (const Ref<IsometricTileInfo>& tile : world.player->homeIsometricGridInfo()->tileList())
            found = found ? found : as<ObstacleTileInfo>(tile);
        return found;
    };
    obstacle()->generateReward(*findDefinition<ObstacleData>("bush"));
    world.player->resetDailyRewards();
    Value record = world.player->serialize();
    std::string text = toJson(record["plotList"]);
    text.replace(text.find("\"wood\""), 6, "\"withdrawn\"");
    record.set("plotList", parseJson(text));
    record["dailyRewardChain"][6] = Value::record({{"type", "storage"}, {"item", "withdrawn"}, {"quantity", 3}});
    world.load(record);
    EXPECT_EQ(obstacle()->rewardItem(), "wood");
    EXPECT_EQ(world.player->dailyRewardChain().at(6)->item, "zizazuvi");
}

TEST_F(WithdrawnContent, anObstacleThatNobodyCanClearLeavesItsPlace)
{
    world.define(R"({"MapItem": {"crater": {"type": "obstacle"}}})");
    const auto tiles = [&] { return world.player->homeIsometricGridInfo()->tileList().size(); };
    const std::size_t before = tiles();
    Value record = world.player->serialize();
    std::string text = toJson(record["plotList"]);
    text.replace(text.find("\"bush\""), 6, "\"crater\"");
    record.set("plotList", parseJson(text));
    world.load(record);
    EXPECT_EQ(tiles(), before - 1);
    EXPECT_NE(toJson(world.player->serialize()["plotList"]).find("crater"), text.npos) << "It may come back.";
}

TEST_F(WithdrawnContent, whatHasALevelThatWasWithdrawnWorksLikeTheOneBelow)
{
    const Ref<GizmoInfo> sprinkler = world.player->addGizmoInfoByKey("sprinkler");
    sprinkler->setGizmoLevel(9);
    EXPECT_EQ(sprinkler->currentLevelData(), sprinkler->data()->getLevelData(2));
    EXPECT_EQ(JobList::jobSlotsAt(9), 4);

    Value record = world.player->serialize();
    record["dispensary"].set("upgradeLevel", 9);
    world.load(record);
    EXPECT_EQ(Trade::maxPrice(*ItemData::getItemData("mint"), 10), 33);
    EXPECT_EQ(world.player->gizmos()->getByDataId("sprinkler")->gizmoLevel(), 9) << "It may come back.";
}

TEST_F(WithdrawnContent, aWorkerWhoWaitedForALevelIsFoundInStorage)
{
    world.player->getContraption("mill")->upgrade();
    const Ref<WorkerInfo> worker = world.player->addWorkerInfoByKey("1");
    worker->setState(WorkerInfo::WS_PENDING_UPGRADE);
    world.player->upgradeInfo()->upgrade(
        *findDefinition<UpgradeData>("mill2"), make<UpgradeBuildingIdentifier>("mill"));
    world.restart();
    EXPECT_EQ(world.player->getWorkerInfo(worker->id())->state(), WorkerInfo::WS_PENDING_UPGRADE);

    Value record = world.player->serialize();
    record["upgradeInfo"]["currentUpgrade"].set("subType", "withdrawn");
    world.load(record);
    EXPECT_EQ(world.player->getWorkerInfo(worker->id())->state(), WorkerInfo::WS_IN_STORAGE);
    EXPECT_EQ(world.player->getNumWorkersInStorage(), 1);
}
