// Once is once: each button that gives, places, hires, sells or pays is pressed again while its first time still waits
// for a place, a show or an answer: in its screen opened anew, and in every other place that offers the same. What the
// farm and the purse then hold is what one time gives. A new button of this kind is a row in a table below.
#include "tests/support/Holdings.h"
#include "tests/support/MapWorld.h"
#include "tests/support/OtherPlayer.h"
#include "tests/support/QuestWorld.h"
#include "zezuvuro/core/quests/JobChainManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/store/CornerStoreManager.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/quests/QuestInfo.h"
#include "zezuvuro/data/serialization/upgrade/RemoveObstacleIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeEquipmentIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/static/LandSegmentData.h"
#include "zezuvuro/rules/CardTask.h"
#include "zezuvuro/ui/dialog/cardCollection/CardInfoDialog.h"
#include "zezuvuro/ui/dialog/contraption/ContraptionDialog.h"
#include "zezuvuro/ui/dialog/gizmoDialogs/GizmoDialogs.h"
#include "zezuvuro/ui/dialog/rewards/DailyRewardDialog.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedUpOffer.h"
#include "zezuvuro/ui/dialog/supplyDialogs/SupplyDialogs.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/flow/offerMoreRoom.h"
#include "zezuvuro/ui/flow/Visits.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/screen/achievementScreen/AchievementScreen.h"
#include "zezuvuro/ui/screen/dispensaryScreen/DispensaryScreen.h"
#include "zezuvuro/ui/screen/giftBox/GiftBoxScreen.h"
#include "zezuvuro/ui/screen/growOpScreen/raccoon/RaccoonDialog.h"
#include "zezuvuro/ui/screen/homeScreen/dialog/LandUnlockDialog.h"
#include "zezuvuro/ui/screen/jobsScreen/JobsScreen.h"
#include "zezuvuro/ui/screen/questScreen/QuestDialog.h"
#include "zezuvuro/ui/screen/storageScreen/StorageScreen.h"
#include "zezuvuro/ui/screen/store/CornerStore.h"
#include "zezuvuro/ui/screen/vehicleRentalScreen/VehicleRentalScreen.h"
#include "zezuvuro/ui/screen/workers/SlackerContraptionInfoScreen.h"
#include "zezuvuro/ui/screen/workers/WorkerPlacementScreen.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

// The player

struct World : MapWorld {
    using MapWorld::MapWorld;

    Ref<QuestInfo> quest; // That is to be claimed.
    Point lastTouch;

    /// Returns false if the item is not there, or covered.
    bool touch(const std::string& path)
    {
        if (!isShown(path))
            return false;
        const auto item = find<Container>(path);
        lastTouch = pointOf(item);
        const Ref<DisplayObject> hit = stage()->hitTest(lastTouch);
        if (!hit || !(hit == item || item->contains(*hit)))
            return false;
        hand().tap(lastTouch);
        return true;
    }

    /// Answers all that has opened. The back key never spends, but a new thing gets its place.
    void settle()
    {
        backend->setTrouble("", InProcessBackend::Trouble::none);
        const auto isOver = [&] { return ZeScreenManager::isHomeMapBare() && !isShown("moveHud"); };
        for (int steps = 0, quiet = 0; steps < 60 && quiet < 5; ++steps) {
            quiet = isOver() ? quiet + 1 : 0;
            if (isOver())
                pass(0.5);
            else if (!touch("moveHud/confirmButton"))
                pressBack();
            else
                pass(settleSeconds);
        }
        ASSERT_TRUE(isOver()) << describe();
    }
};

using Step = std::function<void(World&)>;

/// One place where the thing is offered, and the taps from there. The last one does it; without any, opening does.
struct Way {
    Step open;
    std::vector<const char*> taps = {};
};

struct Deed {
    const char* name;
    /// What the farm needs, besides much money.
    const char* farm;
    Step prepare;
    /// The first one is the deed.
    std::vector<Way> ways;
    /// It may be had again at once, for the same price.
    bool isRepeatable = false;
};

// Preparing

void nothing(World&) {}

/// A new building takes no taps on the map before it was revealed.
void reveal(World& world)
{
    world.pass(4);
}

