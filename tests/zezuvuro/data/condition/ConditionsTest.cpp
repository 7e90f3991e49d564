#include "corvex/core/ObjectConstructor.h"
#include "corvex/utils/Rndm.h"
#include "tests/support/GameContent.h"
#include "tests/support/LogRecorder.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/core/quests/AchievementManager.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/condition/quest/PossessionConditions.h"
#include "zezuvuro/data/serialization/isometric/GizmoTileInfo.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/isometric/ObstacleTileInfo.h"
#include "zezuvuro/data/serialization/jobs/JobInfo.h"
#include "zezuvuro/data/serialization/rewards/MysteryBoxInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeEquipmentIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/event/ContraptionEventData.h"

#include <filesystem>
#include <set>

using namespace zezuvuro;

namespace {

/// `name` lacks the ending "Condition", and `params` the braces.
template <class T = ZeZuvuroCondition> Ref<T> build(std::string_view name, std::string_view params)
{
    const std::string_view package = std::is_same_v<T, Condition> ? "" : "quest.";
    return ObjectConstructor::instance()->createFromName<T>(
        concat({"com.zezuzudedodoruvazu.zezuvuro.data.condition.", package, name, "Condition"}),
        parseJson(concat({"[{", params, "}]"})));
}

void send(std::string_view event, std::string_view json)
{
    globalEvents()->dispatch(event, parseJson(concat({"{", json, "}"})));
}

struct ConditionsTest : testing::Test {
    template <class T = ZeZuvuroCondition> Ref<T> watch(std::string_view name, std::string_view params)
    {
        const Ref<T> condition = build<T>(name, params);
        condition->setOnChangeHandler(unowned([this] { ++notices; }));
        condition->activate();
        return condition;
    }
    int takeNotices() { return std::exchange(notices, 0); }

    struct Count {
        const char* name;
        const char* params;
        int expected;
    };
    /// Activates all of them with a high target, plays, and compares what each has counted.
    void expectCounts(std::initializer_list<Count> cases, const std::function<void()>& play)
    {
        std::vector<Ref<ZeZuvuroCondition>> conditions;
        for (const Count& each : cases)
            conditions.push_back(watch(each.name, concat({R"("count": 9999)", *each.params ? "," : "", each.params})));
        play();
        for (std::size_t i = 0; const Count& each : cases)
            EXPECT_EQ(conditions[i++]->completeCount(), each.expected) << each.name << " " << each.params;
    }
    void unlockLand(const char* key)
    {
        player.homeIsometricGridInfo()->unlockLand(LandSegmentData::getLandSegment(key));
    }

    SmallWorld world;
    PlayerInfo& player = *world.player;
    int notices = 0;
};

} // namespace

TEST_F(ConditionsTest, countsUpToItsTargetUnlessItIsRepeatable)
{
    const auto once = watch("Trash", R"("itemId": "any", "count": 5)");
    const auto again = build("Trash", R"("itemId": "any", "count": 3, "repeatable": true)");
    again->activate();
    send("TRASHED_ITEM", R"("itemId": "mint", "amount": 2)");
    EXPECT_DOUBLE_EQ(once->percentComplete(), 0.4);
    send("TRASHED_ITEM", R"("itemId": "mint", "amount": 4)");
    send("TRASHED_ITEM", R"("itemId": "mint", "amount": 1)");
    EXPECT_EQ(takeNotices(), 2);
    EXPECT_TRUE(once->isSatisfied());
    EXPECT_EQ(toJson(once->conditionInfo()->serialize()), R"({"count":5})");
    EXPECT_EQ(std::tuple(again->completeCount(), again->timesComplete(), again->remainingCount()), std::tuple(7, 2, 2));

    for (const auto& condition : {once, again}) {
        condition->reset();
        condition->deactivate();
    }
    send("TRASHED_ITEM", R"("itemId": "mint", "amount": 1)");
    EXPECT_EQ(std::tuple(once->completeCount(), again->completeCount()), std::tuple(0, 1));

    const auto nothing = watch("VideoAd", R"("count": 0)");
    EXPECT_EQ(std::tuple(nothing->isSatisfied(), nothing->timesComplete(), nothing->remainingCount()),
        std::tuple(true, 0, 0));
}

