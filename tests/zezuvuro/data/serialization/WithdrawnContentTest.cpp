#include "tests/support/workerJobs.h"
#include "zezuvuro/core/save/SavedParts.h"
#include "zezuvuro/core/social/Trade.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/isometric/ObstacleTileInfo.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeEquipmentIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/serialization/worker/DezoInfo.h"
#include "zezuvuro/data/static/GizmoData.h"
#include "zezuvuro/data/static/MapItemData.h"
#include "zezuvuro/data/static/MysterySeedData.h"
#include "zezuvuro/data/static/PotData.h"
#include "zezuvuro/data/static/QuestData.h"
#include "zezuvuro/data/static/SpiderMiteData.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/rules/GiftClaim.h"
#include "zezuvuro/rules/ProductCollection.h"
#include "zezuvuro/rules/tending.h"
#include "zezuvuro/rules/WorkerPlacement.h"

#include <gtest/gtest.h>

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
    /// A restart without this definition. The next one has it again.
    template <class T> void restartWithout(std::string_view key)
    {
        const Ref<T> definition = StaticDataManager::instance()->getStaticData<T>(key);
        StaticDataManager::instance()->removeStaticData(definition);
        world.restart();
        withdrawn.push_back([definition] { StaticDataManager::instance()->addParsedStaticData(definition); });
    }
    void restartWithAll()
    {
        for (const auto& bringBack : std::exchange(withdrawn, {}))
            bringBack();
        world.restart();
    }
    std::string wantedBy(std::string_view jobKey) const
    {
        const Ref<QuestInfo> job = jobs->getActiveJobChain(jobKey);
        return job ? job->currentStepInfo()->completeConditions().at(0)->actionText() : "";
    }

    SmallWorld world;
    const Ref<JobChainManager> jobs = allowWorkerJobs(world);
    std::vector<std::function<void()>> withdrawn;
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

TEST_F(WithdrawnContent, aVisitorWhoseJobIsDoneIsFoundInStorageWhenTheyAreBack)
{
    world.player->setBusStopWorker(WorkerData::getWorkerById("1"));
    const int id = world.player->busStopWorkerId();
    world.player->getWorkerInfo(id)->setState(WorkerInfo::WS_PENDING_ASSIGNMENT);
    restartWithout<WorkerData>("1");
    EXPECT_FALSE(world.player->getWorkerInfo(id));
    restartWithAll();
    ASSERT_TRUE(world.player->getWorkerInfo(id));
    EXPECT_EQ(world.player->getWorkerInfo(id)->state(), WorkerInfo::WS_IN_STORAGE);
    EXPECT_EQ(world.player->getNumWorkersInStorage(), 1);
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
    slot["inputs"].push(Value::record({{"id", "butter"}, {"type", ""}, {"quantity", 1}}));
    world.load(record);
    EXPECT_TRUE(world.player->getContraption("mill")->isIdle());
    EXPECT_EQ(world.player->getNumOfStashItem("mint"), 3) << "All that was put in comes back.";
    EXPECT_EQ(world.player->getNumOfStorageItem("wood"), 2);
    EXPECT_FALSE(world.player->getContraption("mill")->canMakeProduct(SlotId{0}));

    world.pass(60 * 86400);
    world.define(R"({"Item": {"butter": {"type": "stash"}}})");
    world.restart();
    world.player->removeExpiredGifts();
    ASSERT_EQ(world.player->giftItems().size(), 1u) << "What was withdrawn, too, waits for its definition.";
    GiftClaim(world.player->giftItems().front()).grant({});
    EXPECT_EQ(world.player->getNumOfStashItem("butter"), 1);
}

TEST_F(WithdrawnContent, whatWasPaidForALevelComesBackOnce)
{
    const double coins = world.player->coins();
    world.player->upgradeInfo()->upgrade(
        *findDefinition<UpgradeData>("stash2"), make<UpgradeBuildingIdentifier>("stash")); // For 100 coins and 2 wood.
    Value record = world.player->serialize();
    record["upgradeInfo"]["currentUpgrade"].set("subType", "withdrawn");
    record["upgradeInfo"]["price"].set("silk", 3);
    for (int start = 0; start < 2; ++start) { // The first one ends before the farm is there.
        world.load(record);
        record = world.player->serialize();
    }
    for (int times = 0; times < 2; ++times)
        world.player->upgradeInfo()->activateCountdown();
    EXPECT_EQ(world.player->coins(), coins + 100);
    EXPECT_EQ(world.player->getNumOfStorageItem("wood"), 2);
    ASSERT_EQ(world.player->giftItems().size(), 1u);
    EXPECT_EQ(world.player->giftItems().front()->item(), "silk") << "It waits there for its definition.";
}

