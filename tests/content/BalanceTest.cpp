// What things cost and bring, measured by the game's own rules. content/README.md has the measure behind the numbers,
// and tools/balance shows what they do to a player.

#include "backend/Chests.h"
#include "tests/support/farmer/careers.h"
#include "tests/support/GameContent.h"
#include "tests/support/ProjectFiles.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/core/social/Trade.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/growOp/SpiderMiteInfo.h"
#include "zezuvuro/data/serialization/jobs/jobRules.h"
#include "zezuvuro/data/serialization/quests/QuestInfo.h"
#include "zezuvuro/data/serialization/rewards/MysteryBoxInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/static/ContraptionData.h"
#include "zezuvuro/data/static/DecorationData.h"
#include "zezuvuro/data/static/GizmoData.h"
#include "zezuvuro/data/static/LandSegmentData.h"
#include "zezuvuro/data/static/MysteryBoxData.h"
#include "zezuvuro/data/static/ObstacleData.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/data/static/PlayerLevelData.h"
#include "zezuvuro/data/static/UpgradeData.h"
#include "zezuvuro/data/static/VehicleData.h"
#include "zezuvuro/data/static/WorkerTaskData.h"
#include "zezuvuro/rules/Shortfall.h"
#include "zezuvuro/rules/sowing.h"
#include "zezuvuro/rules/tending.h"
#include "zezuvuro/rules/UpgradeCosts.h"
#include "zezuvuro/ui/screen/store/shopping.h"

#include <gtest/gtest.h>

#include <numeric>

using namespace zezuvuro;

namespace {

constexpr int levelOfMarket = 8; ///< From here on, orders are the best price for what they ask.

struct Balance : testing::Test {
    SmallWorld world{GameContent::read().settings};
    Ref<PlayerInfo> player = world.player;
    const int lastLevel = PlayerLevelData::getMaxLevel();
};

/// The keen player's whole game, played once for all tests of a process.
const std::vector<LevelPlayed>& keenCareer()
{
    static const std::vector<LevelPlayed> career = playAllLevels(QuickFarmer::Care::keen);
    return career;
}

struct BalanceInPlay : testing::Test {
    const std::vector<LevelPlayed>& career = keenCareer(); // Before the world, since there can be one at a time.
    SmallWorld world{GameContent::read().settings};
};

// Plants

struct Harvest {
    double minutes = 0;
    double coins = 0; ///< With the seed paid.

    double perMinute() const { return coins / minutes; }
};

struct PlantBalance : Balance {
    Ref<PlotInfo> plot = player->getPlotInfo(FloorIndex(0), 0);

    /// The best light and pump that the level allows.
    void reachLevel(int level)
    {
        player->setLevel(level);
        while (plot->growLightLevel() < UpgradeData::getMaxLevelForPlayer("growLight", 0))
            plot->upgradeGrowLight();
        while (plot->waterPumpLevel() < UpgradeData::getMaxLevelForPlayer("waterPump", 0))
            plot->upgradeWaterPump();
    }

    /// The average of some harvests.
    Harvest grow(const PlantData& plant, int mastery, bool isWatered)
    {
        constexpr int harvests = 12;
        Harvest average;
        for (int i = 0; i < harvests; ++i) {
            const double start = CoreEngine::currentTime().seconds();
            player->plant(plant, plot);
            while (!plot->canHarvestPlant()) {
                world.pass(isWatered ? plot->waterTimeRemainingInSeconds() : plot->growTimeRemainingInSeconds());
                if (isWatered)
                    waterPlant(plot);
            }
            average.minutes += (CoreEngine::currentTime().seconds() - start) / 60 / harvests;
            const int worth =
                plant.yieldType == "buds" ? plant.productItemData()->coinSaleValue : plant.yieldQuantityPerType;
            average.coins += (plot->finalYield() * worth - plant.getCost(mastery)) * 1.0 / harvests;
            plot->removePlant();
        }
        world.forget();
        return average;
    }
};

} // namespace