TEST_F(ConditionsTest, countsCurrencyAndExperience)
{
    expectCounts(
        {
            {"EarnCurrency", R"("currencyType": "coins", "source": "any")", 349},
            {"EarnCurrency", R"("currencyType": "coins", "source": "job", "amount": 100)", 2},
            {"EarnCurrency", R"("currencyType": "coins", "source": "purchase")", 1000},
            {"EarnCurrency", R"("currencyType": "guano", "source": "any")", 0},
            {"SpendCurrency", R"("currencyType": "any", "source": "any")", 43},
            {"SpendCurrency", R"("currencyType": "zizazuvi", "source": "any")", 3},
            {"SpendCurrency", R"("currencyType": "coins", "source": "feed")", 0},
            {"Experience", R"("source": "any")", 60},
            {"Experience", R"("source": "job", "xpAmount": 25)", 2},
            {"Experience", R"("source": "any", "xpAmount": 0)", 0},
        },
        [&] {
            player.addCurrency("coins", 250, {.source = "job"});
            player.addCurrency("coins", 99, {.source = "job"});
            player.addCurrency("coins", 1000, {.source = "purchase"});
            player.addCurrency("zizazuvi", 5, {.source = "job"});
            player.removeCurrency("coins", 40, {.source = "upgrade"});
            player.removeCurrency("zizazuvi", 3, {.source = "upgrade"});
            player.addExperience(60, "job"); // The level-up takes 50 away again.
        });
}

TEST_F(ConditionsTest, mayAskForAllSourcesThatThereAre)
{
    LogRecorder log;
    build("EarnCurrency", R"("count": 5, "currencyType": "coins", "source": "levelUp")");
    build("Experience", R"("count": 5, "source": "dailyRewards")");
    build("Reward", R"("count": 5, "itemId": "any", "source": "dailyRewards")");
    build("SpendCurrency", R"("count": 5, "currencyType": "any", "source": "resetDispensaryAdCooldown")");
    EXPECT_EQ(log.text(), "");
    build("Experience", R"("count": 5, "source": "dailyReward")");
    EXPECT_TRUE(log.has("cannot have dailyReward \"source\""));
    build("Reward", R"("count": 5, "itemId": "any", "source": "plantHarvest")"); // A harvest is no reward.
    EXPECT_TRUE(log.has("cannot have plantHarvest \"source\""));
}

TEST_F(ConditionsTest, countsEachRewardOnce)
{
    expectCounts(
        {
            {"Reward", R"("itemId": "flour", "source": "collectContraption", "contraption": "mill")", 3},
            {"Reward", R"("itemId": "flour", "source": "collectContraption", "contraption": "bakery")", 0},
            {"Reward", R"("itemId": "any", "source": "collectAny")", 5},
            {"Reward", R"("itemId": "any_material", "source": "any")", 2},
            {"Reward", R"("itemId": "coins", "source": "any")", 55},
            {"SlackerCollect", R"("slacker": "any")", 2},
            {"SlackerCollect", R"("slacker": 1)", 1},
        },
        [&] {
            const auto award = [&](const char* type, const char* item, int quantity, const Reason& reason) {
                player.award(make<AwardData>(type, item, quantity), reason);
            };
            award("stash", "flour", 3, {"collectContraption", "contraption_mill_2"});
            award("storage", "wood", 2, {"collectGizmo", "gizmo_press_1"});
            award("storage", "wood", 2, {"collectGizmo", "giftBox"});
            award("currency", "coins", 5, {"slackerCollect", "slacker_1_crate"});
            award("currency", "coins", 50, {"slackerCollect", "slacker_12"});
            award("currency", "coins", 50, {"slackerCollect", "giftBox"});
            award("currency", "coins", 500, {"purchase", ""});
        });
}

