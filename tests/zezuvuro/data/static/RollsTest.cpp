#include "corvex/utils/Rndm.h"
#include "tests/zezuvuro/data/static/DefinitionsFixture.h"
#include "zezuvuro/data/serialization/quests/QuestInfo.h"
#include "zezuvuro/data/static/ContraptionItemData.h"
#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/data/static/JobData.h"
#include "zezuvuro/data/static/MysteryBoxData.h"
#include "zezuvuro/data/static/MysterySeedData.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/data/static/SpiderMiteData.h"
#include "zezuvuro/data/static/WorkerTaskData.h"

#include <gmock/gmock.h>

#include <set>

using namespace zezuvuro;

using RollsTest = DefinitionsTest;

TEST_F(RollsTest, takeOneOfTheUnlockedItemsInTheWholeRangeOfQuantities)
{
    add<ItemData>("plank", R"({"type": "storage", "unlockLevel": 1})");
    add<ItemData>("nail", R"({"type": "storage", "unlockLevel": 1})");
    add<ItemData>("brick", R"({"type": "storage", "unlockLevel": 8})");
    ContraptionItemData haul(parseJson(R"({"id": ["plank", "nail", "brick"], "min": 2, "max": 4})"));

    std::set<std::string> items;
    std::set<int> quantities;
    for (int i = 0; i < 100; ++i) {
        items.insert(haul.getItemId());
        quantities.insert(haul.quantity());
    }
    EXPECT_THAT(items, testing::ElementsAre("nail", "plank"));
    EXPECT_THAT(quantities, testing::ElementsAre(2, 3, 4));

    player->playerLevel = 0;
    EXPECT_THROW(haul.getItemId(), Error);
}

TEST_F(RollsTest, mysterySeedsTurnIntoPlantsOfThePlayersLevelByWeight)
{
    for (const char* plant : {"fern", "cactus", "orchid"})
        add<PlantData>(
            plant, R"({"mastery": [{"growTime": 1, "tendingTarget": 1, "minBaseYield": 1, "maxBaseYield": 1}]})");
    add<MysterySeedData>("a", R"({"plant": "fern", "weight": 90, "minLevel": 1, "maxLevel": 10})");
    add<MysterySeedData>("b", R"({"plant": "cactus", "weight": 10, "minLevel": 1, "maxLevel": 10})");
    add<MysterySeedData>("c", R"({"plant": "orchid", "weight": 900, "minLevel": 5, "maxLevel": 10})");

    std::map<std::string, int> plants;
    for (int i = 0; i < 1000; ++i)
        ++plants[MysterySeedData::getRandomMysterySeed(3)->plant];
    EXPECT_NEAR(plants["fern"], 900, 40);
    EXPECT_EQ(plants["fern"] + plants["cactus"], 1000);
    EXPECT_FALSE(MysterySeedData::getRandomMysterySeed(11));
}

TEST_F(RollsTest, spiderMitesComeMoreSeldomTheMoreThereWere)
{
    Ref<SpiderMiteRuleData> rules = add<SpiderMiteRuleData>("home", R"({"intervalMin": 60, "intervalMax": 60,
        "intervalThreshold": 3, "intervalGainMin": 100, "intervalGainMax": 100, "intervalCap": 300})");
    EXPECT_EQ(rules->getNextIntervalTimeInSeconds(2), 60);
    EXPECT_EQ(rules->getNextIntervalTimeInSeconds(7), 260);
    EXPECT_EQ(rules->getNextIntervalTimeInSeconds(99), 300);
}

TEST_F(RollsTest, prizesGrowWithThePlayerAndFitIntoTheStorage)
{
    Ref<MysteryBoxRewardData> coins = add<MysteryBoxRewardData>(
        "coins", R"({"type": "currency", "item": "coins", "minQuantity": 2, "maxQuantity": 2, "levelModifier": 0.5})");
    player->playerLevel = 10;
    EXPECT_EQ(coins->rollQuantity(), 10);

    Ref<SpiderMiteRewardData> nails = add<SpiderMiteRewardData>(
        "nails", R"({"type": "storage", "item": "nail", "minQuantity": 4, "maxQuantity": 9})");
    EXPECT_EQ(nails->rollQuantity(3), 3);
    EXPECT_THAT(nails->rollQuantity(0), testing::AllOf(testing::Ge(4), testing::Le(9)));
}