TEST_F(WithdrawnContent, aDailyRewardBecomesSomethingElse)
{
    world.player->resetDailyRewards();
    Value record = world.player->serialize();
    record["dailyRewardChain"][6] = Value::record({{"type", "storage"}, {"item", "withdrawn"}, {"quantity", 3}});
    world.load(record);
    EXPECT_EQ(world.player->dailyRewardChain().at(6)->item, "zizazuvi");
}

TEST_F(WithdrawnContent, whatWasFoundOnClearedLandWaitsForItsDefinition)
{
    const auto find = [&]() -> std::string {
        for (const Ref<IsometricTileInfo>& tile : world.player->homeIsometricGridInfo()->tileList())
            if (const auto obstacle = as<ObstacleTileInfo>(tile))
                return concat({obstacle->rewardQuantity(), " ", obstacle->rewardItem()});
        return "";
    };
    world.define(R"({"Obstacle": {"bush": {"obstacleId": "bush", "reward": "surprise", "minRewardQuantity": 2,
        "maxRewardQuantity": 2}}})");
    const Ref<ObstacleTileInfo> bush =
        as<ObstacleTileInfo>(world.player->homeIsometricGridInfo()->getMapItem("bush", 8, 2));
    bush->generateReward(*findDefinition<ObstacleData>("bush"));
    world.restart();
    EXPECT_EQ(find(), "2 surprise");
    restartWithout<ItemData>("surprise");
    EXPECT_EQ(find(), "");
    restartWithAll();
    EXPECT_EQ(find(), "2 surprise");
}

TEST_F(WithdrawnContent, landIsNotForSaleWhileSomethingOnItIsMissing)
{
    world.define(R"({"LandSegment": {"1": {"name": "meadow", "unlockLandSegments": ["0"], "items": [
        {"staticDataKey": "bush", "row": 12, "column": 3}, {"staticDataKey": "1", "row": 14, "column": 3}]}},
        "Quest": {"1": {"type": "job", "character": "1", "steps": []}}})");
    const auto canBuy = [&] {
        return world.player->homeIsometricGridInfo()->canUnlockLand(*LandSegmentData::getLandSegment("1"), true);
    };
    EXPECT_TRUE(canBuy());
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"a tree's removal", [&] { restartWithout<ObstacleData>("bush"); }},
        {"a tree's place", [&] { restartWithout<MapItemData>("bush"); }},
        {"an inhabitant", [&] { restartWithout<WorkerData>("1"); }},
        {"their job", [&] { restartWithout<QuestData>("1"); }}};
    for (const auto& [missing, withdraw] : cases) {
        withdraw();
        EXPECT_FALSE(canBuy()) << missing;
        restartWithAll();
        EXPECT_TRUE(canBuy()) << missing;
    }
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

TEST_F(WithdrawnContent, whatIsBuiltWhileItsLevelIsMissingIsFinished)
{
    const Ref<PlayerInfo>& player = world.player;
    const auto building = [](std::string_view type) { return make<UpgradeBuildingIdentifier>(type); };
    const auto equipment = [](std::string_view type, int floor, int plot) {
        return make<UpgradeEquipmentIdentifier>(
            type, floor, plot, type == "plot" ? UpgradeData::getData("plot", 1) : nullptr);
    };
    struct Case {
        const char* level;
        Ref<IUpgradeIdentifier> upgrade;
        std::function<int()> now;
    };
    for (const auto& [level, upgrade, now] : {
             Case{"stash2", building("stash"), [&] { return player->stashLevel(); }},
             Case{"mill1", building("mill"), [&] { return player->getContraption("mill")->level(); }},
             Case{"generator2", equipment("generator", 1, -1),
                 [&] { return player->growOpFloors().front()->generatorLevel(); }},
             Case{"growLight2", equipment("growLight", 0, 0),
                 [&] { return player->getPlotInfo(FloorIndex(0), 0)->growLightLevel(); }},
             Case{"plot1", equipment("plot", 1, 1),
                 [&] { return static_cast<int>(player->growOpFloors().front()->plotList().size()); }},
         }) {
        const int before = now();
        player->upgradeInfo()->upgrade(*upgrade->nextLevelData(), upgrade);
        restartWithout<UpgradeData>(level);
        EXPECT_TRUE(player->upgradeInfo()->hasCurrentUpgrade() || now() == before + 1) << level;
        world.pass(3600);
        EXPECT_EQ(now(), before + 1) << level;
        EXPECT_FALSE(player->upgradeInfo()->hasCurrentUpgrade()) << level;
        restartWithAll();
        EXPECT_EQ(now(), before + 1) << level;
    }
    EXPECT_EQ(player->coins(), 0) << "The prices were spent.";
}