TEST_F(ConditionsTest, countsWorkInTheGrowRoom)
{
    expectCounts(
        {
            {"PlantSeed", R"("plantId": "any")", 2},
            {"PlantSeed", R"("plantId": "mysterySeed")", 1},
            {"PlantSeed", "", 0},
            {"Harvest", R"("plantId": "mint")", 1},
            {"Harvest", R"("plantId": "mysterySeed")", 0},
            {"Tool", R"("toolType": "PLANT_WATERED", "plantId": "mint")", 1},
            {"Tool", R"("toolType": "PLANT_WATERED", "plantId": "lotus")", 0},
            {"Tool", R"("toolType": "PLANT_GUANOED", "plantId": "any")", 12},
            {"Happiness", R"("plantId": "mint")", 1},
            {"Raccoon", "", 1},
        },
        [&] {
            const Ref<PlotInfo> plot = player.getPlotInfo(FloorIndex{0}, 0);
            plot->setPlant("mint");
            send("SEED_PLANTED", R"("type": "mint")");
            send("SEED_PLANTED", R"("type": "mystery_seed")");
            globalEvents()->dispatch("PLANT_WATERED", Value::record({{"type", "mint"}, {"plotInfo", plot}}));
            plot->setCurrentYield(plot->targetYield());
            globalEvents()->dispatch(
                "PLANT_GUANOED", Value::record({{"type", "mint"}, {"plotInfo", plot}, {"amount", 12}}));
            globalEvents()->dispatch("BUD_HARVESTED", Value::record({{"plantData", plot->plantData()}}));
            send("RACCOON_SENT_OFF", "");
        });
}

TEST_F(ConditionsTest, countsProductionAndWorkers)
{
    expectCounts(
        {
            {"RunContraption", R"("contraption": "any")", 1},
            {"RunContraption", R"("contraption": "raccoon")", 1},
            {"RunGizmo", R"("gizmo": "press")", 1},
            {"InputResource", R"("source": "inputAny", "itemId": "any")", 52},
            {"InputResource", R"("source": "inputAny", "itemId": "any_material")", 2},
            {"InputResource", R"("source": "inputWorker", "targetId": "2", "itemId": "any")", 50},
            {"InputResource", R"("source": "inputContraption", "targetId": "dairy", "itemId": "any")", 0},
            {"Resupply", R"("source": "resupplyAny", "itemId": "any")", 2},
            {"Resupply", R"("source": "resupplyGizmo", "itemId": "any_material")", 1},
            {"AssignWorker", R"("worker": "any", "assignment": "any_contraption")", 1},
            {"AssignWorker", R"("worker": "bus_stop", "assignment": "any")", 1},
            {"WorkerJob", R"("worker": "dezo")", 1},
            {"WorkerJob", R"("worker": "bus_stop")", 0},
        },
        [&] {
            for (const char* building : {"mill", "raccoon"})
                globalEvents()->dispatch("CONTRAPTION_STARTED", make<ContraptionEventData>(building, 0));
            globalEvents()->dispatch("GIZMO_STARTED", "press");
            send("INPUT_RESOURCE",
                R"("source": "inputContraption", "targetId": "mill", "resourceData": {"item": "wood", "quantity": 2})");
            send("INPUT_RESOURCE",
                R"("source": "inputWorker", "targetId": 2, "resourceData": {"item": "coins", "quantity": 50})");
            send("RESUPPLY", R"("source": "resupplyGizmo", "targetId": "press", "resourceData": ["wood", "nail"])");
            send("RESUPPLY", R"("source": "resupplyGizmo", "targetId": "press", "resourceData": [])");
            send("WORKER_ASSIGNED", R"("worker": "1", "assignment": "mill")");
            send("WORKER_ASSIGNED", R"("worker": "2", "assignment": "boot", "busStop": true)");
            send("JOB_QUEST_COMPLETE", R"("worker": "30", "busStop": false)");
        });
}

