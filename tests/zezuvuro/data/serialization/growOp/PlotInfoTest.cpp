#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "base/Json.h"
#include "corvex/utils/Rndm.h"
#include "tests/support/LogRecorder.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/growOp/PendingSpiderMiteRewardData.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/rules/plots.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

struct PlotInfoTest : testing::Test {
    /// Times a countdown tells must be whole ones, so the clock starts at a full second.
    PlotInfoTest() { CoreEngine::setCurrentTime({1'800'000'000'000}); }

    /// A plot that was saved like this, on the own farm.
    Ref<PlotInfo> load(std::string_view saved, RestoreContext context = {})
    {
        auto loaded = make<PlotInfo>(player, FloorIndex(0), 0);
        loaded->deserialize(parseJson(saved), context);
        return loaded;
    }
    double now() const { return CoreEngine::currentTime().seconds(); }

    SmallWorld world;
    PlayerInfo& player = *world.player;
    Ref<PlotInfo> plot = player.getPlotInfo(FloorIndex(0), 0);
};

} // namespace

TEST_F(PlotInfoTest, aPlantGrowsByTimeOrByTending)
{
    plot->setPlant("mint");
    EXPECT_EQ(plot->getCurrentSeedlingState(), "Seed");
    EXPECT_FALSE(plot->canWaterPlant());
    world.count(Events::PLANT_READY_TO_WATER);
    world.pass(60);
    EXPECT_TRUE(plot->canWaterPlant());
    EXPECT_EQ(world.count(Events::PLANT_READY_TO_WATER), 1);

    world.pass(300);
    EXPECT_EQ(plot->getCurrentSeedlingState(), "Sprout");
    plot->setCurrentYield(5);
    EXPECT_EQ(plot->getCurrentSeedlingState(), "Sapling");
    EXPECT_FALSE(plot->canHarvestPlant());

    world.pass(540);
    EXPECT_TRUE(plot->canHarvestPlant());
    EXPECT_EQ(plot->equipmentBonus(), 2);
    EXPECT_GE(plot->yieldBonus(), 1);
    EXPECT_EQ(plot->finalYield(), 5 + 2 + plot->yieldBonus());
    EXPECT_EQ(plot->getCurrentSeedlingState(), "Sapling");
    EXPECT_EQ(plot->getGuanoRequiredToFinish(), 0);
}

TEST_F(PlotInfoTest, theLastWateringEndsTheWaitAndPaysExperience)
{
    plot->setPlant("mint");
    plot->setCurrentYield(5);
    EXPECT_EQ(player.experience(), 0);
    EXPECT_EQ(plot->getGuanoRequiredToFinish(), 1);
    world.count(Events::PLANT_MAXED_OUT);
    plot->setCurrentYield(6);
    EXPECT_EQ(player.experience(), 5);
    EXPECT_EQ(world.count(Events::PLANT_MAXED_OUT), 1);
    EXPECT_TRUE(plot->canHarvestPlant());
    EXPECT_EQ(plot->plantReadyTime(), 0);
    EXPECT_EQ(plot->nextWaterTime(), 0);
    EXPECT_EQ(plot->finalYield(), 6 + 2 + plot->yieldBonus());
}

TEST_F(PlotInfoTest, theYieldFollowsLevelsButItsBonusIsDrawnOnce)
{
    plot->setPlant("mint");
    plot->setEquipmentBonusLevel(4, 0);
    plot->setEquipmentBonusLevel(9, 3);
    plot->calculateFinalYield();
    const int drawn = plot->yieldBonus();
    EXPECT_EQ(plot->equipmentBonus(), 4 + 3);
    plot->setCurrentYield(2);
    plot->clearEquipmentBonusLevel();
    plot->calculateFinalYield();
    EXPECT_EQ(plot->finalYield(), 2 + 2 + drawn);
}

TEST_F(PlotInfoTest, aRipePlantKeepsTheEquipmentThatItHasGrownWith)
{
    plot->setPlant("mint");
    plot->finishPlant();
    const int yield = plot->finalYield();
    plot->upgradeGrowLight();
    plot->upgradeWaterPump();
    EXPECT_EQ(plot->currentYield() + plot->growLightLevelOfPlant() + plot->waterPumpLevelOfPlant() + plot->yieldBonus(),
        yield);
    plot->removePlant();
    plot->setPlant("mint");
    EXPECT_EQ(plot->growLightLevelOfPlant() + plot->waterPumpLevelOfPlant(), 2 + 2);
}

TEST_F(PlotInfoTest, aGoldenPotFinishesItsPlant)
{
    world.define(R"({"Pot": {"gold": {}}})");
    for (const std::string_view plant : {"", "mint"}) {
        if (!plant.empty())
            plot->setPlant(plant);
        player.award(make<AwardData>(RewardType("potUpgrade"), "plantpot.gold", 1), {.source = "test"});
        EXPECT_EQ(plot->potData()->key(), "gold");
        EXPECT_EQ(plot->canHarvestPlant(), !plant.empty());
    }
}

