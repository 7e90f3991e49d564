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
    /// The van for a rental that the definitions do not know any more.
    Ref<VehicleData> currentVehicle() const;
    int queuedVehicleId() const { return _queuedVehicleId; }

    /// Starts the rental now, or queues it while the vehicle is out on a job.
    void rentVehicle(int vehicleId);
    /// Half an hour more. Tallies count only when the rental was over.
    void extendVehicleRental(int vehicleId, int coinTally, int expTally);
    const Ref<Countdown>& currentRental() const { return _currentRental; }
    /// Switches to the queued vehicle, if there is one and the job has ended.
    void updateVehicle();
    /// After loading.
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

    // Rentals that wait to be started. The van is never counted.
    /// A reward: into the stock, or after a purchase in the garage at once into use.
    void grantVehicle(int vehicleId, int quantity);
    bool wasHardCurrencyGaragePurchase = false;
    void incrementStock(int vehicleId, int quantity = 1);
    void decrementStock(int vehicleId);
    int getStockCount(int vehicleId) const;
    bool hasStock(int vehicleId) const { return getStockCount(vehicleId) > 0; }
    bool hasAnyStock() const;

    void incrementHistory(int vehicleId);
    /// Neither rented nor had one in stock.
    bool isRentalHistoryEmpty() const { return _history.empty(); }
    /// The first one is free, at times.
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

    int _vehicleLevel = 1;
    int _currentVehicleId = vanId;
    int _queuedVehicleId = noVehicle;
    bool _isBusy = false;
    Ref<Countdown> _currentRental;
    std::map<int, History> _history;
};

} // namespace zezuvuro