TEST_F(PlantBalance, eachPlantHasADayOnWhichItIsTheRightChoice)
{
    std::vector<Ref<PlantData>> plants = PlantData::getSortedPlantData();
    std::erase_if(plants, [&](const Ref<PlantData>& plant) {
        return plant->isMysterySeed || plant->unlockLevel > lastLevel || !ItemData::getItemData(plant->key());
    });
    for (int mastery = 0; mastery < 4; ++mastery) {
        for (const Ref<PlantData>& plant : plants)
            while (player->getMasteryLevelForPlant(plant->key()) < std::min(mastery, plant->getMaxMasteryLevel()))
                player->addPlantMastery(plant->key(), 999);
        for (std::size_t newest = 1; newest < plants.size(); ++newest) {
            reachLevel(plants[newest]->unlockLevel);
            const Harvest alone = grow(*plants[newest], mastery, false), watered = grow(*plants[newest], mastery, true);
            for (std::size_t earlier = 0; earlier < newest; ++earlier) {
                SCOPED_TRACE(concat({plants[newest]->key(), " and ", plants[earlier]->key(), " at mastery ", mastery}));
                const Harvest otherAlone = grow(*plants[earlier], mastery, false);
                const Harvest otherWatered = grow(*plants[earlier], mastery, true);
                EXPECT_EQ(alone.minutes > otherAlone.minutes, alone.coins > otherAlone.coins)
                    << "Left alone, the one that takes longer brings less: " << alone.coins << " and "
                    << otherAlone.coins << " coins.";
                EXPECT_TRUE(alone.coins > otherAlone.coins || watered.coins > otherWatered.coins
                    || watered.perMinute() > otherWatered.perMinute())
                    << "The later one is worse at everything.";
            }
        }
    }
}

// Orders and goods

TEST_F(Balance, ordersPayMoreThanTheDispensary)
{
    for (int level = levelOfMarket; level <= lastLevel; ++level) {
        player->setLevel(level);
        double bestSale = 0;
        for (const Ref<UpgradeData>& dispensary : UpgradeData::getAllData("dispensary"))
            if (dispensary->unlockLevel <= level)
                bestSale = std::max(bestSale, dispensary->sellMultiplier);
        for (int i = 0; i < 100; ++i) {
            const Ref<JobInfo> order = generateNewJob();
            double worth = 0;
            for (const auto& [item, quantity] : order->requirements)
                worth += ItemData::getItemData(item)->coinSaleValue * quantity;
            ASSERT_GT(order->coinsReward(), worth * bestSale) << "at level " << level;
        }
    }
}

TEST(Careers, ordersBringMostCoins)
{
    for (std::size_t level = levelOfMarket; level <= keenCareer().size(); ++level)
        EXPECT_GE(keenCareer()[level - 1].account.shareOfOrders(), 0.5) << "at level " << level;
}

TEST_F(BalanceInPlay, goodsAreWorthTheirInputsAndTheirTime)
{
    constexpr double coinsPerMinuteAndLevel = 4;
    ASSERT_FALSE(career.empty());
    const double bonusOfAWorker = career.back().bonusOfAWorker;
    for (const Ref<ContraptionData>& building : ContraptionData::getBuildings()) {
        const int products = building->getTotalSlotCount() - 1;
        double bestExperience = 0;
        for (int slot = 0; slot < products; ++slot) {
            const Ref<UpgradeData> level = building->getProductSlot(slot);
            const ContraptionProductSlotData& product = level->product.value();
            const auto worthOf = [](const ContraptionItemData& goods) {
                return ItemData::getItemData(goods.itemIds.front())->coinSaleValue * goods.quantity();
            };
            double gain = worthOf(product.output);
            for (const ContraptionItemData& input : product.inputs)
                gain -= worthOf(input);
            const double minutes = product.runTime / 60.0;
            SCOPED_TRACE(product.output.itemIds.front());
            const double usualGain = coinsPerMinuteAndLevel * level->unlockLevel * minutes;
            EXPECT_GE(gain, usualGain / 2);
            EXPECT_LE(gain, usualGain * 2);

            const double experience = (product.xp + products * bonusOfAWorker) / minutes;
            EXPECT_GE(experience, bestExperience)
                << "An earlier product of the " << building->key() << " brings more experience in a minute.";
            bestExperience = std::max(bestExperience, experience);
        }
    }
}

// Gems, and what one pays for