TEST_F(PlotInfoTest, aPotShortensTheWaitButNotByParts)
{
    world.define(R"({"Plant": {"fern": {"mastery": [
        {"growTime": 901, "initialOffsetTime": 100, "tendingTarget": 6, "minBaseYield": 1, "maxBaseYield": 1}]}}})");
    plot->setPotData(PotData::getPotDataById("gold"));
    plot->setPlant("fern");
    EXPECT_EQ(plot->growTimeRemainingInSeconds(), 450);
    EXPECT_EQ(plot->waterTimeRemainingInSeconds(), 50);
}

TEST_F(PlotInfoTest, aTutorialHoldsTheTimesWhateverIsSet)
{
    plot->setPlant("mint");
    plot->setWaterPaused(true);
    plot->setNextWaterTime(now() + 40);
    world.pass(100);
    EXPECT_EQ(plot->waterTimeRemainingInSeconds(), 40);
    plot->setWaterPaused(false);
    world.pass(40);
    EXPECT_EQ(plot->nextWaterTime(), 0);
    plot->forceGrow();
    world.tick();
    EXPECT_TRUE(plot->canHarvestPlant());
    TutorialManager::instance()->setTutorialFlag("DISABLE_GUANO", true);
    EXPECT_FALSE(plot->canGuanoPlant());
}

TEST_F(PlotInfoTest, whatBringsTheNextWateringForwardStopsAtNow)
{
    plot->setPlant("mint");
    plot->setNextWaterTime(now() + 100);
    plot->reduceWaterTime(0.5, 10); // Half of the first wait, which is 60.
    EXPECT_EQ(plot->waterTimeRemainingInSeconds(), 70);
    plot->reduceWaterTime(0.5, 40, 20);
    EXPECT_EQ(plot->waterTimeRemainingInSeconds(), 50);
    plot->reduceWaterTime(0.1, 60);
    EXPECT_EQ(plot->waterTimeRemainingInSeconds(), 0);
}

TEST_F(PlotInfoTest, aMysterySeedBecomesItsPlantWhenItIsGrown)
{
    plot->setPlant("mystery_seed");
    plot->setMysterySeedOverride("mint");
    plot->setCurrentYield(2);
    EXPECT_EQ(plot->getCurrentSeedlingState(), "MysterySprout");
    world.pass(1200);
    EXPECT_EQ(plot->plantId(), "mint");
    EXPECT_EQ(plot->currentYield(), 2);
    EXPECT_FALSE(plot->mysterySeedRevealed());

    plot->removePlant();
    plot->setPlant("mystery_seed");
    world.pass(1200);
    EXPECT_EQ(plot->plantId(), "lotus");
}

TEST_F(PlotInfoTest, aPlayerWhoOutgrewAllMysterySeedsGetsTheLastOnes)
{
    player.setLevel(11);
    plot->setPlant("mystery_seed");
    world.pass(1200);
    EXPECT_EQ(plot->plantId(), "coinflower");
    EXPECT_GT(plot->finalYield(), 0);
}

TEST_F(PlotInfoTest, clearingKeepsWhatBelongsToThePlot)
{
    plot->setPotData(PotData::getPotDataById("gold"));
    plot->upgradeWaterPump();
    plot->setPlant("mint");
    plot->setCurrentYield(6);
    plot->spiderMiteSpawned = true;
    plot->setPotentialSpiderMiteReward(
        make<PendingSpiderMiteRewardData>("wood", make<AwardData>(RewardType("storage"), "wood", 2), false));
    plot->removePlant();
    EXPECT_FALSE(plot->hasPlant());
    EXPECT_EQ(plot->finalYield(), 0);
    EXPECT_FALSE(plot->spiderMiteSpawned);
    EXPECT_EQ(plot->potData()->key(), "gold");
    EXPECT_EQ(plot->waterPumpLevel(), 2);
    EXPECT_EQ(plot->potentialSpiderMiteReward()->awardData->quantity(), 2);
}

TEST_F(PlotInfoTest, levelsBeyondThePlayersReachAreReportedAndStay)
{
    plot->upgradeWaterPump();
    EXPECT_EQ(plot->waterPumpLevel(), 2);
    EXPECT_EQ(world.sent("upgrade").at(0)["newLevel"], Value(2));
    plot->upgradeWaterPump(); // The third level takes a better player.
    EXPECT_EQ(plot->waterPumpLevel(), 3);
    EXPECT_EQ(world.sent("error").at(0)["reason"],
        Value("Warning: Water Pump level [3] for plot [0] is beyond max [2] for current player level [1]."));

    // Lights and pumps that are defined without a floor are the same on all.
    auto upstairs = make<PlotInfo>(player, FloorIndex(1), 0);
    upstairs->upgradeGrowLight();
    EXPECT_EQ(upstairs->growLightLevel(), 2);
}