TEST_F(RollsTest, workersAskForDifferentProductsOfThePlayersLevel)
{
    Ref<WorkerData> worker = add<WorkerData>("5", "{}");
    EXPECT_THROW(WorkerTaskData::generateJobChain(*worker), Error);

    for (const char* product : {"mint", "basil", "clover"}) {
        add<ItemData>(product, R"({"type": "stash", "jobBoardWeight": 1})");
        add<JobItemSettingsData>(product, R"({"0": {"min": 2, "max": 4}})");
    }
    std::set<std::size_t> sizes;
    for (int i = 0; i < 50; ++i) {
        Ref<QuestData> job = WorkerTaskData::generateJobChain(*worker)->questData();
        EXPECT_EQ(job->key(), "5_jobChain");
        EXPECT_TRUE(job->isJobQuest());
        std::set<std::string> items;
        Value conditions = job->getStep(0)["completeConditions"];
        for (const Value& condition : conditions.items()) {
            Value wanted = condition["args"][0];
            items.insert(toText(wanted["itemIds"][0]));
            EXPECT_THAT(toInt(wanted["count"]), testing::AllOf(testing::Ge(2), testing::Le(4)));
        }
        EXPECT_EQ(items.size(), conditions.size());
        sizes.insert(items.size());
    }
    EXPECT_THAT(sizes, testing::ElementsAre(1, 2, 3));

    add<PlantData>(
        "clover", R"({"mastery": [{"growTime": 7200, "tendingTarget": 1, "minBaseYield": 1, "maxBaseYield": 1}]})");
    Ref<WorkerData> inAHurry = add<WorkerData>("6", R"({"busStopActiveTime": 3600})");
    for (int i = 0; i < 20; ++i)
        EXPECT_EQ(toJson(WorkerTaskData::generateJobChain(*inAHurry)->questData()->getStep(0)).find("clover"),
            std::string::npos);
}

TEST_F(RollsTest, dezoBringsAsMuchAsHisProductIsWorthAndAsksForNoMore)
{
    add<WorkerTaskData>("tasks", R"({"baseXp": 1, "levelMod": 1, "xpModifiers": [1, 1, 1, 1, 1],
        "rarityWeights": [1, 1, 1, 1, 1], "populationRewardBaseXp": 1, "populationRewardXpModifiers": [1, 1, 1, 1, 1],
        "materialPieces": {"brick": 8}})");
    add<ItemData>("brick", R"({"type": "storage", "sellPrice": 40})");
    const Ref<WorkerData> dezo = add<WorkerData>(std::string(WorkerData::dezoId), "{}");
    add<JobItemSettingsData>("ice", R"({"0": {"min": 3, "max": 3}})");
    struct Case {
        int price, wanted, bricks;
    };
    for (const Case& each : {Case{10, 3, 1}, {60, 3, 5}, {150, 2, 8}}) {
        add<ItemData>("ice", concat({R"({"type": "stash", "jobBoardWeight": 1, "sellPrice": )", each.price, "}"}));
        const Value step = WorkerTaskData::generateJobChain(*dezo)->questData()->getStep(0);
        EXPECT_EQ(toInt(step["completeConditions"][0]["args"][0]["count"]), each.wanted);
        EXPECT_EQ(toInt(step["awards"][0]["quantity"]), each.bricks);
    }
    add<ItemData>("ice", R"({"type": "stash", "jobBoardWeight": 1, "sellPrice": 400})");
    EXPECT_THROW(WorkerTaskData::generateJobChain(*dezo), Error) << "Eight bricks are not worth that much.";
}