namespace {

double goodsOf(const PurchasableItemData& pack)
{
    return pack.goods().front()->quantity();
}

/// The packs of coins that can be bought at the player's level.
std::vector<Ref<PurchasableItemData>> openPacks()
{
    std::vector<Ref<PurchasableItemData>> packs = PurchasableItemManager::instance()->getCategoryItems("coins");
    std::erase_if(packs, [](const Ref<PurchasableItemData>& pack) {
        return !isOnShelf(*pack) || !pack->clientData->isUnlockLevelMet();
    });
    return packs;
}

double coinsForAZizazuvi()
{
    const Ref<PurchasableItemData> pack = openPacks().at(0);
    return goodsOf(*pack) / pack->price();
}

} // namespace

TEST_F(Balance, zizazuviAndCoinsCannotBeTurnedIntoEachOtherForAGain)
{
    double lastRate = 0;
    for (int level = 1; level <= lastLevel; ++level) {
        SCOPED_TRACE(concat({"at level ", level}));
        player->setLevel(level);
        ASSERT_EQ(openPacks().size(), 1U);
        const double rate = coinsForAZizazuvi();
        EXPECT_GE(rate, lastRate);
        lastRate = rate;
        for (const Ref<ObstacleData>& obstacle : allDefinitions<ObstacleData>())
            if (obstacle->removalReward == "zizazuvi" && obstacle->unlockLevel <= level)
                EXPECT_LE(obstacle->removalRewardQuantityMax * rate, obstacle->getUpgradeCost()) << obstacle->key();
    }
}

TEST_F(Balance, missingCoinsCostAsMuchAsInTheStore)
{
    for (const Ref<ItemData>& item : allDefinitions<ItemData>())
        if (item->isMaterial())
            player->addItemToStorage(item->key(), 100, {});
    for (int level = 1; level <= lastLevel; ++level) {
        player->setLevel(level);
        const double rate = coinsForAZizazuvi();
        EXPECT_EQ(Shortfall({{"coins", 10 * rate}}).price(), 10) << "at level " << level;
        for (const Ref<PlantData>& seed : PlantData::getSortedPlantData()) {
            const MissingCoins missing = MissingCoins::forSeed(*seed);
            EXPECT_LE(missing.bought, missing.zizazuvi * rate) << seed->key() << " at level " << level;
            EXPECT_LT(missing.bought - missing.missing, coinsPerZizazuvi()) << seed->key() << " costs one too many.";
        }
        for (const Ref<UpgradeData>& upgrade : allDefinitions<UpgradeData>()) {
            if (upgrade->unlockLevel > level)
                continue;
            const UpgradeCosts costs(*upgrade);
            EXPECT_LE(costs.coins(), costs.buyOutPrice() * rate) << upgrade->key() << " at level " << level;
            EXPECT_LE(costs.coins(), costs.instantPrice() * rate) << upgrade->key() << " at level " << level;
        }
    }
}

TEST_F(Balance, packsOfCoinsKeepPaceWithWhatPlayBrings)
{
    constexpr int firstLevel = 4; // Below, a zizazuvi is worth the least that there is.
    for (int level = firstLevel; level <= lastLevel; ++level) {
        player->setLevel(level);
        EXPECT_GE(coinsForAZizazuvi(), 0.6 * level * level) << "at level " << level;
    }
}

TEST_F(Balance, decorationsSellForAThirdOfTheirPriceAndShowpiecesForATenth)
{
    constexpr int showpiece = 100000; // Saved for, and not to be turned back into coins.
    for (const Ref<PurchasableItemData>& product : PurchasableItemManager::instance()->getCategoryItems("decoration")) {
        const auto decoration = findDefinition<DecorationData>(product->goods().front()->item);
        if (decoration->key() == "golden_gnome") // Beginners get one, so it must not make them rich.
            continue;
        const double share = product->price() < showpiece ? 1.0 / 3 : 0.1;
        EXPECT_NEAR(decoration->sellValue, product->price() * share, 0.01 * product->price()) << decoration->key();
    }
}

