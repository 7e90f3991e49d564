#include "base/Json.h"
#include "tests/support/ScreenWorld.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/dispensary/DispensarySlotInfo.h"
#include "zezuvuro/data/serialization/secondsLeft.h"
#include "zezuvuro/data/serialization/upgrade/RemoveObstacleIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/GameDefinitions.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/dialog/gizmoDialogs/GizmoDialogs.h"
#include "zezuvuro/ui/dialog/sell/CancelSaleDialog.h"
#include "zezuvuro/ui/dialog/slacker/PurchaseSlackerCapacityDialog.h"
#include "zezuvuro/ui/dialog/speedBuy/MissingItemsOffer.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedUpOffer.h"
#include "zezuvuro/ui/dialog/supplyDialogs/SupplyDialogs.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/screen/dispensaryScreen/CreateSaleDialog.h"
#include "zezuvuro/ui/screen/dispensaryScreen/DispensaryScreen.h"
#include "zezuvuro/ui/screen/store/CornerStore.h"
#include "zezuvuro/ui/screen/workers/population/population.h"

#include <gtest/gtest.h>

#include <regex>

using namespace zezuvuro;

namespace {

/// One way to spend zizazuvi.
struct Purchase {
    const char* name;
    const char* farm;
    /// Starts what has to be running.
    void (*prepare)(PlayerInfo& player);
    void (*open)(PlayerInfo& player);
    /// The last one pays.
    std::vector<const char*> taps;
    /// The tap whose button shows the price.
    std::size_t pricedTap;
    bool (*isDelivered)(PlayerInfo& player);
};

void nothing(PlayerInfo&) {}

/// Where they are not missing alone, zizazuvi buy them anyway.
void sellMissingCoins(PlayerInfo&)
{
    GameDefinitions::addSettings(parseJson(R"({"staticData": {"tweakables": {"coinsForRealMoneyActive": false}}})"));
}

/// Our content lets players advertise as often as they like.
void printAdvert(PlayerInfo& player)
{
    GameDefinitions::addSettings(
        parseJson(R"({"staticData": {"tweakables": {"dispensaryAdCooldownInSeconds": 180}}})"));
    player.dispensary()->resetAdCooldown();
}

void startStashUpgrade(PlayerInfo& player)
{
    const auto stash = make<UpgradeBuildingIdentifier>("stash");
    player.upgradeInfo()->upgrade(*stash->nextLevelData(), stash);
}

void useUpBakery(PlayerInfo& player)
{
    player.getContraption("bakery")->forceMaintenanceState();
}

void openBakerySupply(PlayerInfo& player)
{
    ContraptionSupplyDialog::open(player.getContraption("bakery"));
}

bool isBakerySupplied(PlayerInfo& player)
{
    return !player.getContraption("bakery")->hasPendingMaintenance();
}

Ref<GizmoInfo> printer(PlayerInfo& player)
{
    return player.gizmos()->getByDataId("nail_printer");
}

void useUpPrinter(PlayerInfo& player)
{
    const Ref<GizmoInfo> gizmo = printer(player);
    gizmo->forceMaintenceState(); // One run is left.
    gizmo->startContraption();
    gizmo->gizmoTime()->fastForward();
    gizmo->gizmoTime()->update(0);
    gizmo->collectGizmoItem();
}

/// What the dispensary does with a "yes".
void takeBackBread(PlayerInfo& player)
{
    const auto slot = make<DispensarySlotInfo>();
    slot->addSaleItem("bread", 4, 40, false, false);
    CancelSaleDialog::open({.slot = slot, .moveCost = 3, .onConfirm = unowned([&player] {
                                SaveManager::Operation operation;
                                player.removeCurrency("zizazuvi", 3, {.source = "removeDispensarySale"});
                                player.addBudToStash("bread", 4);
                            })});
}

void openDispensary(PlayerInfo&)
{
    ScreenManager::instance()->popAllScreens(SCREEN_LAYER_SCREENS);
    DispensaryScreen::open();
}

constexpr const char* bigStash = "build stash\nbuild stash\nbuild stash\nbuild stash";
constexpr const char* bigBakery = "build bakery\nbuild bakery\nbuild bakery\nbuild bakery";

const Purchase purchases[] = {
    {"upgradeBuyOut", "", nothing, [](PlayerInfo&) { UpgradeDialog::showDialog("decorationStorage"); },
        {"confirmButton", "speedBuyButton"}, 1,
        [](PlayerInfo& player) { return player.upgradeInfo()->hasCurrentUpgrade(); }},
    {"instantUpgrade", "", nothing, [](PlayerInfo&) { UpgradeDialog::showDialog("decorationStorage"); },
        {"instantUpgradeButton", "btnYes"}, 0, [](PlayerInfo& player) { return player.decorationStorageLevel() == 2; }},
    {"obstacleBuyOut", "", sellMissingCoins,
        [](PlayerInfo&) { UpgradeDialog::showDialog({.identifier = make<RemoveObstacleIdentifier>(-20, 54, "oak1")}); },
        {"confirmButton", "speedBuyButton"}, 1,
        [](PlayerInfo& player) { return player.upgradeInfo()->hasCurrentUpgrade(); }},
    {"upgradeSpeedUp", bigStash, startStashUpgrade,
        [](PlayerInfo&) { SpeedUpOffer::open(SpeedUp::ofRunningUpgrade()); }, {"speedBuyButton"}, 0,
        [](PlayerInfo& player) { return player.stashLevel() == 6; }},
    {"builder", bigStash, startStashUpgrade, [](PlayerInfo&) { UpgradeDialog::showDialog("storage"); },
        {"confirmButton", "speedBuyButton"}, 1, [](PlayerInfo& player) { return player.stashLevel() == 6; }},
    {"productionSpeedUp", "build bakery\ngive stash flour 3\nstart bakery 0", nothing,
        [](PlayerInfo& player) { SpeedUpOffer::open(SpeedUp::ofContraption(*player.getContraption("bakery"))); },
        {"speedBuyButton"}, 0, [](PlayerInfo& player) { return player.getContraption("bakery")->isCompleted(); }},
    {"missingIngredients", "build bakery", nothing,
        [](PlayerInfo& player) {
            MissingItemsOffer::open({.costs = {{"stash", "flour", 3}},
                .isOpen = [] { return true; },
                .onBought = unowned([&player] { player.getContraption("bakery")->startProduction(SlotId{0}); })});
        },
        {"speedBuyButton"}, 0, [](PlayerInfo& player) { return player.getContraption("bakery")->isRunning(); }},
    {"resupplyBuyOut", bigBakery, useUpBakery, openBakerySupply, {"maintenanceButton", "btnYes"}, 1, isBakerySupplied},
    {"instantResupply", bigBakery, useUpBakery, openBakerySupply, {"instantButton", "btnYes"}, 0, isBakerySupplied},
    {"instantGizmoResupply", "gizmo nail_printer 1", useUpPrinter,
        [](PlayerInfo& player) { GizmoSupplyDialog::open(printer(player)); }, {"instantButton", "btnYes"}, 0,
        [](PlayerInfo& player) { return !printer(player)->needsMaintenance(); }},
    {"gizmoInputs", "gizmo nail_printer 1", nothing,
        [](PlayerInfo& player) { GizmoContraptionDialog::open(printer(player)); }, {"instantRunButton", "btnYes"}, 0,
        [](PlayerInfo& player) { return printer(player)->isWorking(); }},
    {"slackerCapacity", "",
        [](PlayerInfo& player) {
            while (!player.slackerCapacityReached())
                player.addWorkerInfoByKey("5")->setAsSlacker();
        },
        [](PlayerInfo&) { PurchaseSlackerCapacityDialog::open(); }, {"buyButton"}, 0,
        [](PlayerInfo& player) { return player.population() == 5; }},
    {"population", "", nothing, [](PlayerInfo&) { offerPopulation({}); }, {"speedBuyButton"}, 0,
        [](PlayerInfo& player) { return player.population() == 5; }},
    {"nextBus", "build busStop", [](PlayerInfo& player) { player.clearCurrentBusStopWorker(); },
        [](PlayerInfo&) { SpeedUpOffer::open(SpeedUp::ofBusStop()); }, {"speedBuyButton"}, 0,
        [](PlayerInfo& player) { return player.busStopWorkerId() != PlayerInfo::nobody; }},
    {"cancelSale", "", nothing, takeBackBread, {"moveButton"}, 0,
        [](PlayerInfo& player) { return player.getNumOfStashItem("bread") == 4; }},
    {"dispensarySlot", "build dispensary", nothing, openDispensary, {"slot2", "btnYes"}, 1,
        [](PlayerInfo& player) { return player.dispensary()->slots().size() == 3; }},
    {"advert", "build dispensary\ngive stash bread 1", printAdvert, [](PlayerInfo&) { CreateSaleDialog::open(0); },
        {"advertButton", "btnYes"}, 1,
        [](PlayerInfo& player) { return secondsLeft(player.dispensary()->adCooldown()) == 0; }},
};

struct PayingDialogs : testing::TestWithParam<Purchase> {
    void setZizazuvi(int amount)
    {
        player().removeCurrency("zizazuvi", player().zizazuvi(), {.source = "test"});
        if (amount > 0)
            player().addCurrency("zizazuvi", amount, {.source = "test"});
    }

