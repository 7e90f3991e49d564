#include "zezuvuro/data/serialization/growOp/SpiderMiteInfo.h"
#include "base/Json.h"
#include "tests/support/LogRecorder.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/data/serialization/growOp/PendingSpiderMiteRewardData.h"
#include "zezuvuro/data/static/SpiderMiteData.h"

#include <algorithm>

using namespace zezuvuro;

namespace {

struct SpiderMiteInfoTest : testing::Test {
    SpiderMiteInfoTest()
    {
        world.define(R"({"SpiderMiteRewardPool": {"home": {"entries": [{"id": "wood"}]},
            "visitor": {"entries": [{"id": "coins"}]}}})");
        player.addGrowOpFloor();
        upstairs = player.getGrowOpFloor(FloorNumber(2))->appendPlot();
    }

    SmallWorld world;
    PlayerInfo& player = *world.player;
    Ref<SpiderMiteInfo> mites = player.homeSpiderMites();
    Ref<PlotInfo> upstairs;
};

} // namespace

TEST_F(SpiderMiteInfoTest, oneSitsDownOnAGrowingPlantAndLeavesAReward)
{
    player.getPlotInfo(FloorIndex(0), 0)->setPlant("mystery_seed"); // They do not like these.
    mites->checkForSpiderMites();
    EXPECT_FALSE(mites->hasSpawnedSpiderMite());
    EXPECT_EQ(mites->nextIntervalTime->timeLeftInSeconds(), 60);

    upstairs->setPlant("mint");
    world.pass(60);
    EXPECT_EQ(mites->growOpFloor, FloorIndex(1));
    EXPECT_EQ(mites->plotInfoIndex, 0);
    EXPECT_TRUE(upstairs->spiderMiteSpawned);
    EXPECT_TRUE(world.updates.back()->spiderMiteSpawned);

    Ref<PendingSpiderMiteRewardData> reward = mites->collect();
    EXPECT_TRUE(reward->isAwardable);
    mites->removeSpiderMite();
    mites->claimSpiderMiteReward(reward);
    EXPECT_EQ(player.getNumOfStorageItem("wood"), reward->awardData->quantity());
    EXPECT_EQ(mites->rewards.find("wood")->count, 1);
    EXPECT_FALSE(mites->hasSpawnedSpiderMite());
    EXPECT_EQ(mites->intervalCount, 1);
}

TEST_F(SpiderMiteInfoTest, aRewardWithoutRoomWaitsAndKeepsOthersAway)
{
    upstairs->setPlant("mint");
    player.addItemToStorage("nail", player.getStorageCapacity(), {});
    Ref<PendingSpiderMiteRewardData> reward = mites->collect();
    EXPECT_FALSE(reward->isAwardable);
    upstairs->setPotentialSpiderMiteReward(reward);
    player.getPlotInfo(FloorIndex(0), 0)->setPlant("mint");
    EXPECT_FALSE(mites->canSpawnSpiderMite());
    upstairs->setPotentialSpiderMiteReward(nullptr);
    mites->nextIntervalTime->stop();
    EXPECT_TRUE(mites->canSpawnSpiderMite());
}

TEST_F(SpiderMiteInfoTest, countsOfRareRewardsStartAnewAfterTheirTime)
{
    world.define(R"({"SpiderMiteReward": {"gem": {"type": "currency", "item": "zizazuvi", "minQuantity": 1,
        "maxQuantity": 1, "intervalMax": 2, "intervalSeconds": 3600}}})");
    for (int i = 0; i < 2; ++i)
        mites->claimSpiderMiteReward(make<PendingSpiderMiteRewardData>("gem", make<AwardData>("zizazuvi", 1), true));
    world.pass(3600);
    mites->removeSpiderMite();
    EXPECT_EQ(mites->rewards.find("gem")->count, 2);
    world.pass(1);
    mites->removeSpiderMite();
    EXPECT_EQ(mites->rewards.find("gem")->count, 0);
}

TEST_F(SpiderMiteInfoTest, anEmptyPoolIsAskedAgainLater)
{
    world.define(R"({"SpiderMiteRewardPool": {"home": {"entries": [{"id": "wood", "weight": 0}]}}})");
    upstairs->setPlant("mint");
    LogRecorder log;
    mites->checkForSpiderMites();
    EXPECT_FALSE(mites->hasSpawnedSpiderMite());
    EXPECT_FALSE(mites->nextIntervalTime->finished());
    EXPECT_FALSE(mites->collect());
}

TEST_F(SpiderMiteInfoTest, aSavedMiteReturnsToItsPlantOrGoesWithIt)
{
    upstairs->setPlant("mint");
    mites->checkForSpiderMites();
    mites->intervalCount = 4;
    const Value saved = mites->serialize();
    auto loaded = make<SpiderMiteInfo>(player, SpiderMiteInfo::Place::home);
    loaded->deserialize(saved);
    EXPECT_EQ(toJson(loaded->serialize()), toJson(saved));
    loaded->dispose();

    upstairs->spiderMiteSpawned = false;
    mites->init();
    EXPECT_TRUE(upstairs->spiderMiteSpawned);

    upstairs->removePlant();
    globalEvents()->dispatch(Events::CURRENT_FARM_CHANGED);
    EXPECT_FALSE(mites->hasSpawnedSpiderMite());
}

TEST_F(SpiderMiteInfoTest, aWalkOnAnotherFarmBringsNoSecondMite)
{
    const auto arriveAt = [](const char* owner) {
        const auto farm = make<PlayerInfo>(); // A newer record of the same farm has no mark of the mite.
        farm->loadIdentityInfo(Value::record({{"platformId", owner}}));
        farm->addGrowOpFloor();
        farm->getGrowOpFloor(FloorNumber(1))->appendPlot();
        for (const Ref<PlotInfo>& plot : farm->getGrowOpFloor(FloorNumber(1))->plotList())
            plot->setPlant("mint");
        CoreEngine::beginVisit(farm);
        globalEvents()->dispatch(Events::CURRENT_FARM_CHANGED);
        return farm;
    };
    const auto mitesOn = [](const Ref<PlayerInfo>& farm) {
        return std::ranges::count_if(farm->getGrowOpFloor(FloorNumber(1))->plotList(),
            [](const Ref<PlotInfo>& plot) { return plot->spiderMiteSpawned; });
    };
    const Ref<SpiderMiteInfo> visitorMites = player.visitorSpiderMites();
    for (const char* owner : {"olga", "finn"}) {
        for (int walk = 0; walk < 5; ++walk) {
            EXPECT_EQ(mitesOn(arriveAt(owner)), 1) << owner;
            globalEvents()->dispatch(Events::CURRENT_FARM_CHANGED);
            EXPECT_EQ(mitesOn(CoreEngine::visitingFriendInfo()), 1) << owner;
        }
    }
    EXPECT_EQ(player.currentFarmSpiderMites(), visitorMites);
    EXPECT_FALSE(mites->hasSpawnedSpiderMite());

    visitorMites->removeSpiderMite();
    EXPECT_EQ(mitesOn(arriveAt("olga")), 0) << "The next one comes after its wait.";
    CoreEngine::endVisit();
}