TEST_F(Balance, theNextLevelOfAGizmoIsWorthItsCards)
{
    for (const Ref<GizmoData>& gizmo : allDefinitions<GizmoData>()) {
        double last = 0;
        for (int level = 1; level <= gizmo->getMaxLevel(); ++level) {
            const Ref<GizmoLevelData> data = gizmo->getLevelData(level);
            const double perHour = data->output()->quantity() * 3600.0 / data->collectDelay;
            EXPECT_GE(perHour * 1.001, last * 4 / 3) << gizmo->key() << " at level " << level;
            last = perHour;
        }
    }
}

TEST_F(Balance, halfAnHourADayBringsEachGizmoToItsLastLevelWithinAYear)
{
    constexpr int years = 30; // Luck evens out.
    std::map<std::string, double> cardsAYear;
    backend::Chests chests(parseJson(device::readFile(projectFile("content/chests.json"))));
    const auto open = [&](const char* chest, int timesAYear) {
        for (int i = 0; i < timesAYear * years; ++i)
            for (const Value& prize : chests.open(chest).items())
                if (toText(prize["type"]) == "card")
                    cardsAYear[toText(prize["item"])] += toNumber(prize["quantity"]) / years;
    };
    open("grandmas_trunk", 3 * 365); // For the coins of such a day at the last level.
    open("pirate_chest", 36);        // For its zizazuvi.
    for (const Ref<GizmoData>& gizmo : allDefinitions<GizmoData>()) {
        int cards = 0;
        for (int level = 0; level < gizmo->getMaxLevel(); ++level)
            cards += gizmo->getUpgradeRequirementsForLevel(level)->cards;
        EXPECT_GT(cardsAYear[gizmo->gizmoId()], cards) << gizmo->key();
    }
}

/// Speeding up a building costs far less anyway. Of gizmos and slackers, only those that are fed can be sped up.
TEST_F(Balance, endingAWaitCostsHardlyMoreThanWhatItBrings)
{
    const auto expectFairPrice = [&](int level, double seconds, double pricePerSecond, const AwardData& product) {
        player->setLevel(level);
        const int worth = InputResourceData::getSpeedBuyPotbuckCost(product.type(), product.item, product.quantity());
        EXPECT_LE(std::ceil(seconds * pricePerSecond), std::max(1.0, 1.5 * worth)) << product.item;
    };
    for (const Ref<GizmoData>& gizmo : allDefinitions<GizmoData>())
        for (int level = 1; gizmo->gizmoType == "contraption" && level <= gizmo->getMaxLevel(); ++level) {
            const Ref<GizmoLevelData> data = gizmo->getLevelData(level);
            expectFairPrice(gizmo->unlockLevel, data->collectDelay, data->speedUp, *data->output());
        }
    for (const Ref<WorkerData>& worker : allDefinitions<WorkerData>())
        if (const SlackerData& slacker = worker->slackerData; slacker.slackerType == "contraption")
            expectFairPrice(worker->unlockLevel, slacker.runTime, slacker.speedUp,
                {slacker.itemType, slacker.itemId, slacker.itemAmount});
}

TEST_F(BalanceInPlay, aRentalThatIsUsedAllTheTimeBringsTwiceItsPrice)
{
    constexpr double secondsOfTouches = 10; ///< Between two trips.
    const Ref<VehicleData> van = VehicleData::getVehicleById(VehicleInfo::vanId);
    for (const Ref<PurchasableItemData>& product : PurchasableItemManager::instance()->getCategoryItems("vehicle")) {
        const Ref<VehicleData> rental = VehicleData::getVehicleById(toInt(Value(product->clientData->itemId)));
        const int level = product->clientData->unlockLevel;
        ASSERT_LE(level, std::ssize(career));
        world.player->setLevel(level);
        const QuickFarmer::Account& account = career[static_cast<std::size_t>(level - 1)].account;
        const double coinsOfAnOrder = account.coinsFrom.at("job") / account.deeds.at("deliver an order");
        const auto earnings = [&](const VehicleData& vehicle) {
            const double trips = rental->rentalTime / (vehicle.jobTime + secondsOfTouches);
            return trips * coinsOfAnOrder * vehicle.coinMultiplier;
        };
        const double gain = earnings(*rental) - earnings(*van);
        const double price = product->price() * (product->currency() == "coins" ? 1 : coinsForAZizazuvi());
        EXPECT_GE(gain, 2 * price) << rental->assetName;

        const double usualCoins = account.coinsFrom.at("job") / account.seconds * rental->rentalTime;
        EXPECT_GE(usualCoins * (rental->coinMultiplier - 1), price)
            << rental->assetName << ": mostly, orders wait for goods and not for the van.";
    }
}