TEST_F(WithdrawnContent, aBuildingWithoutItsOnlyLevelWorksLikeTheNextOne)
{
    const auto mill = [&] { return world.player->getContraption("mill"); };
    world.player->addBudToStash("mint", 3);
    mill()->upgrade();
    mill()->startProduction(SlotId{0});
    restartWithout<UpgradeData>("mill1");
    EXPECT_EQ(UpgradeBuildingIdentifier("mill").currentLevelData()->key(), "mill2");
    EXPECT_EQ(mill()->getTotalTimeInSeconds(), 240);
    world.pass(120);
    const auto collection = make<ProductCollection>(mill());
    collection->collect(IProductRewardCollector::everything);
    EXPECT_EQ(collection->experience(), 8);
    EXPECT_EQ(world.player->getNumOfStashItem("flour"), 2) << "What was begun is finished.";
}

TEST_F(WithdrawnContent, aFounderComesWithTheirDefinition)
{
    const auto founder = [&] { return world.player->getContraption("mill")->getWorkerInProductSlot(SlotId{0}); };
    restartWithout<WorkerData>("1");
    world.player->getContraption("mill")->upgrade();
    world.restart();
    EXPECT_FALSE(founder());
    restartWithAll();
    ASSERT_TRUE(founder());
    EXPECT_EQ(founder()->data()->key(), "1");
    const int id = founder()->id();
    world.restart();
    EXPECT_EQ(founder()->id(), id) << "They are signed like everybody else.";
}

TEST_F(WithdrawnContent, theRaccoonWaitsForWhatToDo)
{
    const auto canWork = [&] { return world.player->getContraption("raccoon")->canMakeProduct(SlotId{0}); };
    const Value newPlayer = world.player->serialize();
    newPlayer["contraptions"].remove("raccoon");
    const Ref<UpgradeData> onlyLevel = UpgradeData::getData("raccoon", 1);
    StaticDataManager::instance()->removeStaticData(onlyLevel);
    world.load(newPlayer);
    EXPECT_EQ(world.player->getContraption("raccoon")->level(), 1);
    EXPECT_FALSE(canWork());
    StaticDataManager::instance()->addParsedStaticData(onlyLevel);
    world.restart();
    EXPECT_TRUE(canWork());
}

TEST_F(WithdrawnContent, noMitesComeWithoutTheirSettings)
{
    world.define(R"({"SpiderMiteRewardPool": {"home": {"entries": [{"id": "wood"}]}}})");
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"the switch", [&] { restartWithout<TweakableData>("spidermitesActive"); }},
        {"their prizes", [&] { restartWithout<SpiderMiteRewardPoolData>("home"); }},
        {"the only prize", [&] { restartWithout<SpiderMiteRewardData>("wood"); }}};
    for (const auto& [missing, withdraw] : cases) {
        world.player->getPlotInfo(FloorIndex(0), 0)->setPlant("mint");
        withdraw();
        world.pass(300);
        EXPECT_FALSE(world.player->homeSpiderMites()->hasSpawnedSpiderMite()) << missing;
        restartWithAll();
    }
}

TEST_F(WithdrawnContent, mysterySeedsAreNotOfferedWithoutAPrice)
{
    world.define(R"({"MysterySeedSettings": {"settings": {"costs": [1]}}})");
    const auto tool = [&] { return chooseTool(*world.player->getPlotInfo(FloorIndex(0), 0), false); };
    EXPECT_EQ(tool(), TOOL_MYSTERY_SEED);
    restartWithout<MysterySeedSettingsData>("settings");
    EXPECT_EQ(tool(), TOOL_NONE);
}

