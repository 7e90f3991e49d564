#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "base/Json.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeEquipmentIdentifier.h"

#include <gmock/gmock.h>

using namespace zezuvuro;
using testing::ElementsAre;

namespace {

struct UpgradeInfoTest : testing::Test {
    UpgradeInfoTest() { CoreEngine::setCurrentTime({1'800'000'000'000}); }

    static Ref<IUpgradeIdentifier> building(std::string_view subType)
    {
        return make<UpgradeBuildingIdentifier>(subType);
    }
    static Ref<IUpgradeIdentifier> equipment(std::string_view subType, int floor, int plot = -1)
    {
        return make<UpgradeEquipmentIdentifier>(subType, floor, plot);
    }
    void start(const Ref<IUpgradeIdentifier>& identifier)
    {
        upgrades->upgrade(*identifier->nextLevelData(), identifier);
    }
    static std::vector<std::string> namesOf(const std::vector<Ref<IUpgradeIdentifier>>& identifiers)
    {
        std::vector<std::string> names;
        for (const Ref<IUpgradeIdentifier>& identifier : identifiers)
            names.push_back(identifier->subType());
        return names;
    }

    SmallWorld world;
    PlayerInfo& player = *world.player;
    Ref<UpgradeInfo> upgrades = player.upgradeInfo();
};

} // namespace

TEST_F(UpgradeInfoTest, anUpgradeTakesItsTimeAndWaitsToBeShown)
{
    world.count(Events::UPGRADE_COMPLETE);
    start(building("stash"));
    EXPECT_EQ(building("stash")->currentLevelData()->level, 2) << "What is being built counts as built.";
    world.pass(599);
    EXPECT_EQ(player.stashLevel(), 1);
    world.pass(1);
    EXPECT_EQ(player.stashLevel(), 2);
    EXPECT_EQ(world.count(Events::UPGRADE_COMPLETE), 1);
    EXPECT_THAT(world.dialogs->dialogs.at(0).text, testing::StartsWith("UPGRADE_COMPLETE_DIALOG_CONTENT"));
    EXPECT_FALSE(upgrades->hasCurrentUpgrade());
    EXPECT_TRUE(upgrades->hasRecentUpgrade(*building("stash")));
    upgrades->removeRecentUpgrade(*building("stash"));
    EXPECT_FALSE(upgrades->hasRecentUpgrade(*building("stash")));
}

TEST_F(UpgradeInfoTest, onlyOneRunsButAnotherCanBeBoughtAtOnce)
{
    start(building("stash"));
    Ref<IUpgradeIdentifier> storage = building("storage");
    EXPECT_THROW(start(storage), Error);
    EXPECT_THROW(upgrades->instantUpgrade(upgrades->currentUpgrade()), Error);
    upgrades->instantUpgrade(storage);
    EXPECT_EQ(player.storageLevel(), 2);
    EXPECT_TRUE(upgrades->isCurrentlyUpgrading(*building("stash")));
    EXPECT_EQ(upgrades->getUpgradeTimeRemaining(), 600);
}

TEST_F(UpgradeInfoTest, timeIsMoney)
{
    player.addCurrency("zizazuvi", 10, {});
    start(building("stash"));
    EXPECT_EQ(upgrades->getSpeedUpCost(), 4); // 3.3, rounded up.
    upgrades->reduceUpgradeTime(0.25, 200);
    EXPECT_EQ(upgrades->getUpgradeTimeRemaining(), 400);
    upgrades->speedUpUpgrade(3);
    EXPECT_EQ(player.zizazuvi(), 7);
    EXPECT_EQ(player.stashLevel(), 2);
    EXPECT_EQ(upgrades->getSpeedUpCost(), 0);
}