TEST_F(ConditionsTest, countsOrdersAsTheCurrentVehiclePaysThem)
{
    expectCounts(
        {
            {"Job", "", 2},
            {"Job", R"("character": "bruno")", 0},
            {"Job", R"("coinAmount": 500, "coinComparison": ">=")", 1},
            {"Job", R"("xpAmount": 10, "xpComparison": "<")", 0},
            {"Job",
                R"("bud_types": [{"type": "any", "count": 11, "comparison": "=="}, {"type": "mint", "count": 5, "comparison": ">"}])",
                2},
            {"Job", R"("bud_types": [{"type": "lotus", "count": 1, "comparison": "<"}])", 0},
            {"TrashJob", R"("character": "olga")", 1},
            {"VehicleRental", R"("vehicleId": "any")", 1},
        },
        [&] {
            const auto job = make<JobInfo>();
            job->character = "olga";
            job->setCoinsReward(480);
            job->setExpReward(10);
            job->requirements = {{"mint", 6}, {"flour", 5}};
            globalEvents()->dispatch("JOB_STARTED", Value::record({{"jobInfo", job}}));
            player.vehicles()->rentVehicle(2); // It pays double.
            globalEvents()->dispatch("JOB_STARTED", Value::record({{"jobInfo", job}}));
            globalEvents()->dispatch("JOB_TRASHED", job);
            send("VEHICLE_CHANGED", R"("id": 1)");
        });
}

TEST_F(ConditionsTest, countsTradeAndMoves)
{
    expectCounts(
        {
            {"Buy", R"("itemId": "any_material", "sellerPlatformId": "zodav")", 15},
            {"Buy", R"("itemId": "any", "sellerPlatformId": "any")", 19},
            {"Buy", R"("itemId": "any", "sellerPlatformId": "any", "counts": "purchases")", 2},
            {"Buy", R"("itemId": "any", "sellerPlatformId": "any", "neighbours": "onceADay")", 10},
            {"Sell", R"("itemId": "any_bud", "saleLocation": "any")", 406},
            {"Sell", R"("itemId": "any", "saleLocation": "dispensary")", 405},
            {"Sell", R"("itemId": "any", "saleLocation": "any", "neighbours": "onceADay")", 16},
            {"DeruvadazePost", R"("itemId": "any_bud")", 1},
            {"MoveObject", R"("object": "any")", 1},
            {"MoveObject", R"("object": "any_building")", 0},
        },
        [&] {
            send("BOUGHT_ITEM", R"("sellerPlatformId": "zodav", "itemId": "wood", "amount": 15)");
            send("BOUGHT_ITEM", R"("sellerPlatformId": "amy", "itemId": "wood", "amount": 4, "isRepeated": true)");
            send("SOLD_ITEM", R"("itemId": "mint", "amount": 6, "saleLocation": "jobBoard")");
            send("SOLD_ITEM", R"("itemId": "flour", "amount": 5, "saleLocation": "dispensary", "isRepeated": true)");
            send("SOLD_ITEM", R"("itemId": "mint", "amount": 400, "saleLocation": "dispensary")");
            send("DERUVADAZE_AD_POSTED", R"("itemId": "flour", "quantity": 30)");
            send("OBJECT_MOVED", R"("key": "bench", "type": "decoration", "moved": true, "isNew": false)");
            send("OBJECT_MOVED", R"("key": "bench", "type": "decoration", "moved": true, "isNew": true)");
            send("OBJECT_MOVED", R"("key": "mill", "type": "building", "moved": false, "isNew": false)");
        });
    EXPECT_EQ(build("Sell", R"("itemId": "mint", "saleLocation": "jobBoard")")->itemName(), "mint");
    EXPECT_EQ(build("Sell", R"("itemId": "mint", "saleLocation": "any")")->itemName(), "");
}

TEST_F(ConditionsTest, creditsTheObstaclesThatTheLandLacks)
{
    unlockLand("0"); // It has one bush.
    const auto bushes = watch("RemoveObstacle", R"("obstacle": "any_bush", "count": 3)");
    EXPECT_EQ(bushes->completeCount(), 2);
    EXPECT_TRUE(watch("RemoveObstacle", R"("obstacle": "any_tree", "count": 3)")->isSatisfied());
    globalEvents()->dispatch("OBSTACLE_REMOVED", player.homeIsometricGridInfo()->getMapItem("bush", 8, 2));
    EXPECT_TRUE(bushes->isSatisfied());
}

