#include "corvex/utils/NumberUtils.h"
#include "tests/support/OrdersWorld.h"
#include "zezuvuro/ui/screen/vehicleRentalScreen/VehicleDialogs.h"
#include "zezuvuro/ui/screen/vehicleRentalScreen/VehicleRentalScreen.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

TEST(OrdersStory, aDayOfDeliveries)
{
    // At the last level, so that no level-up comes in between.
    OrdersWorld world("level 20\ngive currency zizazuvi 20");
    const auto coins = [&] { return world.player()->coins(); };
    const auto tapGarage = [&] { world.tapTile(world.tile("garage")); };

    // One order goes into the bin, the next into the van.
    double expected = coins() + world.harvestFor(1)->coinsReward();
    world.openBoard();
    world.tap(world.postIt(0)); // The board opens on the one that can be delivered.
    world.tap("trashButton");
    world.tap("doJobButton");
    world.waitForVan(Vehicle::Phase::gone);
    world.restart(5);
    world.bringVanBack();
    world.tapVan();
    EXPECT_EQ(coins(), expected);
    EXPECT_TRUE(world.jobs()->list().front()->isTrashed());

    // The first rental is free.
    world.lookAt(world.tile("garage"));
    world.pass(0.5);
    world.picture("orders_1_garage_invites");
    tapGarage();
    world.waitFor<VehicleFTUEDialog>();
    world.tap("btnYes");
    EXPECT_FALSE(world.shown<VehicleRentalScreen>());
    EXPECT_EQ(coins(), expected);
    world.skip(1600);
    tapGarage();
    EXPECT_EQ(world.text("vehicleName"), "Nervous Scooter");
    world.pass(1);
    world.picture("orders_2_rental_info");
    world.skip(200);
    world.waitFor<VehicleExpiryDialog>();
    world.tap("btnYes");

    // The second pays half as much again, and runs out on the road.
    tapGarage();
    world.waitFor<VehicleRentalScreen>();
    world.tap("Lambo/premiumRentButton");
    world.tap("speedBuyButton");
    world.restart(60);
    const int reward = world.sendVan()->coinsReward() * 3 / 2;
    world.skip(3600);
    world.bringVanBack();
    tapGarage();
    EXPECT_TRUE(world.showsText("Collect the last delivery"));
    world.pass(1);
    world.picture("orders_3_garage_busy");
    world.tapVan();
    world.picture("orders_4_multipliers");
    world.waitFor<VehicleExpiryDialog>();
    world.picture("orders_5_expiry");
    EXPECT_EQ(world.text("tallyContainer/coins"), NumberUtils::formatNumber(reward));
    world.tap("btnYes");

    world.restart();
    EXPECT_EQ(coins(), expected + reward);
    EXPECT_TRUE(world.vehicles()->isVanFree());
}