TEST_F(WithdrawnContent, aMysterySeedThatHasGrownBecomesAPlantThatExists)
{
    const auto plot = [&] { return world.player->getPlotInfo(FloorIndex(0), 0); };
    for (const char* outcome : {"lotus", "coinflower"}) {
        plot()->setPlant("mystery_seed");
        restartWithout<PlantData>(outcome);
        world.pass(3600);
        EXPECT_TRUE(plot()->canHarvestPlant());
        EXPECT_NE(plot()->plantId(), outcome);
        EXPECT_NE(plot()->plantId(), "mystery_seed");
        plot()->removePlant();
    }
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

TEST_F(WithdrawnContent, aWorkerWhosePlaceIsTakenMeanwhileIsFoundInStorage)
{
    const auto mill = [&] { return world.player->getContraption("mill"); };
    const auto hireSomebodyElse = [&] {
        const Ref<WorkerInfo> newcomer = world.player->addWorkerInfoByKey("2");
        newcomer->setState(WorkerInfo::WS_PENDING_ASSIGNMENT);
        assignToContraption(newcomer);
    };
    const std::pair<const char*, std::function<void()>> cases[] = {{"one who worked there",
                                                                       [&] {
                                                                           mill()->upgrade();
                                                                           restartWithout<WorkerData>("1");
                                                                       }},
        {"the founder, who was still to come", [&] {
             restartWithout<WorkerData>("1");
             mill()->upgrade();
         }}};
    const Value newFarm = world.player->serialize();
    for (const auto& [name, withdraw] : cases) {
        world.load(newFarm.copy());
        withdraw();
        hireSomebodyElse();
        ASSERT_EQ(mill()->getWorkerInProductSlot(SlotId{0})->data()->key(), "2") << name;
        restartWithAll();
        ASSERT_EQ(world.player->getNumWorkersInStorage(), 1) << name;
        EXPECT_EQ(world.player->getNumWorkersByKey("1"), 1) << name;
    }
}

TEST_F(WithdrawnContent, aPlantOverWhichSomethingElseWasSownIsHarvestedWhenItIsBack)
{
    const auto plot = [&] { return world.player->getPlotInfo(FloorIndex(0), 0); };
    const Value newFarm = world.player->serialize();
    for (const int growSeconds : {3600, 60}) { // It is ripe, or would be by now.
        world.load(newFarm.copy());
        plot()->upgradeWaterPump();
        plot()->setPlant("lotus");
        world.pass(growSeconds);
        const Value withLotus = world.player->serialize();
        world.pass(3600);
        const int buds = plot()->finalYield();
        ASSERT_GT(buds, 3);
        world.load(withLotus);

        restartWithout<PlantData>("lotus");
        world.player->plant(*PlantData::getPlantDataById("mint"), plot());
        world.restart();
        restartWithAll();
        EXPECT_EQ(plot()->plantId(), "mint");
        EXPECT_EQ(world.player->getNumOfStashItem("lotus"), buds) << growSeconds;
        world.restart();
        EXPECT_EQ(world.player->getNumOfStashItem("lotus"), buds) << "Once.";
    }

    world.load(newFarm.copy());
    world.player->plantMysterySeed(plot(), PlayerInfo::Seed::bought);
    restartWithout<PlantData>("mystery_seed");
    world.player->plant(*PlantData::getPlantDataById("mint"), plot());
    restartWithAll();
    EXPECT_EQ(world.player->mysterySeedCount(), 1);
}

TEST_F(WithdrawnContent, anOrderOnTheRoadKeepsItsTerms)
{
    const auto price = [&](int coins) {
        world.define(concat(
            {R"({"Item": {"mint": {"type": "stash", "jobBoardWeight": 3, "sellPrice": )", coins, R"(, "xp": 1}}})"}));
    };
    const auto orders = [&] { return world.player->jobList(); };
    world.define(R"({"JobItemSettings": {"mint": {"0": {"min": 2, "max": 4}}}, "Character": {"olga": {}},
        "Job": {"early": {"minLevel": 1, "maxLevel": 9, "minJobItems": 1, "maxJobItems": 2, "singleItemModifier": 1,
            "minXPReward": 1, "maxXPReward": 2, "minGoldReward": 4, "maxGoldReward": 5}}})");
    price(30);
    Value record = world.player->serialize();
    record.set("jobList", parseJson(R"({"list": [{"character": "olga", "expReward": 2, "coinsReward": 600,
        "jobStatus": 0, "requirements": [{"item": "mint", "quantity": 4}]}]})"));
    world.load(record);
    world.player->addBudToStash("mint", 4);
    orders()->deliver(orders()->list().front(), {});
    price(3);
    world.restart();
    EXPECT_EQ(orders()->currentlyDoingJob()->coinsReward(), 600);
    record = world.player->serialize();
    record["jobList"]["currentlyDoingJob"].set("coinsReward", 700);
    world.load(record);
    EXPECT_LT(orders()->currentlyDoingJob()->coinsReward(), 600) << "These terms are forged.";
}