TEST_F(PlantBalance, guanoTurnsNoZizazuviIntoMoreCoinsThanTheStore)
{
    const Ref<PurchasableItemData> bags = PurchasableItemManager::instance()->getCategoryItems("guano").at(0);
    const auto expectFairPrice = [&](const PlantData& plant, int mastery) {
        player->plant(plant, plot);
        const double zizazuvi = plot->getGuanoRequiredToFinish() * bags->price() / goodsOf(*bags);
        plot->removePlant();
        EXPECT_LE(grow(plant, mastery, true).coins / zizazuvi, coinsForAZizazuvi())
            << plant.key() << " at level " << player->level() << " and mastery " << mastery;
    };
    std::vector<Ref<PlantData>> plants = PlantData::getSortedPlantData();
    std::erase_if(plants, [](const Ref<PlantData>& plant) { return plant->isMysterySeed; });
    for (int level = 5; level <= lastLevel; ++level) {
        reachLevel(level);
        for (const Ref<PlantData>& plant : plants)
            if (plant->unlockLevel <= level)
                expectFairPrice(*plant, 0);
    }
    for (const Ref<PlantData>& plant : plants) {
        while (player->getMasteryLevelForPlant(plant->key()) < plant->getMaxMasteryLevel())
            player->addPlantMastery(plant->key(), 999);
        expectFairPrice(*plant, plant->getMaxMasteryLevel());
    }
}

/// Quests ask for mites. If all has ripened meanwhile, the wait for one begins with the start of the game.
TEST_F(PlantBalance, aMiteMayComeToWhoeverLooksInForAMinuteAndAHalf)
{
    const FixedRandom<PlainRandom> luck{0};
    player->setLevel(lastLevel);
    player->homeSpiderMites()->init(); // As each start does.
    plot->setPlant("bossy_basil");
    world.pass(90);
    EXPECT_TRUE(plot->spiderMiteSpawned);
}

TEST_F(Balance, mitesOfAnotherFarmPayLessThanPlay)
{
    constexpr int rounds = 12, walksInARound = 60;
    constexpr double secondsOfAWalk = 5; ///< From the map to the greenhouse, or back.
    player->setLevel(lastLevel);
    const auto neighbour = make<PlayerInfo>();
    neighbour->addGrowOpFloor();
    const Ref<GrowOpFloorInfo> floor = neighbour->getGrowOpFloor(FloorNumber(1));
    while (floor->plotList().size() < 15)
        floor->appendPlot();
    CoreEngine::beginVisit(neighbour);
    const double coins = player->coins();
    for (int round = 0; round < rounds; ++round) {
        for (const Ref<PlotInfo>& plot : floor->plotList())
            plot->setPlant("night_lavender");
        for (int walk = 0; walk < walksInARound; ++walk) {
            globalEvents()->dispatch(Events::CURRENT_FARM_CHANGED);
            world.pass(secondsOfAWalk);
        }
        for (const Ref<PlotInfo>& plot : floor->plotList())
            if (squashSpiderMite(plot))
                takeMiteReward(plot);
    }
    CoreEngine::endVisit();
    const double minutes = rounds * walksInARound * secondsOfAWalk / 60;
    EXPECT_LT((player->coins() - coins) / minutes, 15 * lastLevel) << "Play brings so much in a minute.";
}

// Gifts, visitors and neighbours

TEST_F(Balance, aSuitcaseHoldsMoreThanTheThanksForAVisit)
{
    constexpr int firstLevel = 6; // Earlier, neighbours give a handful.
    const double coinsOfTwoMinutes = 2 * 15;
    for (int level = firstLevel; level <= lastLevel; ++level) {
        player->setLevel(level);
        for (int i = 0; i < 50; ++i)
            if (const Ref<AwardData> prize = player->mysteryBox()->getMysteryBoxReward("dailyReward_1-6");
                prize->item == "coins")
                ASSERT_GE(prize->quantity(), coinsOfTwoMinutes * level) << "at level " << level;
    }
}