    /// Goes as far as the button that pays. Returns the price that was shown on the way.
    int walkUpToPaying(const std::string& picture = "")
    {
        purchase.open(player());
        world.pass(ScreenWorld::settleSeconds);
        int price = 0;
        for (std::size_t step = 0; step < purchase.taps.size() && world.isShown(purchase.taps[step]); ++step) {
            if (std::smatch digits; step == purchase.pricedTap) {
                const std::string caption = world.text(purchase.taps[step]);
                price = std::regex_search(caption, digits, std::regex("[0-9]+")) ? std::stoi(digits.str()) : 0;
            }
            if (!picture.empty())
                world.picture(concat({picture, step}));
            if (step + 1 < purchase.taps.size())
                world.tap(purchase.taps[step]);
        }
        return price;
    }

    void closeEverything()
    {
        while (ScreenManager::instance()->screenClassIsEnqueued<Dialog>()
            || ScreenManager::instance()->screenClassIsEnqueued<DialogBase>()) {
            ASSERT_LT(++backPresses, 10) << world.describe();
            world.pressBack();
        }
    }

    PlayerInfo& player() { return *world.player(); }

    const Purchase& purchase = GetParam();
    ScreenWorld world{concat({"level 20\n", purchase.farm})};
    int backPresses = 0;
};

} // namespace