Step gift(const char* type, const char* item)
{
    return [=](World& world) { world.player()->addGiftItem(type, item, 1, {.source = "credit"}); };
}

void storeGnome(World& world)
{
    world.player()->addDecorationToStorage("gnome", 1);
}

Ref<WorkerInfo> arrive(World& world, std::string_view key)
{
    world.player()->setBusStopWorker(WorkerData::getWorkerById(key));
    world.pass(ScreenWorld::settleSeconds);
    return world.player()->getWorkerInfo(world.player()->busStopWorkerId());
}

/// A baker who has done their job, for a bakery with a free place.
void freeNewcomer(World& world)
{
    arrive(world, "2")->setState(WorkerInfo::WS_PENDING_ASSIGNMENT);
    JobChainManager::instance()->removeActiveQuestByCharacter("2");
}

void storeWorker(World& world)
{
    const Ref<WorkerInfo> worker = world.player()->addWorkerInfoByKey("2");
    worker->putInStorage();
    world.player()->addWorkerToStorage(numberToText(worker->id()), 1, "test");
}

void give(World& world, const std::vector<InputResourceData>& costs)
{
    for (const InputResourceData& cost : costs)
        world.player()->giveMissingInputResource(cost, "test");
}

Ref<GizmoInfo> printer(const World& world)
{
    return world.player()->gizmos()->getByDataId("nail_printer");
}

void giveOrder(World& world)
{
    for (const auto& [item, quantity] : world.player()->jobList()->list().front()->requirements)
        world.player()->addBudToStash(item, quantity);
}

/// The backend takes its time with the answers.
void visitSeller(World& world)
{
    OtherPlayer olga(world.backend, "olga", R"({"level": 20})");
    olga.sell("bread", 2, 100);
    loadAndVisitFriend({.platformId = concat({olga.uid}), .platform = "player"});
    world.pass(3);
    world.backend->setTrouble("", InProcessBackend::Trouble::silence);
}

void clearRock(World& world)
{
    world.player()->upgradeInfo()->instantUpgrade(make<RemoveObstacleIdentifier>(-24, 39, "rock1"));
    world.settle(); // Its news is read.
}

void startStashUpgrade(World& world)
{
    const auto stash = make<UpgradeBuildingIdentifier>("stash");
    world.player()->upgradeInfo()->upgrade(*stash->nextLevelData(), stash);
}

// Opening

template <class T, class... Args> Step opens(Args... args)
{
    return [=](World&) { T::open(args...); };
}

Step tile(const char* key)
{
    return [=](World& world) {
        const Ref<ZeIsometricTile> found = world.grid()->getTileByKey(key);
        if (found && ZeScreenManager::isHomeMapBare())
            world.tapTile(found);
    };
}

void tapRock(World& world)
{
    if (const auto rock = as<ZeIsometricTile>(world.grid()->getTile(-24, 39)); rock && ZeScreenManager::isHomeMapBare())
        world.tapTile(rock);
}

void holdGnome(World& world)
{
    const auto gnome = as<ZeIsometricTile>(world.grid()->getTile(-14, 55));
    if (gnome && ZeScreenManager::isHomeMapBare())
        world.holdTile(gnome);
}

Step shelf(const char* element)
{
    return [=](World& world) {
        CornerStore::openStore(element);
        world.pass(1); // It scrolls there.
    };
}

Step upgrade(const char* building)
{
    return [=](World&) { UpgradeDialog::showDialog(building); };
}

Step building(const char* key)
{
    return [=](World& world) { ContraptionDialog::open({world.player()->getContraption(key)}); };
}

void openLand(World&)
{
    LandUnlockDialog::open(LandSegmentData::getLandSegment("1"), {});
}

void offerSpeedUp(World& world)
{
    if (world.player()->upgradeInfo()->hasCurrentUpgrade())
        SpeedUpOffer::open(SpeedUp::ofRunningUpgrade());
}

Ref<WorkerInfo> slacker(const World& world)
{
    const std::vector<Ref<WorkerInfo>> slackers = world.player()->getSlackers();
    return slackers.empty() ? nullptr : slackers.front();
}