TEST_F(UpgradeInfoTest, isNewsHoweverItHasEnded)
{
    player.addCurrency("zizazuvi", 10, {});
    start(building("stash"));
    world.pass(600);
    start(building("vehicle"));
    upgrades->speedUpUpgrade(4);
    upgrades->instantUpgrade(building("storage"));
    std::set<std::string> remarks;
    for (const auto& dialog : world.dialogs->dialogs)
        remarks.insert(dialog.text);
    EXPECT_EQ(remarks.size(), 3U) << "Each time another one.";
}

TEST_F(UpgradeInfoTest, whatTakesNoTimeIsNotAnnounced)
{
    start(make<UpgradeEquipmentIdentifier>("plot", 1, 1, UpgradeData::getData("plot", 1)));
    world.tick();
    EXPECT_EQ(player.growOpFloors().front()->plotList().size(), 2U);
    EXPECT_TRUE(world.dialogs->dialogs.empty());
}

TEST_F(UpgradeInfoTest, aTutorialMayHaveItAtOnceAndWithoutADialog)
{
    TutorialManager::instance()->setTutorialFlag("UPGRADE_IMMEDIATELY", true);
    start(building("stash"));
    world.tick();
    EXPECT_EQ(player.stashLevel(), 2);
    EXPECT_TRUE(world.dialogs->dialogs.empty());
}

TEST_F(UpgradeInfoTest, aLoadedUpgradeWaitsForTheHomeScreen)
{
    start(building("stash"));
    upgrades->instantUpgrade(building("storage"));
    const Value saved = upgrades->serialize();
    upgrades->deserialize(Value::record()); // So that only one of them runs.

    auto loaded = make<UpgradeInfo>();
    loaded->deserialize(saved);
    EXPECT_EQ(toJson(loaded->serialize()), toJson(saved));
    world.pass(4000);
    EXPECT_EQ(player.stashLevel(), 1);
    loaded->activateCountdown();
    world.tick();
    EXPECT_EQ(player.stashLevel(), 2);
    loaded->dispose();
}

TEST_F(UpgradeInfoTest, aBrokenRecordNeverBlocksUpgradesForGood)
{
    auto load = [](std::string_view saved) {
        auto loaded = make<UpgradeInfo>();
        loaded->deserialize(parseJson(saved));
        loaded->activateCountdown();
        return loaded;
    };
    EXPECT_FALSE(load(R"({"currentUpgrade": {"type": "building", "subType": "stash"}, "timeRemaining": -1})")
            ->hasCurrentUpgrade());
    EXPECT_EQ(player.stashLevel(), 2) << "Its time was over, but it had not been applied.";

    Ref<UpgradeInfo> loaded = load(R"({"currentUpgrade": {"type": "equipment", "subType": "growLight", "floorIndex": 4,
        "plotIndex": 0}, "timeRemaining": 1900000000, "recentUpgrades": [{"type": "building", "subType": "storage"},
        {"type": "equipment", "subType": "generator", "floorIndex": 5}]})");
    EXPECT_FALSE(loaded->hasCurrentUpgrade());
    EXPECT_TRUE(loaded->timeRemaining()->finished());
    EXPECT_EQ(loaded->serialize()["recentUpgrades"].size(), 1U);
    EXPECT_EQ(world.sent("error").size(), 2U);

    EXPECT_FALSE(load(R"({"currentUpgrade": {"type": "building", "subType": "mill"}, "timeRemaining": -1})")
            ->hasCurrentUpgrade())
        << "There is no such level to complete.";
}

