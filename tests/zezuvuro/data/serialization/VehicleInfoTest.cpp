#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "base/Json.h"
#include "tests/support/SmallWorld.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

constexpr int scooterId = 2, truckId = 3;

struct VehicleInfoTest : testing::Test {
    VehicleInfoTest()
    {
        world.define(
            R"({"Vehicle": {"3": {"type": "rental", "assetName": "truck", "jobTime": 30, "rentalTime": 600}}})");
    }

    SmallWorld world;
    Ref<VehicleInfo> vehicles = world.player->vehicles();
};

} // namespace

TEST_F(VehicleInfoTest, aRentalReplacesTheVanForItsTime)
{
    world.count(Events::VEHICLE_CHANGED);
    vehicles->rentVehicle(scooterId);
    EXPECT_EQ(vehicles->currentVehicle()->assetName, "scooter");
    vehicles->coinTally = 40;
    vehicles->expTally = 5;

    world.pass(3600);
    EXPECT_EQ(vehicles->currentVehicleId(), VehicleInfo::vanId);
    EXPECT_EQ(vehicles->coinTally, 0);
    ASSERT_EQ(world.popups->expiredRentals.size(), 1U);
    EXPECT_EQ(toJson(world.popups->expiredRentals[0]), R"(["scooter",40,5])");
    EXPECT_EQ(world.count(Events::VEHICLE_CHANGED), 2);
    EXPECT_EQ(world.sent("action").at(0)["name"], Value("rentalBegin"));
    EXPECT_EQ(world.sent("action").at(1)["name"], Value("rentalEnd"));
}

TEST_F(VehicleInfoTest, nothingChangesWhileTheVehicleIsOut)
{
    vehicles->rentVehicle(scooterId);
    vehicles->setVehicleBusy(true);
    vehicles->rentVehicle(truckId);
    EXPECT_EQ(vehicles->currentVehicleId(), scooterId);

    world.pass(4000); // The scooter's time ends as well.
    EXPECT_EQ(vehicles->queuedVehicleId(), truckId) << "It was paid for.";
    vehicles->setVehicleBusy(false);
    vehicles->updateVehicle();
    EXPECT_EQ(vehicles->currentVehicleId(), truckId);
    EXPECT_EQ(vehicles->currentRental()->timeLeftInSeconds(), 600);

    vehicles->setVehicleBusy(true);
    world.pass(600);
    EXPECT_EQ(vehicles->currentVehicleId(), truckId);
    vehicles->setVehicleBusy(false);
    vehicles->updateVehicle();
    EXPECT_EQ(vehicles->currentVehicleId(), VehicleInfo::vanId);
}

TEST_F(VehicleInfoTest, onlyAPurchaseInTheGarageIsUsedAtOnce)
{
    vehicles->grantVehicle(scooterId, 1);
    EXPECT_TRUE(vehicles->hasStock(scooterId));
    vehicles->wasHardCurrencyGaragePurchase = true;
    vehicles->grantVehicle(truckId, 2);
    EXPECT_EQ(vehicles->getStockCount(truckId), 2);
    vehicles->grantVehicle(truckId, 1);
    EXPECT_EQ(vehicles->currentVehicleId(), truckId);
    EXPECT_FALSE(vehicles->wasHardCurrencyGaragePurchase);

    vehicles->decrementStock(scooterId);
    vehicles->decrementStock(scooterId);
    EXPECT_EQ(vehicles->getStockCount(scooterId), 0);
    vehicles->incrementStock(VehicleInfo::vanId);
    EXPECT_EQ(vehicles->getStockCount(VehicleInfo::vanId), 0);
    EXPECT_THROW(vehicles->incrementStock(scooterId, 0), Error);
}

TEST_F(VehicleInfoTest, aPurchaseThatComesDuringAnotherRentalLeavesLaterPresentsInTheStock)
{
    vehicles->wasHardCurrencyGaragePurchase = true;
    vehicles->rentVehicle(scooterId);
    vehicles->grantVehicle(truckId, 1);
    EXPECT_EQ(vehicles->getStockCount(truckId), 1);

    world.pass(3600);
    ASSERT_EQ(vehicles->currentVehicleId(), VehicleInfo::vanId);
    vehicles->grantVehicle(truckId, 1);
    EXPECT_EQ(vehicles->getStockCount(truckId), 2);
    EXPECT_EQ(vehicles->currentVehicleId(), VehicleInfo::vanId);
}

TEST_F(VehicleInfoTest, moreTimeKeepsTheTalliesOfARunningRental)
{
    vehicles->rentVehicle(truckId);
    vehicles->coinTally = 7;
    vehicles->extendVehicleRental(truckId, 1, 1);
    EXPECT_EQ(vehicles->coinTally, 7);
    EXPECT_EQ(vehicles->currentRental()->timeLeftInSeconds(), 2400);
}

TEST_F(VehicleInfoTest, aLoadedRentalWaitsForTheHomeScreen)
{
    vehicles->rentVehicle(scooterId);
    vehicles->incrementStock(truckId);
    const Value saved = vehicles->serialize();
    auto loaded = make<VehicleInfo>();
    loaded->deserialize(saved);
    EXPECT_EQ(toJson(loaded->serialize()), toJson(saved));
    world.pass(4000);
    EXPECT_EQ(loaded->currentVehicleId(), scooterId);
    loaded->activateCountdown();
    world.tick();
    EXPECT_EQ(loaded->currentVehicleId(), VehicleInfo::vanId);

    loaded->deserialize(parseJson(R"({"vehicleLevel": 0, "currentVehicle": 99})"));
    EXPECT_EQ(loaded->vehicleLevel(), 1);
    EXPECT_EQ(loaded->currentVehicle()->assetName, "van");
    loaded->dispose();
}