void openSlacker(World& world)
{
    if (const Ref<WorkerInfo> worker = slacker(world))
        SlackerContraptionInfoScreen::open({worker});
}

void openTreat(World& world)
{
    if (const Ref<WorkerInfo> worker = slacker(world))
        WorkerSupplyDialog::open(worker);
}

void openPlacement(World& world)
{
    if (const Ref<WorkerInfo> worker = slacker(world))
        WorkerPlacementScreen::open({worker});
}

const Way slacks{tile("busStop"), {"slackerButton"}}, works{tile("busStop"), {"contraptionButton"}},
    naps{tile("busStop"), {"storageButton", "btnYes"}},
    leaves{tile("busStop"), {"bootButton", "bootWorkerConfirmationDialog/confirmButton"}};
const Way slacksAfterNap{opens<StorageScreen>(), {"workersTabButton", "useButton", "slackerButton"}},
    worksAfterNap{opens<StorageScreen>(), {"workersTabButton", "useButton", "contraptionButton"}};
const Way placesGnome{opens<StorageScreen>(), {"decorationsTabButton", "gnome/placeButton"}},
    sellsGnome{opens<StorageScreen>(), {"decorationsTabButton", "gnome/trashButton", "sellButton"}};
const Way goesOutside{building("bakery"), {"workerSlot0/button", "managementFooter/slackerButton"}},
    goesAway{building("bakery"),
        {"workerSlot0/button", "managementFooter/bootButton", "bootWorkerConfirmationDialog/confirmButton"}};

constexpr const char* bigBakery = "build bakery\nbuild bakery\nbuild bakery\nbuild bakery\n";
constexpr const char* freeBakery = "build busStop\nbuild bakery\nbuild bakery\n";