TEST_F(ConditionsTest, conditionsOnTheFarmNotifyWhenItChanges)
{
    unlockLand("0");
    player.addCurrency("coins", 500, {});
    player.addItemToStorage("wood", 3, {});
    const auto upgrade = [&](const Ref<IUpgradeIdentifier>& what) { player.upgradeInfo()->instantUpgrade(what); };
    const struct {
        const char* name;
        const char* params;
        std::function<void()> fulfil;
    } cases[] = {
        {"UnlockLand", R"("segment": "any")", [&] { player.setLevel(2), unlockLand("1"); }},
        {"PotCount", R"("plantId": "", "count": 2)",
            [&] { upgrade(make<UpgradeEquipmentIdentifier>("plot", 1, 1, findDefinition<UpgradeData>("plot1"))); }},
        {"PotCount", R"("plantId": "any")",
            [&] { player.plant(*PlantData::getPlantDataById("mint"), player.getPlotInfo(FloorIndex{0}, 0)); }},
        {"EquipmentLevel", R"("equipmentId": "growLight", "level": 2, "count": 0)",
            [&] { upgrade(make<UpgradeEquipmentIdentifier>("growLight", 0, 1)); }},
        {"Population", R"("count": 4)", [&] { player.setPopulation(4); }},
        {"PlantMastery", R"("plantId": "any", "level": 1)",
            [&] {
                while (player.getMasteryLevelForPlant("mint") < 1)
                    player.addPlantMastery("mint", 99);
            }},
        {"HasItem", R"("itemIds": ["mint"], "count": 2)", [&] { player.addBudToStash("mint", 3); }},
        {"HasCurrency", R"("itemIds": ["zizazuvi"], "count": 50)", [&] { player.addCurrency("zizazuvi", 50, {}); }},
        {"SetUsername", "", [&] { player.profileName = "Amy", send("USERNAME_SET", ""); }},
        {"Trophy", R"("trophyId": "gold", "count": 3)",
            [&] { player.karmaTrophies["gold"] = 3, send("TROPHY_COLLECTED", R"("trophyId": "gold", "count": 1)"); }},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(concat({each.name, " ", each.params}));
        const auto condition = watch(each.name, each.params);
        player.addExperience(1, "job");
        EXPECT_EQ(takeNotices(), 0);
        EXPECT_FALSE(condition->isSatisfied());
        each.fulfil();
        EXPECT_GT(takeNotices(), 0);
        EXPECT_EQ(condition->percentComplete(), 1);
        condition->deactivate();
    }
}

TEST_F(ConditionsTest, theItemPickedAmongSeveralIsSaved)
{
    const auto pick = [](double luck) {
        const FixedRandom<PlainRandom> random{luck};
        return build<HasItemCondition>("HasItem", R"("itemIds": ["mint", "wood"], "count": 4)");
    };
    const auto seed = Rndm::instance()->currentSeed();
    const Ref<HasItemCondition> first = pick(0.9), reloaded = pick(0.1);
    EXPECT_EQ(reloaded->itemObject()->id, "mint");
    reloaded->conditionInfo()->deserialize(first->conditionInfo()->serialize());
    EXPECT_EQ(reloaded->itemObject()->id, "wood");
    EXPECT_EQ(Rndm::instance()->currentSeed(), seed);

    EXPECT_FALSE(watch("HasItem", R"("itemIds": ["mint"])")->conditionInfo());
    EXPECT_THROW(build("HasItem", R"("itemIds": ["unicorn"])"), ArgumentError);
    EXPECT_THROW(build("HasCurrency", R"("itemIds": [])"), ArgumentError);
}

TEST_F(ConditionsTest, poolConditionsAskThePlayersState)
{
    player.setLevel(5);
    player.addBudToStash("mint", player.getStashCapacity());
    player.mysteryBox()->rewards.set("gem", {.count = 3, .time = CoreEngine::currentTime().seconds() - 100});
    for (const auto& [name, params, expected] : std::initializer_list<std::tuple<const char*, const char*, bool>>{
             {"LevelRange", R"("minLevel": 5, "maxLevel": 0)", true},
             {"LevelRange", R"("minLevel": 2, "maxLevel": 4)", false},
             {"ItemUnlocked", R"("item": "lotus")", true},
             {"ItemUnlocked", R"("item": "unicorn")", false},
             {"StashFull", "", false},
             {"StorageFull", "", true},
             {"MysteryBoxRewardInterval", R"("id": "gem", "intervalMax": 3, "intervalSeconds": 100)", false},
             {"MysteryBoxRewardInterval", R"("id": "gem", "intervalMax": 3, "intervalSeconds": 99)", true},
             {"MysteryBoxRewardInterval", R"("id": "gem", "intervalMax": 4, "intervalSeconds": 100)", true},
             {"SpiderMiteRewardInterval", R"("id": "gem", "intervalSeconds": 100)", true},
         })
        EXPECT_EQ(build<Condition>(name, params)->isSatisfied(), expected) << name << " " << params;
}

