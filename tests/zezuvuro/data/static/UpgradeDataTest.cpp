#include "tests/support/FailureRecorder.h"
#include "tests/zezuvuro/data/static/DefinitionsFixture.h"
#include "zezuvuro/data/static/ContraptionData.h"
#include "zezuvuro/data/static/GameDefinitions.h"
#include "zezuvuro/data/static/LandSegmentData.h"
#include "zezuvuro/data/static/ObstacleData.h"
#include "zezuvuro/data/static/servingLevel.h"
#include "zezuvuro/data/static/WorkerData.h"

using namespace zezuvuro;

using UpgradeDataTest = DefinitionsTest;

TEST_F(UpgradeDataTest, findsLevelsOfFurtherFloorsOnlyByTheirFloor)
{
    Ref<UpgradeData> first = add<UpgradeData>("generator1", R"({"type": "generator", "level": 1, "floor": 1})");
    Ref<UpgradeData> second = add<UpgradeData>("generator1_floor2", R"({"type": "generator", "level": 1, "floor": 2})");

    EXPECT_EQ(UpgradeData::getData("generator", 1), first);
    EXPECT_EQ(UpgradeData::getData("generator", 1, 1), first);
    EXPECT_EQ(UpgradeData::getData("generator", 1, 2), second);
    EXPECT_FALSE(UpgradeData::getData("generator", 1, 3));
    EXPECT_EQ(UpgradeData::getTypeCount("generator"), 2);
}

TEST_F(UpgradeDataTest, needsTheLevelThePriceAndTheMaterials)
{
    add<ItemData>("wood", R"({"type": "storage"})");
    Ref<UpgradeData> stash = add<UpgradeData>("stash2",
        R"({"type": "stash", "level": 2, "unlockLevel": 3, "requirements": {"coins": 50, "wood": 2}, "typeData": {"capacity": 80}})");
    EXPECT_EQ(stash->getUpgradeCurrency(), "coins");
    EXPECT_EQ(stash->getUpgradeCost(), 50);
    EXPECT_EQ(stash->capacity, 80);

    player->owned = {{"coins", 50}, {"wood", 2}};
    EXPECT_FALSE(stash->canUpgrade(*player));
    player->playerLevel = 3;
    EXPECT_TRUE(stash->canUpgrade(*player));
    player->owned["wood"] = 1;
    EXPECT_FALSE(stash->canUpgrade(*player));
    EXPECT_TRUE(stash->canUpgrade(*player, false));
}

TEST_F(UpgradeDataTest, refusesAPriceInTwoCurrencies)
{
    EXPECT_THROW(
        add<UpgradeData>("plot1", R"({"type": "plot", "level": 1, "requirements": {"coins": 5, "zizazuvi": 1}})"),
        Error);
}

TEST_F(UpgradeDataTest, buildingsStartWithALevelThatMakesNothing)
{
    add<ItemData>("bread", R"({"type": "stash", "icon": "breadIcon"})");
    Ref<ContraptionData> bakery = add<ContraptionData>("bakery", R"({"initialWorkerId": "158"})");
    add<UpgradeData>("bakery1", R"({"type": "bakery", "level": 1, "icon": "bakeryLvl1Icon",
        "typeData": {"output": {"id": "bread", "quantity": 2}, "runTime": 60, "xp": 4}})");
    add<UpgradeData>("bakery2", R"({"type": "bakery", "level": 2, "icon": "bakeryLvl2Icon"})");

    EXPECT_EQ(bakery->getTotalSlotCount(), 3);
    EXPECT_EQ(bakery->getIconForLevel(0), "bakeryLvl0Icon");
    EXPECT_FALSE(bakery->getUpgradeDataForLevel(0)->product);
    EXPECT_FALSE(bakery->getUpgradeDataForLevel(3));
    EXPECT_EQ(bakery->getRequiredLevelForItem(*ItemData::getItemData("bread")), 1);

    EXPECT_EQ(bakery->getProductIconIdForProductSlot(0), "breadIcon");
    EXPECT_EQ(bakery->getXpBonusForProductSlot(1), 1);
    EXPECT_EQ(bakery->getProductNameIdForProductSlot(1), "bakery");
}

TEST_F(UpgradeDataTest, obstaclesAreClearedLikeAnUpgrade)
{
    Ref<ObstacleData> rock = add<ObstacleData>("rockBig", R"({"obstacleId": "rock", "removalTime": 30,
        "requirements": {"coins": 20}, "reward": "guano", "minRewardQuantity": 1, "maxRewardQuantity": 3})");
    EXPECT_EQ(rock->type, "obstacle");
    EXPECT_EQ(rock->upgradeTime, 30);
    EXPECT_EQ(rock->getUpgradeCost(), 20);
    EXPECT_EQ(rock->icon, "rockIcon");
    EXPECT_FALSE(findDefinition<UpgradeData>("rockBig"));
}

TEST_F(UpgradeDataTest, withdrawnItemsAreLeftOutOfPrices)
{
    FailureRecorder failures;
    GameDefinitions::addSettings(parseJson(R"({"staticData": {
        "Upgrade": {"stash2": {"type": "stash", "level": 2, "requirements": {"coins": 50, "wood": 2, "silk": 1}}},
        "Obstacle": {"bush": {"obstacleId": "bush", "requirements": {"silk": 1}}},
        "Worker": {"1": {"slacker": {"inputs": [{"id": ["silk", "mint"]}, {"id": "silk"}],
            "maintRequirements": {"silk": 1}}}},
        "LandSegment": {"0": {"name": "home", "unlockCurrency1": "silk", "unlockCost1": 3}},
        "Item": {"wood": {"type": "storage"}, "mint": {"type": "stash"}}}})"));
    const Ref<UpgradeData> stash = findDefinition<UpgradeData>("stash2");
    ASSERT_EQ(stash->requirements.size(), 2u);
    EXPECT_EQ(stash->requirements.back().item, "wood");
    EXPECT_TRUE(findDefinition<ObstacleData>("bush")->requirements.empty());
    const SlackerData& slacker = WorkerData::getWorkerById("1")->slackerData;
    ASSERT_EQ(slacker.inputs.size(), 1u);
    EXPECT_EQ(slacker.inputs.front().itemIds, std::vector<std::string>{"mint"});
    EXPECT_TRUE(slacker.maintenanceInputResources.empty());
    EXPECT_TRUE(LandSegmentData::getLandSegment("0")->prices().empty());
    ASSERT_EQ(failures.messages.size(), 5u);
    EXPECT_EQ(failures.messages.front(), "Upgrade: stash2: There is no item silk to pay with.");
}

TEST_F(UpgradeDataTest, theLevelBelowServesForOneThatWasWithdrawn)
{
    for (const int level : {0, 2, 3, 6})
        add<UpgradeData>(concat({"shed", level}), concat({R"({"type": "shed", "level": )", level, "}"}));
    const std::pair<int, int> servingLevels[] = {{0, 0}, {1, 2}, {2, 2}, {3, 3}, {4, 3}, {5, 3}, {6, 6}, {9, 6}};
    for (const auto& [level, serving] : servingLevels)
        EXPECT_EQ(servingLevel("shed", level)->level, serving) << level;
    EXPECT_EQ(servingLevel("barn", 1)->capacity, 0);
}