const Deed deeds[] = {
    // What waits in the gift box and in the stores
    {"giftOfDecoration", "", gift("decoration", "golden_gnome"),
        {{opens<GiftBoxScreen>(), {"golden_gnome/claimButton"}}}},
    {"giftThrownAway", "", gift("decoration", "gnome"),
        {{opens<GiftBoxScreen>(), {"gnome/trashButton", "btnYes"}}}}, // Which lie on one spot.
    {"giftOfWorker", "", gift("slacker", "5"), {{opens<GiftBoxScreen>(), {"5/claimButton"}}}},
    {"giftOfGizmo", "", gift("gizmo", "idea_lamp"), {{opens<GiftBoxScreen>(), {"idea_lamp/claimButton"}}}},
    {"giftOfBox", "", gift("mysteryBox", "raccoon_sack"), {{opens<GiftBoxScreen>(), {"raccoon_sack/claimButton"}}}},
    {"giftOfMaterial", "", gift("storage", "nail"), {{opens<GiftBoxScreen>(), {"nail/claimButton"}}}},
    {"giftOfChest", "", gift("gachaChest", "shoebox"),
        {{opens<GiftBoxScreen>(), {"shoebox/claimButton", "gachaChestClaimInfoDialog/claimButton"}}}},
    {"decorationFromAttic", "", storeGnome, {placesGnome, sellsGnome}},
    {"saleFromAttic", "", storeGnome, {sellsGnome, placesGnome}},
    {"saleFromMap", "place gnome -14 55", nothing,
        {{holdGnome, {"moveHud/sellButton", "removeMapItemDialog/sellButton"}}}},
    {"storingFromMap", "place gnome -14 55", nothing, {{holdGnome, {"moveHud/storageButton", "btnYes"}}}},

    // Workers
    {"newcomerSlacks", freeBakery, freeNewcomer, {slacks, works, naps, leaves}},
    {"newcomerWorks", freeBakery, freeNewcomer, {works, slacks, naps, leaves}},
    {"newcomerNaps", freeBakery, freeNewcomer, {naps, works, slacks, leaves}},
    {"newcomerLeaves", freeBakery, freeNewcomer, {leaves, works, slacks, naps}},
    {"sleeperSlacks", freeBakery, storeWorker, {slacksAfterNap, worksAfterNap}},
    {"sleeperWorks", freeBakery, storeWorker, {worksAfterNap, slacksAfterNap}},
    {"workerGoesOutside", "build bakery", nothing, {goesOutside, goesAway}},
    {"workerGoesAway", "build bakery", nothing, {goesAway, goesOutside}},
    {"newcomersJob", "build busStop",
        [](World& world) {
            arrive(world, "9");
            const auto job = JobChainManager::instance()->getActiveJobChain("9");
            give(world, CardTask{.conditions = job->currentStepInfo()->completeConditions()}.costs());
        },
        {{tile("busStop"), {"completeButton"}}}},
    {"nextBus", "build busStop", [](World& world) { world.player()->clearCurrentBusStopWorker(); },
        {{tile("busStop"), {"speedBuyButton"}}}},
    {"slackersProduct", "slacker 5 -14 55\nwait 1h", nothing, {{tile("slacker")}}},
    {"slackersFood", "slacker 14 -14 55", nothing, {{openSlacker, {"instantCompleteButton", "speedBuyButton"}}}},
    {"slackerLeaves", "slacker 5 -14 55", nothing,
        {{openPlacement, {"bootButton", "bootWorkerConfirmationDialog/confirmButton"}}}},
    {"slackersTreat", "slacker 14 -14 55",
        [](World& world) { slacker(world)->setUseCount(slacker(world)->data()->slackerData.maintenanceCount); },
        {{openTreat, {"instantButton", "btnYes"}}}},

    // Production
    {"production", "build mill\ngive stash wheatever 30", nothing, {{building("mill"), {"completeButton"}}}},
    {"productionWithPurchase", "build mill", nothing,
        {{building("mill"), {"instantCompleteButton", "speedBuyButton"}}}},
    {"product", "build mill\ngive stash wheatever 30\nstart mill 0\nwait 1h", reveal, {{tile("mill")}}},
    {"productionSpeedUp", "build mill\ngive stash wheatever 30\nstart mill 0", reveal,
        {{tile("mill"), {"speedBuyButton"}}}},
    {"resupply", bigBakery,
        [](World& world) {
            world.player()->getContraption("bakery")->forceMaintenanceState();
            give(world, world.player()->getContraption("bakery")->getMaintenanceInputResources());
        },
        {{[](World& world) { ContraptionSupplyDialog::open(world.player()->getContraption("bakery")); },
            {"maintenanceButton"}}}},
    {"resupplyNow", bigBakery, [](World& world) { world.player()->getContraption("bakery")->forceMaintenanceState(); },
        {{[](World& world) { ContraptionSupplyDialog::open(world.player()->getContraption("bakery")); },
            {"instantButton", "btnYes"}}}},
    {"gizmosFood", "gizmo nail_printer 1",
        [](World& world) {
            for (InputResourceData input : printer(world)->currentLevelData()->inputs) {
                input.quantity *= 2;
                give(world, {input});
            }
        },
        {{[](World& world) { GizmoContraptionDialog::open(printer(world)); }, {"runButton"}}}},
    {"gizmosFoodWithPurchase", "gizmo nail_printer 1", nothing,
        {{[](World& world) { GizmoContraptionDialog::open(printer(world)); }, {"instantRunButton", "btnYes"}}}},
    {"gizmosPlace", "gizmo nail_printer 1", nothing,
        {{[](World& world) { CardInfoDialog::open(printer(world)->data()); }, {"placeButton"}}}},
    {"cardUnlock", "give card nail_printer 3", nothing,
        {{[](World&) { CardInfoDialog::open(GizmoData::getGizmoById("nail_printer")); },
            {"unlockButton", "cardUpgradeDialog/skipButton"}}}},

    {"gizmosReturn", "gizmo nail_printer 1\nplace nail_printer -14 55", nothing,
        {{[](World& world) { GizmoContraptionDialog::open(printer(world)); }, {"returnButton", "btnYes"}}}},
    {"raccoonsErrand", "give raccoonContraption 31 1\ngive stash giggle_mint 30", nothing,
        {{opens<RaccoonDialog>(), {"startButton"}}}},

    // Orders and vehicles
    {"delivery", "", giveOrder, {{opens<JobsScreen>(), {"doJobButton"}}}},
    {"deliveryWithPurchase", "", nothing, {{opens<JobsScreen>(), {"instantCompleteButton", "speedBuyButton"}}}},
    {"deliveryPay", "",
        [](World& world) {
            giveOrder(world);
            world.player()->jobList()->deliver(world.player()->jobList()->list().front(), {});
            world.player()->jobList()->arrive();
        },
        {{tile("jobBoard")}}},
    {"rental", "", [](World& world) { world.player()->vehicles()->incrementHistory(2); },
        {{opens<VehicleRentalScreen>(), {"IceCreamTruck/rentButton"}},
            {opens<VehicleRentalScreen>(), {"Lambo/premiumRentButton", "speedBuyButton"}}}},
    {"rentalFromStock", "",
        [](World& world) {
            world.player()->vehicles()->incrementHistory(2);
            world.player()->vehicles()->incrementStock(3, 2);
        },
        {{opens<VehicleRentalScreen>(), {"IceCreamTruck/rentButton"}}}},

    // Upgrades, land and obstacles
    {"upgrade", "give storage plank 9\ngive storage nail 9", nothing,
        {{upgrade("storage"), {"upgradeDialog/confirmButton"}},
            {[](World&) { offerMoreRoom("storage"); }, {"btnYes", "upgradeDialog/confirmButton"}}}},
    {"upgradeWithPurchase", "", nothing,
        {{upgrade("decorationStorage"), {"upgradeDialog/confirmButton", "speedBuyTextDialog/speedBuyButton"}}}},
    {"upgradeNow", "build decorationStorage\nbuild decorationStorage", upgrade("decorationStorage"),
        {{upgrade("decorationStorage"), {"instantUpgradeButton", "btnYes"}},
            {nothing, {"instantUpgradeButton", "btnYes"}}}},
    {"upgradeSpeedUp", "", startStashUpgrade, {{offerSpeedUp, {"speedBuyButton"}}}},
    {"land", "", nothing,
        {{openLand, {"landUnlockDialog/confirmButton", "speedBuyButton"}},
            {openLand, {"landUnlockDialog/confirmButton"}}}},
    {"obstacle", "", nothing,
        {{[](World&) { UpgradeDialog::showDialog({.identifier = make<RemoveObstacleIdentifier>(-20, 54, "oak1")}); },
            {"instantUpgradeButton", "btnYes"}}}},

    {"obstaclesReward", "", clearRock, {{tapRock}}},
    {"pot", "", nothing,
        {{[](World&) {
              UpgradeDialog::showDialog(
                  {.identifier = make<UpgradeEquipmentIdentifier>("plot", 1, 1, UpgradeData::getData("plot", 2))});
          },
            {"upgradeDialog/confirmButton"}}}},

    // Trade
    {"friendsGoods", "", visitSeller, {{opens<DispensaryScreen>(), {"slot0"}}}},
    {"shopsSlot", "build dispensary", nothing, {{opens<DispensaryScreen>(), {"slot2", "btnYes"}}}},
    {"sale", "build dispensary\ngive stash bread 3", nothing, {{opens<DispensaryScreen>(), {"slot0", "createButton"}}}},
    {"saleTakenBack", "build dispensary",
        [](World& world) { world.player()->dispensary()->slots()[0]->addSaleItem("bread", 2, 40, false); },
        {{opens<DispensaryScreen>(), {"slot0", "moveButton"}}}},
    {"salesPay", "build dispensary",
        [](World& world) {
            world.player()->dispensary()->slots()[0]->addSaleItem("bread", 2, 40, false);
            world.player()->dispensary()->slots()[0]->sellTo("1", "Olga", "");
        },
        {{opens<DispensaryScreen>(), {"slot0"}}}},

    // The store
    {"storeDecoration", "", nothing, {{shelf("STORE_ELEMENT_DECORATIONS"), {"buy_gnome/buyButton", "btnYes"}}}, true},
    {"storeCoins", "", nothing, {{shelf("STORE_ELEMENT_COINS"), {"coins_vault/premiumButton", "btnYes"}}}, true},
    {"storeBundle", "", nothing, {{shelf("STORE_ELEMENT_BUNDLES"), {"promo_builder/buyButton", "btnYes"}}}, true},
    {"freeChest", "", nothing,
        {{shelf("STORE_ELEMENT_GACHA_CHESTS"), {"chest_shoebox_free/freeButton", "claimButton"}}}},
    {"saleOffer", "", nothing,
        {{[](World& world) {
              CornerStore::openStore("STORE_ELEMENT_LIMITED_TIME");
              world.pass(1);
              const std::string& offer = CornerStoreManager::instance()->sale()->offers().front().key;
              for (const char* button : {"buyButton", "premiumButton"})
                  world.touch(concat({offer, "/", button}));
          },
            {"btnYes"}}}},

    // Rewards
    {"dailyReward", "", [](World& world) { world.player()->resetDailyRewards(); },
        {{opens<DailyRewardDialog>(Callback<>()), {"rewardButton"}}}},
    {"questStep", "",
        [](World& world) {
            QuestManager::instance()->completeActiveQuests();
            world.quest = QuestManager::instance()->getActiveQuests().front();
        },
        {{[](World& world) { QuestDialog::open(world.quest); }, {"buttonFinish", "skipButton"}}}},
    {"achievement", "", [](World&) { QuestWorld::harvest("giggle_mint", 100); },
        {{opens<AchievementScreen>(), {"claimButton", "skipButton"}}}},
};