TEST_F(UpgradeInfoTest, thePlayerSeesWhatCouldComeNext)
{
    world.define(R"({"Upgrade": {"growLight1": {"type": "growLight", "level": 1}}})");
    EXPECT_THAT(namesOf(upgrades->getAllNextUpgrades()),
        ElementsAre(
            "dispensary", "stash", "storage", "vehicle", "busStop", "generator", "plot", "growLight", "waterPump"));
    player.addNewContraption("mill");
    player.homeIsometricGridInfo()->unlockLand(LandSegmentData::getLandSegment("0"));
    start(equipment("waterPump", 0, 0));
    EXPECT_THAT(namesOf(upgrades->getAllNextUpgrades()),
        ElementsAre("dispensary", "stash", "storage", "vehicle", "busStop", "mill", "generator", "plot", "growLight"));
    EXPECT_THAT(namesOf(upgrades->getAllPerformableUpgrades()),
        ElementsAre("dispensary", "storage", "vehicle", "busStop", "mill", "plot", "growLight"));
    EXPECT_THAT(namesOf(upgrades->getAllUnperformableUpgrades()),
        ElementsAre("stash", "storage", "mill", "generator", "growLight"));
    EXPECT_THAT(
        namesOf(upgrades->getAllStorageUpgrades()), ElementsAre("storage", "decorationStorage", "workerStorage"));
}

TEST_F(UpgradeInfoTest, equipmentOfThePlotIsBusyWhileItIsUpgraded)
{
    Ref<PlotInfo> plot = player.getPlotInfo(FloorIndex(0), 0);
    EXPECT_TRUE(plot->hasActionReady());
    start(equipment("waterPump", 0, 0));
    EXPECT_FALSE(plot->hasActionReady());
    EXPECT_TRUE(upgrades->isCurrentlyUpgrading(*make<UpgradeEquipmentIdentifier>())) << "Any equipment.";
    world.pass(300);
    EXPECT_EQ(plot->waterPumpLevel(), 2);
    EXPECT_TRUE(plot->hasActionReady());
}

TEST_F(UpgradeInfoTest, aPlotIsBoughtLikeAnUpgrade)
{
    auto plot = make<UpgradeEquipmentIdentifier>("plot", 1, 1, UpgradeData::getData("plot", 1));
    EXPECT_TRUE(plot->canUpgrade());
    EXPECT_FALSE(upgrades->shouldShowUpgradeIcon(*plot)) << "It costs 50 coins.";
    player.addCurrency("coins", 50, {});
    EXPECT_TRUE(upgrades->shouldShowUpgradeIcon(*plot));
    upgrades->instantUpgrade(plot);
    EXPECT_TRUE(player.getPlotInfo(FloorIndex(0), 1));
    EXPECT_FALSE(plot->canUpgrade());
    EXPECT_EQ(restoreUpgradeIdentifier(plot->serialize())->nextLevelData(), plot->nextLevelData());
}

TEST_F(UpgradeInfoTest, aNewBuildingTellsWhoWorksThere)
{
    player.addNewContraption("mill");
    start(building("mill"));
    world.pass(300);
    EXPECT_EQ(world.dialogs->dialogs.at(0).text, "UPGRADE_COMPLETE_DIALOG_CONTENT_INITIAL_WORKER");
    EXPECT_EQ(player.getContraption("mill")->level(), 1);
}

TEST_F(UpgradeInfoTest, whatAnIdentifierLeavesOpenFitsAnything)
{
    EXPECT_TRUE(building("")->matches(*building("stash")));
    EXPECT_FALSE(building("storage")->matches(*building("stash")));
    EXPECT_TRUE(equipment("generator", 1)->matches(*equipment("generator", 1, 3)));
    EXPECT_FALSE(equipment("", -1)->matches(*building("")));
    EXPECT_THROW(equipment("growLight", 0, 7), Error);
}

TEST_F(UpgradeInfoTest, anObstacleThatTheGameNoLongerKnowsDoesNotHoldUpOtherUpgrades)
{
    upgrades->deserialize(parseJson(R"({"currentUpgrade": {"type": "obstacle", "row": 3, "column": 3,
        "staticDataKey": "vanished"}, "timeRemaining": 1700000000, "recentUpgrades": []})"));
    upgrades->activateCountdown();
    world.tick();
    EXPECT_FALSE(upgrades->hasCurrentUpgrade());
    EXPECT_NO_THROW(start(building("stash")));
}