// How many seconds an emerald pot takes off a running time.
struct EmeraldBonusCase {
    std::string name;
    int secondsLeft;
    int bonus;
    int previous;
    int newSecondsLeft;
};
class EmeraldBonus : public PlotInfoTest, public testing::WithParamInterface<EmeraldBonusCase> {};

TEST_P(EmeraldBonus, shortensTheTimeThatItCovers)
{
    plot->setPlant("mint");
    plot->setEmeraldPotActive(true);
    plot->setPlantReadyTime(now() + GetParam().secondsLeft);
    plot->applyEmeraldPotBonusToGrowTime(GetParam().bonus, GetParam().previous);
    EXPECT_EQ(plot->growTimeRemainingInSeconds(), GetParam().newSecondsLeft);
}

INSTANTIATE_TEST_SUITE_P(Times, EmeraldBonus,
    testing::Values(EmeraldBonusCase{"endsBeforeThePlantIsGrown", 900, 300, 0, 600},
        EmeraldBonusCase{"coversItAll", 1000, 600, 0, 500}, EmeraldBonusCase{"isExtended", 1000, 600, 300, 650},
        EmeraldBonusCase{"isExtendedPastTheEnd", 200, 600, 300, 200},
        EmeraldBonusCase{"isOverSinceTheGameWasClosed", 900, -300, 0, 900}),
    [](const auto& test) { return test.param.name; });

TEST_F(PlotInfoTest, aSavedPlotComesBackAsItWas)
{
    plot->setPotData(PotData::getPotDataById("gold"));
    plot->setPlant("mint");
    plot->setCurrentYield(3);
    plot->setMysterySeedOverride("lotus");
    plot->setPotentialSpiderMiteReward(
        make<PendingSpiderMiteRewardData>("wood", make<AwardData>(RewardType("storage"), "wood", 2), false));
    const Value saved = plot->serialize();
    EXPECT_EQ(toJson(load(toJson(saved))->serialize()), toJson(saved));

    Ref<PlotInfo> old = load(R"({"plantId": null, "harvestedAmount": null})");
    EXPECT_FALSE(old->hasPlant());
    EXPECT_EQ(old->waterPumpLevel(), 1);
    EXPECT_EQ(old->serialize()["plantId"], Value(nullptr));
}

TEST_F(PlotInfoTest, aPlantThatGrewWhileTheGameWasClosedIsReadyAtTheFirstTick)
{
    Ref<PlotInfo> grown =
        load(R"({"plantId": "mint", "currentYield": 2, "growCountdown": 1000, "waterCountdown": -1})");
    world.tick();
    EXPECT_TRUE(grown->canHarvestPlant());
    EXPECT_EQ(grown->finalYield(), 2 + 2 + grown->yieldBonus());

    Ref<PlotInfo> neverSettled = load(R"({"plantId": "mint", "growCountdown": -1, "waterCountdown": -1})");
    world.tick();
    EXPECT_GT(neverSettled->finalYield(), 0);
}

TEST_F(PlotInfoTest, aPlantThatTheDefinitionsLackIsSavedBackUntilAnotherTakesItsPlace)
{
    const LogRecorder log;
    RestoreContext context;
    const Value saved = parseJson(R"({"plantId": "baobab", "currentYield": 4, "growCountdown": 1000, "potDataId": "tin",
        "waterPumpLevel": 2})");
    auto loaded = make<PlotInfo>(player, FloorIndex(0), 0);
    loaded->deserialize(saved, context);
    EXPECT_FALSE(loaded->hasPlant());
    EXPECT_TRUE(log.has("Pot tin"));
    EXPECT_TRUE(log.has("Plant baobab"));
    world.tick();
    Value again = loaded->serialize();
    for (const auto& [key, value] : saved.entries())
        EXPECT_EQ(again[key], value) << key.text();

    loaded->setPlant("mint");
    EXPECT_EQ(loaded->serialize()["plantId"], Value("mint"));
    loaded->dispose();
}

TEST_F(PlotInfoTest, aHarvestThatWasNotEndedBeforeTheSaveEndsWithTheLoad)
{
    constexpr std::string_view harvested =
        R"({"plantId": "mint", "finalYield": 10, "harvestedAmount": 10, "growCountdown": -1})";
    EXPECT_FALSE(load(harvested)->hasPlant());
    EXPECT_EQ(player.getMasteryThresholdReachedForPlant("mint"), 1);

    EXPECT_FALSE(load(harvested, {.isOwn = false})->hasPlant());
    EXPECT_EQ(player.getMasteryThresholdReachedForPlant("mint"), 1) << "It was a friend's harvest.";
    EXPECT_TRUE(load(harvested, {.isWholePlayer = true})->hasPlant()) << "The masteries are still to be read.";
}