void PrintTo(const Deed& deed, std::ostream* out)
{
    *out << deed.name;
}

struct TwiceStory : testing::TestWithParam<Deed> {
    enum class Hand { single, doubled };
    /// Returns whether it came to the last tap.
    static bool press(World& world, const Way& way, Hand hand = Hand::single)
    {
        way.open(world);
        world.pass(ScreenWorld::settleSeconds);
        for (const char* tap : way.taps) {
            if (!world.touch(tap))
                return false;
            if (hand == Hand::doubled) {
                world.pass(0.15); // What the first tap opens is there by then.
                world.hand().tap(world.lastTouch);
            }
            world.pass(tap == way.taps.back() ? 0.1 : ScreenWorld::settleSeconds);
        }
        return true;
    }

    /// What the farm and the purse have gained in the end.
    std::string outcomeOf(const std::function<void(World&)>& act, double times = 1) const
    {
        const FixedRandom<PlainRandom> luck{0.5}; // The same for all.
        // At the last level, so that no level-up comes in between.
        World world(concat({"level 20\ngive currency zizazuvi 900\ngive currency coins 90000\n", deed.farm}));
        deed.prepare(world);
        SaveManager::instance()->save(true);
        world.pass(0.1);
        const Holdings before = Holdings::now();
        act(world);
        world.settle();
        return Holdings::now().changesSince(before, times);
    }