TEST_F(Balance, cardsComeWithTheirGizmosAndNoneBeforeTheCollectionOpens)
{
    const Value chests = parseJson(device::readFile(projectFile("content/chests.json")));
    const auto cardsOfTheDay = [] {
        return make<MysteryBoxRewardPool>(MysteryBoxRewardPoolData::getPoolDataById("daily_card"))
            ->getAllAvailableEntryIds();
    };
    for (const Ref<GizmoData>& gizmo : GizmoData::getAvailableGizmos()) {
        player->setLevel(gizmo->unlockLevel);
        std::set<std::string> found;
        for (const std::string& prize : cardsOfTheDay())
            found.insert(MysteryBoxRewardData::getMysteryBoxRewardData(prize)->item);
        for (const Ref<GachaChestData>& chest : allDefinitions<GachaChestData>())
            if (chest->unlockLevel <= gizmo->unlockLevel)
                for (const Value& slot : chests[chest->key()].items())
                    for (const Value& prize : slot.items())
                        found.insert(toText(prize["item"]));
        EXPECT_TRUE(found.contains(gizmo->gizmoId())) << gizmo->key() << " at level " << gizmo->unlockLevel;
    }
    player->setLevel(GizmoData::getLowestGizmoUnlockLevel() - 1);
    EXPECT_TRUE(cardsOfTheDay().empty()) << "Its mark would stand on a locked button.";
}

TEST_F(Balance, dezosMaterialsCostNoMoreThanZodavs)
{
    const Ref<WorkerData> dezo = WorkerData::getWorkerById(WorkerData::dezoId);
    for (int level = 10; level <= lastLevel; ++level) {
        player->setLevel(level);
        for (int i = 0; i < 50; ++i) {
            const Value step = WorkerTaskData::generateJobChain(*dezo)->questData()->getStep(0);
            const Value wanted = step["completeConditions"][0]["args"][0], award = step["awards"][0];
            const int paid =
                ItemData::getItemData(toText(wanted["itemIds"][0]))->coinSaleValue * toInt(wanted["count"]);
            const Ref<ItemData> material = ItemData::getItemData(toText(award["item"]));
            ASSERT_GT(toInt(wanted["count"]), 0);
            ASSERT_LE(paid, Trade::priceWithTax(*material, material->coinSaleValue) * toInt(award["quantity"]))
                << material->key() << " at level " << level;
        }
    }
}