TEST_F(WithdrawnContent, aRewardThatIsMissingWaitsInTheGiftBox)
{
    struct Case {
        const char* award;
        std::function<void()> withdraw;
    };
    for (const auto& [award, withdraw] : {
             Case{R"({"type": "potUpgrade", "item": "plantpot.gold", "quantity": 1})",
                 [&] { restartWithout<PotData>("gold"); }},
             Case{R"({"type": "currency", "item": "ofNewerGames", "quantity": 5})", [] {}},
         }) {
        withdraw();
        const std::size_t gifts = world.player->giftItems().size();
        world.player->award(make<AwardData>(parseJson(award)), {.source = "purchase"});
        EXPECT_EQ(world.player->giftItems().size(), gifts + 1) << award;
        restartWithAll();
    }
}

TEST_F(WithdrawnContent, aNewCardIsNewAgainWhenItsGizmoIsBack)
{
    const auto newCards = [&] { return world.player->cardCollection()->getNewAvailableCards(); };
    world.player->addCards("press", 1);
    EXPECT_EQ(newCards(), std::vector<std::string>{"press"});
    restartWithout<GizmoData>("press");
    EXPECT_EQ(newCards(), std::vector<std::string>());
    restartWithAll();
    EXPECT_EQ(newCards(), std::vector<std::string>{"press"});
}

TEST_F(WithdrawnContent, aChestsPrizeWithoutACategoryIsInTheGiftBox)
{
    world.player->setLevel(2);
    restartWithout<GizmoData>("sprinkler");
    world.player->gachaChest()->addPendingGachaChests("trunk", 1);
    const auto opening =
        std::ranges::find(world.backend->requests, "service/openGachaChest", &RecordedBackend::Call::service);
    ASSERT_NE(opening, world.backend->requests.end());
    const RecordedBackend::Call asked = *opening;
    asked.answer(parseJson(R"({"rewards": [{"type": "card", "item": "sprinkler", "quantity": 3}]})"));
    ASSERT_EQ(world.player->giftItems().size(), 1u);
    EXPECT_EQ(world.player->giftItems().front()->quantity(), 3);
    for (const RecordedPopups::Chest& chest : std::exchange(world.popups->chests, {}))
        chest.onReady(false);
}

TEST_F(WithdrawnContent, aRentedVehicleWaitsInTheStock)
{
    const auto vehicles = [&] { return world.player->vehicles(); };
    vehicles()->rentVehicle(2);
    world.pass(600);
    restartWithout<VehicleData>("2");
    vehicles()->activateCountdown();
    EXPECT_TRUE(vehicles()->isVanFree());
    world.pass(2 * 3600);
    restartWithAll();
    EXPECT_EQ(vehicles()->getStockCount(2), 1);
    vehicles()->rentVehicle(2);
    world.pass(3601);
    world.restart();
    EXPECT_EQ(vehicles()->getStockCount(2), 1) << "This time is over.";
}

TEST_F(WithdrawnContent, theRaccoonComesWithHisPlace)
{
    world.define(R"({"tweakables": {"questSystemEnabled": true, "maxActiveQuests": 2}, "Quest": {"31": {"type": "job",
        "character": "31", "playerLevel": 1, "steps": [{"completeConditions": [{"classType":
        "com.zezuzudedodoruvazu.zezuvuro.data.condition.quest.HasItemCondition",
        "args": [{"itemIds": ["mint"], "count": 1}]}],
        "awards": [{"type": "raccoonContraption", "item": "31", "quantity": 1}]}]}}})");
    restartWithout<ContraptionData>("raccoon");
    SavedParts::restore(Value::record());
    world.player->addBudToStash("mint", 1);
    ASSERT_TRUE(jobs->getActiveJobChain("31")->finishCurrentStep());
    for (int start = 0; start < 2; ++start) {
        Value record = Value::record();
        SavedParts::save(record);
        SavedParts::end();
        restartWithAll();
        SavedParts::restore(record);
        EXPECT_EQ(world.player->getContraption("raccoon")->numWorkers(), 1);
    }
}