TEST_F(ConditionsTest, theGizmoTutorialWaitsForTheChestTutorialAndACard)
{
    player.setLevel(2);
    const auto condition = watch<Condition>("LevelRangeAndGizmoUpgrade", R"("minLevel": 2)");
    player.addCards("sprinkler", 1);
    EXPECT_FALSE(condition->isSatisfied());
    TutorialManager::instance()->deserialize(parseJson(R"({"completedTutorialKeys": ["gachaChestTutorial"]})"));
    send("TUTORIAL_COMPLETE", "");
    EXPECT_EQ(takeNotices(), 1);
    EXPECT_TRUE(condition->isSatisfied());
    player.addGizmoInfoByKey("sprinkler");
    EXPECT_TRUE(condition->isSatisfied()) << "it needs a place";
    as<GizmoTileInfo>(player.homeIsometricGridInfo()->addMapItem("sprinkler", 1, 1))
        ->setInstanceId(player.gizmos()->getByDataId("sprinkler")->instanceId());
    EXPECT_FALSE(condition->isSatisfied());
}

TEST(ObstacleAchievement, isCompleteWithTheLastObstacleOfTheGame)
{
    SmallWorld world(GameContent::read().settings);
    world.load(GameContent::read().newPlayer.copy());
    const Ref<HomeScreenIsometricGridInfo> map = world.player->homeIsometricGridInfo();
    const Ref<AchievementManager> achievements = AchievementManager::instance();
    achievements->deserialize({});
    const auto reached = [&] {
        for (const Ref<AchievementInfo>& each : achievements->activeAchievements())
            if (each->currentCondition()->iconName() == "bush2Icon")
                return each->tierNumber();
        return -1;
    };
    int cleared = 0;
    std::vector<int> clearedAtTier;
    const auto clearAll = [&] {
        for (const Ref<IsometricTileInfo>& tile : std::vector(map->tileList()))
            if (const Ref<ObstacleTileInfo> obstacle = as<ObstacleTileInfo>(tile); obstacle && obstacle->isStanding()) {
                obstacle->announceRemoval();
                ++cleared;
                if (reached() > static_cast<int>(clearedAtTier.size()))
                    clearedAtTier.push_back(cleared);
            }
    };
    clearAll();
    while (!map->lockedLandSegments().empty()) {
        map->unlockLand(map->lockedLandSegments().front());
        clearAll();
    }
    EXPECT_EQ(clearedAtTier, (std::vector{5, 20, cleared}));
}

