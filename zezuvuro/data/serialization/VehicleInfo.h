#pragma once

#include "zezuvuro/data/serialization/Countdown.h"
#include "zezuvuro/data/static/VehicleData.h"

#include <map>

namespace zezuvuro {

/// The vehicles of a player: the van, which is always there, and rentals that replace it for a time and make jobs pay
/// more. A vehicle that is out on a job cannot change; the change waits until the job ends.
class VehicleInfo : public Object {
public:
    static constexpr int vanId = 1;
    static constexpr int noVehicle = -1;

    VehicleInfo();

    int currentVehicleId() const { return _currentVehicleId; }
    /// Returns the van if the rented vehicle has no definition any more.
    Ref<VehicleData> currentVehicle() const;
    int queuedVehicleId() const { return _queuedVehicleId; }

    /// Starts the rental now, or queues it while the vehicle is out on a job.
    void rentVehicle(int vehicleId);
    /// Adds half an hour. The tallies are used only if the rental had ended.
    void extendVehicleRental(int vehicleId, int coinTally, int expTally);
    const Ref<Countdown>& currentRental() const { return _currentRental; }
    /// Switches to the queued vehicle, if there is one and the job has ended.
    void updateVehicle();
    /// Call when the home screen is ready.
    void activateCountdown();
    bool vehicleBusy() const { return _isBusy; }
    void setVehicleBusy(bool isBusy) { _isBusy = isBusy; }

    // What jobs paid during the rental.
    int coinTally = 0;
    int expTally = 0;

    // The van
    int vehicleLevel() const { return _vehicleLevel; }
    void upgradeVehicle();
    bool isUpgradingVan() const;
    /// True if a vehicle can be rented: none is rented or queued, and the van is not being upgraded.
    bool isVanFree() const;

    // The stock of rentals that the player can start later. The van is never counted.
    /// Grants a reward. It goes into the stock, but is rented at once after a purchase in the garage.
    void grantVehicle(int vehicleId, int quantity);
    bool wasHardCurrencyGaragePurchase = false;
    void incrementStock(int vehicleId, int quantity = 1);
    void decrementStock(int vehicleId);
    int getStockCount(int vehicleId) const;
    bool hasStock(int vehicleId) const { return getStockCount(vehicleId) > 0; }
    bool hasAnyStock() const;

    void incrementHistory(int vehicleId);
    /// True if the player has never rented a vehicle or had one in stock.
    bool isRentalHistoryEmpty() const { return _history.empty(); }
    /// True if the player can have the first rental for free now.
    bool isFreeVehicleAvalible() const;

    Value serialize() const;
    void deserialize(const Value& saved);

    static void eachField(auto& self, auto&& field)
    {
        field("vehicleLevel", self._vehicleLevel);
        field("currentVehicle", self._currentVehicleId);
        field("currentRental", *self._currentRental);
        field("queuedVehicle", self._queuedVehicleId);
        field("vehicleBusy", self._isBusy);
        field("coinTally", self.coinTally);
        field("expTally", self.expTally);
    }

protected:
    void onDispose() override;

private:
    struct History {
        int rentals = 0;
        int stock = 0;
    };

    void onRentalFinished();
    void stockMissingVehicles();

    int _vehicleLevel = 1;
    int _currentVehicleId = vanId;
    int _queuedVehicleId = noVehicle;
    bool _isBusy = false;
    Ref<Countdown> _currentRental;
    std::map<int, History> _history;
};

} // namespace zezuvuro