TEST_F(Balance, goodsThatGoToAndFroWinNoContest)
{
    player->addCurrency("coins", 100'000, {});
    player->dispensary()->addSlot();
    const Ref<DispensarySlotInfo> shelf = player->dispensary()->slots().front();
    const auto passToAndFro = [&](int times) {
        const double before = player->karma();
        while (times-- > 0) {
            Trade::receive(
                Value::record({{"itemId", "flour"}, {"quantity", 10}, {"price", 80}, {"sellerPlatformId", "7"}}));
            Trade::putOnSale(0, {.item = ItemData::getItemData("flour"), .quantity = 10, .price = 80});
            shelf->sellTo("7", "Olga", "");
            Trade::collect(*shelf);
        }
        return player->karma() - before;
    };
    const Value calendar = parseJson(device::readFile(projectFile("content/contests.json")));
    for (int id = 0; const Value& contest : calendar["contests"].items()) {
        SCOPED_TRACE(toText(contest["remark"]));
        Value data = contest.copy();
        data.set("contest", Value::record({{"contestId", id++}}));
        data.set("resetContest", true);
        KarmaManager::instance()->updateContest(data);
        const double ofOneDay = passToAndFro(1);
        EXPECT_EQ(passToAndFro(5), 0);
        world.pass(24 * 60 * 60 + 1);
        EXPECT_EQ(passToAndFro(1), ofOneDay);
        world.pass(24 * 60 * 60 + 1);
    }
}

// Land and quests

TEST_F(Balance, whatLiesOnNewLandCanBeClearedAtOnce)
{
    for (const Ref<LandSegmentData>& land : allDefinitions<LandSegmentData>())
        for (const LandSegmentData::Item& item : land->mapItems)
            if (const auto obstacle = findDefinition<ObstacleData>(item.staticDataKey);
                obstacle && land->unlockLevel > 0)
                EXPECT_LE(obstacle->unlockLevel, land->unlockLevel) << item.staticDataKey << " on " << land->name;
}

TEST_F(Balance, noQuestAsksAgainForWhatANewBuildingLeadsTo)
{
    constexpr std::string_view oneBreath[] = {"RaccoonCondition", "WorkerJobCondition", "AssignWorkerCondition",
        "DeruvadazePostCondition", "RunContraptionCondition", "SellCondition"};
    const auto isOnlyBuilding = [](const Value& step) {
        for (const Value& condition : step["completeConditions"].items())
            if (!toText(condition["classType"]).ends_with("EquipmentLevelCondition"))
                return false;
        return true;
    };
    for (const Ref<QuestData>& quest : allDefinitions<QuestData>())
        for (int step = 1; step < quest->numSteps(); ++step)
            for (const Value& condition : quest->getStep(step)["completeConditions"].items()) {
                const std::string kind = toText(condition["classType"]);
                const bool isDoneAtOnce = toInt(condition["args"][0]["count"]) == 1
                    && std::ranges::any_of(oneBreath, [&](std::string_view each) { return kind.ends_with(each); });
                EXPECT_FALSE(isDoneAtOnce && isOnlyBuilding(quest->getStep(step - 1)))
                    << kind << " in step " << step << " of " << quest->key();
            }
}

/// Chains of limited time come again for as long as somebody plays, also at the last level.
TEST_F(Balance, noStepOfAChainPaysOnlyExperience)
{
    for (const Ref<QuestData>& quest : allDefinitions<QuestData>())
        for (int step = 0; quest->isLimitedTime() && step < quest->numSteps(); ++step)
            EXPECT_NE(quest->getStep(step)["awards"][0]["item"], Value("xp")) << quest->key() << ", step " << step;
}

// What the numbers do to a player

TEST(Careers, allLevelsAreWithinReachAndBringSomethingNew)
{
    const int lastLevel = [] {
        const SmallWorld world(GameContent::read().settings);
        return PlayerLevelData::getMaxLevel();
    }();
    EXPECT_EQ(std::ssize(keenCareer()), lastLevel - 1);
    EXPECT_EQ(std::ssize(playAllLevels(QuickFarmer::Care::careless)), lastLevel - 1);
    for (int level = 2; level <= lastLevel; ++level)
        EXPECT_FALSE(newsOf(level).empty()) << "Nothing is new at level " << level << ".";
}

TEST(Careers, noStageOfTheGameGetsLonger)
{
    struct Stage {
        std::size_t lastLevel;
        double usualMinutes; ///< Make it less when play gets shorter.
    };
    // Luck alone makes single levels up to twice as long; over these stages, it evens out.
    constexpr Stage stages[] = {{5, 23}, {10, 110}, {19, 1580}};
    const std::vector<double> minutes = averageMinutes(QuickFarmer::Care::keen);
    ASSERT_GE(minutes.size(), std::end(stages)[-1].lastLevel);
    for (auto next = minutes.begin(); const auto& [lastLevel, usualMinutes] : stages) {
        const auto end = minutes.begin() + static_cast<std::ptrdiff_t>(lastLevel);
        EXPECT_LE(std::accumulate(std::exchange(next, end), end, 0.0), 1.1 * usualMinutes)
            << "up to level " << lastLevel;
    }
}

TEST(Careers, contestsAskForWhatPlayersCanEarn)
{
    const Value calendar = parseJson(device::readFile(projectFile("content/contests.json")));
    const std::vector<Contestant> contestants = trainContestants();
    for (const Value& contest : calendar["contests"].items())
        for (const Routine& routine : routines) {
            std::vector<Karma> earned;
            for (const Contestant& contestant : contestants)
                earned.push_back(playContest(contestant, contest, toNumber(calendar["lengthHours"]), routine));
            const int fair = fairKarma(earned);
            EXPECT_NEAR(toNumber(contest["tiers"][routine.tier]["minKarma"]), fair, 0.4 * fair)
                << toText(contest["remark"]) << ", " << routine.tier;
        }
}