    const Deed& deed = GetParam();
};

} // namespace

TEST_P(TwiceStory, givesWhatOneTimeGives)
{
    const auto outcomeOfOne = [this](const Way& way) { return outcomeOf([&](World& world) { press(world, way); }); };
    const std::string once = outcomeOf(
        [this](World& world) { EXPECT_TRUE(press(world, deed.ways.front())) << "No finger finds the last button."; });

    const auto pressAgain = [this](World& world) {
        press(world, deed.ways.front());
        for (const Way& way : deed.ways)
            press(world, way);
    };
    std::string outcome = outcomeOf(pressAgain);
    if (deed.isRepeatable && outcome != once)
        outcome = outcomeOf(pressAgain, 1.0 + double(deed.ways.size()));
    // The player may change their mind as long as the first way waits.
    if (outcome != once
        && std::ranges::none_of(deed.ways, [&](const Way& way) { return outcome == outcomeOfOne(way); }))
        EXPECT_EQ(outcome, once);

    const auto doubleTap = [this](World& world) {
        EXPECT_TRUE(press(world, deed.ways.front(), Hand::doubled)) << "A second tap has answered a question.";
    };
    EXPECT_EQ(outcomeOf(doubleTap), once);
}

INSTANTIATE_TEST_SUITE_P(, TwiceStory, testing::ValuesIn(deeds), [](const auto& test) { return test.param.name; });
