#include "tests/support/OrdersWorld.h"
#include "zezuvuro/ui/hud/FloatingReward.h"
#include "zezuvuro/ui/screen/store/CornerStore.h"
#include "zezuvuro/ui/screen/vehicleRentalScreen/VehicleDialogs.h"
#include "zezuvuro/ui/screen/vehicleRentalScreen/VehicleRentalScreen.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"

#include <gtest/gtest.h>

using namespace zezuvuro;
using Phase = Vehicle::Phase;

namespace {

constexpr int scooter = 2, iceCreamTruck = 3, lambo = 4;

/// A farm whose player has had the free rental.
struct GarageWorld : OrdersWorld {
    explicit GarageWorld(const std::string& more = "") : OrdersWorld("level 13\n" + more)
    {
        vehicles()->incrementHistory(scooter);
    }
};

} // namespace

TEST(Garage, theFreeVehicleIsOfferedOnceAndWaitsInTheStock)
{
    OrdersWorld world("level 5");
    world.openBoard();
    world.tap("bonusesButton");
    world.waitFor<VehicleFTUEDialog>();
    world.picture("garage_free_offer");
    world.pressBack();
    EXPECT_TRUE(world.showsText("free ride comes first")) << "Else nothing explains the other vehicles' grey buttons.";
    world.picture("garage_locked_offers");
    world.tap("jobBoardButton");
    world.tap("bonusesButton");
    EXPECT_FALSE(world.shown<VehicleFTUEDialog>());
    EXPECT_FALSE(world.isShown("IceCreamTruck/rentButton"));
    EXPECT_EQ(world.text("Scooter/stock"), "*1");
    EXPECT_EQ(world.text("Scooter/rentButton"), "Drive");

    const double coins = world.player()->coins();
    world.tap("Scooter/rentButton");
    EXPECT_EQ(world.vehicles()->currentVehicleId(), scooter);
    EXPECT_FALSE(world.vehicles()->hasAnyStock());
    EXPECT_EQ(world.player()->coins(), coins);
    EXPECT_FALSE(world.shown<VehicleRentalScreen>());
    world.picture("garage_scooter_at_board");

    world.openBoard();
    world.skip(3600);
    world.pass(2);
    EXPECT_FALSE(world.shown<VehicleExpiryDialog>()) << "It would come between the player and this screen.";
    world.pressBack();
    world.waitFor<VehicleExpiryDialog>();
    world.picture("garage_expiry_without_tally");
    EXPECT_EQ(world.text("tallyContainer"), "It brought you Wind in your hair, flies in your teeth.");
    EXPECT_EQ(world.vehicles()->currentVehicleId(), VehicleInfo::vanId);
}

TEST(Garage, itsMarkComesBackWhileAVehicleWaitsInTheStock)
{
    GarageWorld world;
    world.vehicles()->grantVehicle(scooter, 1);
    const auto isMarked = [&] {
        world.lookAt(world.tile("garage"));
        return world.isShown("garage/notification");
    };
    EXPECT_TRUE(isMarked());
    world.tapTile(world.tile("garage"));
    world.waitFor<VehicleRentalScreen>();
    world.pressBack();
    EXPECT_FALSE(isMarked());
    world.visit();
    EXPECT_FALSE(isMarked());
    world.goHome();
    EXPECT_TRUE(isMarked());
}

TEST(Garage, aRentalIsPaidOnceOrNotAtAll)
{
    GarageWorld world("give currency zizazuvi 10");
    const double zizazuvi = world.player()->zizazuvi();
    world.open<VehicleRentalScreen>();
    world.picture("garage_offers");
    world.tap("IceCreamTruck/rentButton");
    EXPECT_TRUE(world.vehicles()->isVanFree()) << "Too few coins.";
    world.tap("btnYes");
    EXPECT_TRUE(as<CornerStore>(topScreen())) << world.describe();
    world.pressBack();

    world.open<VehicleRentalScreen>();
    world.tap("Lambo/premiumRentButton");
    EXPECT_EQ(world.find<PriceButton>("speedBuyButton")->getText(), "Rent");
    world.picture("garage_price");
    const Point buy = world.pointOf("speedBuyButton");
    world.hand().tap(buy);
    world.tap(buy);
    EXPECT_EQ(world.vehicles()->currentVehicleId(), lambo);
    EXPECT_EQ(world.player()->zizazuvi(), zizazuvi - 8);

    world.open<VehicleRentalScreen>();
    EXPECT_FALSE(world.find<ButtonBase>("Scooter/rentButton")->enabled());
}

TEST(Garage, aVehicleThatIsRentedDuringATripTakesOverTheReward)
{
    GarageWorld world("give currency coins 1000");
    const double coins = world.player()->coins() - 1000;
    const int reward = world.sendVan()->coinsReward();
    world.open<VehicleRentalScreen>();
    world.tap("IceCreamTruck/rentButton");
    world.pass(0.5);
    EXPECT_EQ(world.vehicles()->currentVehicleId(), iceCreamTruck);
    EXPECT_EQ(world.van()->phase(), Phase::ready);
    EXPECT_EQ(world.player()->coins(), coins);
    world.pass(1);
    EXPECT_FALSE(world.shown<FloatingReward>()) << "Nothing has been paid yet.";
    world.restart(3600); // The rental is over, but the vehicle still holds what it was rented for.
    world.tapVan();
    EXPECT_EQ(world.player()->coins(), coins + reward * 3 / 2);
    world.waitFor<FloatingReward>();
}

TEST(Garage, aRewardThatWaitsAtTheBoardIsTakenOver)
{
    GarageWorld world("give currency coins 1000");
    const int reward = world.sendVan()->coinsReward();
    world.bringVanBack();
    world.open<VehicleRentalScreen>();
    world.tap("IceCreamTruck/rentButton");
    const double coins = world.player()->coins();
    for (int i = 0; i < 15; ++i) {
        world.pass(0.1);
        ASSERT_FALSE(world.shown<FloatingReward>()) << "Nothing has been paid yet.";
    }
    EXPECT_EQ(world.vehicles()->currentVehicleId(), iceCreamTruck);
    world.tapVan();
    EXPECT_EQ(world.player()->coins(), coins + reward * 3 / 2);
}

TEST(Garage, aRentalThatIsOverEndsWithItsLastJob)
{
    GarageWorld world;
    world.vehicles()->rentVehicle(lambo);
    world.sendVan();
    world.harvestFor(0);
    world.openBoard();
    world.skip(3600);
    world.bringVanBack();
    EXPECT_EQ(world.vehicles()->currentVehicleId(), lambo);

    world.tap("doJobButton");
    EXPECT_EQ(world.vehicles()->currentVehicleId(), VehicleInfo::vanId);
    EXPECT_EQ(world.van()->phase(), Phase::leaving);
}

TEST(Garage, aVehicleThatWasQueuedWhenTheGameEndedComesAtTheNextStart)
{
    GarageWorld world;
    world.vehicles()->setVehicleBusy(true);
    world.van()->dispose();
    world.vehicles()->rentVehicle(lambo);
    world.restart();
    world.pass(0.1);
    EXPECT_EQ(world.vehicles()->currentVehicleId(), lambo);
}