TEST_P(PayingDialogs, takeThePriceShownOnceAndOnlyForTheGoods)
{
    purchase.prepare(player());
    const double coins = player().coins();
    const int materials = player().getNumItemsInStorage();

    // The back key never spends.
    setZizazuvi(500);
    const int price = walkUpToPaying(purchase.name);
    ASSERT_GT(price, 0) << world.describe();
    closeEverything();
    EXPECT_EQ(player().zizazuvi(), 500);
    EXPECT_FALSE(purchase.isDelivered(player()));

    // Too little changes nothing, and leads to the store.
    setZizazuvi(0);
    walkUpToPaying();
    if (!world.showsText("You need"))
        world.tap(purchase.taps.back());
    EXPECT_TRUE(world.showsText(concat({"You need ", price, " zizazuvi"}))) << world.describe();
    world.tap("btnYes");
    EXPECT_TRUE(as<CornerStore>(topScreen())) << world.describe();
    closeEverything();
    world.tap("cornerStore/closeButton");
    EXPECT_EQ(player().coins(), coins);
    EXPECT_EQ(player().getNumItemsInStorage(), materials);
    EXPECT_FALSE(purchase.isDelivered(player()));

    // A double tap pays once. A save in the middle of it, and the end of the game right after, lose nothing.
    setZizazuvi(500);
    const int lastPrice = walkUpToPaying();
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, [] { SaveManager::instance()->save(true); });
    const Point button = world.pointOf(purchase.taps.back());
    world.hand().doubleTap(button);
    world.pass(0.1);
    EXPECT_TRUE(purchase.isDelivered(player()));
    EXPECT_EQ(player().zizazuvi(), 500 - lastPrice);

    world.kill();
    EXPECT_TRUE(purchase.isDelivered(player()));
    EXPECT_EQ(player().zizazuvi(), 500 - lastPrice);
}

INSTANTIATE_TEST_SUITE_P(
    Each, PayingDialogs, testing::ValuesIn(purchases), [](const auto& test) { return test.param.name; });