TEST(ConditionTexts, readWellWithTheGamesContent)
{
    SmallWorld world(GameContent::read().settings);
    const struct {
        const char* name;
        const char* params;
        const char* icon;
        const char* text;
    } cases[] = {
        {"SpendCurrency", R"("currencyType": "any", "source": "plantSeed", "amount": 2000)", "CoinsPack1",
            "Spend 2,000 Coins or Zizazuvi on seeds"},
        {"EarnCurrency", R"("currencyType": "guano", "source": "levelUp", "count": 5)", "GuanoRewardIcon",
            "Earn 5 Guano"},
        {"Experience", R"("source": "job", "count": 2000)", "xpLeaf", "Earn 2,000 XP from orders"},
        {"Reward", R"("itemId": "any_bud", "source": "collectContraption", "contraption": "mill", "count": 4)",
            "millLvl1Icon", "Collect 4 of any product from production"},
        {"SlackerCollect", R"("slacker": "any")", "SlackerIcon", "Collect from slackers"},
        {"PlantSeed", R"("plantId": "mystery_seed", "count": 2)", "mystery_seed", "Plant 2 mystery seeds"},
        {"PlantSeed", R"("plantId": "mysterySeed")", "mystery_seed", "Plant a mystery seed"},
        {"Harvest", R"("plantId": "bragflower", "count": 25)", "bragflower", "Harvest 25 Bragflowers"},
        {"Tool", R"("toolType": "PLANT_HELP_OFFERED", "plantId": "any")", "mark_help", "Water a plant on another farm"},
        {"Happiness", R"("plantId": "wheatever", "count": 3)", "HappinessMeterSmile",
            "Make 3 Wheatever plants fully happy"},
        {"RunContraption", R"("contraption": "mill")", "millLvl1Icon", "Start the Mill"},
        {"RunGizmo", R"("gizmo": "any")", "GizmoIcon", "Run a gizmo"},
        {"InputResource", R"("source": "inputContraption", "targetId": "mill", "itemId": "coins", "count": 8)",
            "CoinsPack1", "Feed 8 Coins to the Mill"},
        {"InputResource", R"("source": "inputContraption", "targetId": "mill", "itemId": "bragflower", "count": 8)",
            "bragflower", "Feed 8 Bragflowers to the Mill"},
        {"Resupply", R"("source": "resupplyWorker", "itemId": "any")", "ResupplyButton", "Tidy up or treat a slacker"},
        {"AssignWorker", R"("worker": "any", "assignment": "dairy")", "dairyLvl1Icon",
            "Put a worker to work in the Dairy"},
        {"Job",
            R"("xpAmount": 20, "xpComparison": ">", "bud_types": [{"type": "any", "count": 9, "comparison": "<="}])",
            "van4Icon", "Send off orders with more than 20 XP and at most 9 items"},
        {"WorkerJob", R"("worker": "bus_stop", "count": 2)", "HitchSignIcon",
            "Grant 2 wishes to a worker from the bus stop"},
        {"TrashJob", R"("character": "zodav")", "TrashIcon", "Trash an order from Zodav"},
        {"VehicleRental", R"("vehicleId": "any")", "GarageIcon", "Rent a Vehicle"},
        {"Buy", R"("itemId": "any_material", "sellerPlatformId": "zodav", "count": 20)", "QuestIcon",
            "Buy 20 materials from Zodav"},
        {"Sell", R"("itemId": "butter", "saleLocation": "jobBoard", "count": 6)", "butter",
            "Sell 6 Slabs of Butter at the job board"},
        {"Sell", R"("itemId": "any", "saleLocation": "any", "count": 5)", "QuestIcon", "Sell goods anywhere"},
        {"Trash", R"("itemId": "any", "count": 3)", "TrashIcon", "Trash 3 things from your stash or barn"},
        {"RemoveObstacle", R"("obstacle": "any_tree")", "pine2Icon", "Clear away: trees"},
        {"VideoAd", R"("count": 2)", "televisionIcon", "Watch 2 videos"},
        {"Trophy", R"("trophyId": "gold")", "TrophyGold_Icon", "Win a trophy: Gold"},
        {"EquipmentLevel", R"("equipmentId": "mill", "level": 1)", "millLvl1Icon", "Build the Mill"},
        {"EquipmentLevel", R"("equipmentId": "vehicle", "level": 6)", "jobBoardIcon",
            "Upgrade the job board to 8 orders"},
        {"UnlockLand", R"("segment": "segment5")", "LandIcon", "Buy Mosquito Meadow"},
        {"PlantMastery", R"("plantId": "any", "level": 2)", "HarvestTool", "Reach mastery 2 with any plant"},
    };
    std::set<std::string> sprites;
    for (const auto& file : std::filesystem::recursive_directory_iterator(projectFile("content/sprites")))
        sprites.insert(file.path().stem());
    for (const auto& each : cases) {
        const auto condition = build(each.name, each.params);
        EXPECT_TRUE(sprites.contains(each.icon)) << each.icon;
        EXPECT_EQ(condition->iconName(), each.icon) << each.name;
        EXPECT_EQ(condition->actionText(), each.text);
    }
}
