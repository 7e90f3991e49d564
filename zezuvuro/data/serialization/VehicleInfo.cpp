#include "zezuvuro/data/serialization/VehicleInfo.h"

#include "base/Fields.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <algorithm>

namespace zezuvuro {

VehicleInfo::VehicleInfo()
    : _currentRental(own(make<Countdown>(method<&VehicleInfo::onRentalFinished>(this), Countdown::AfterLoad::waits)))
{
}

Ref<VehicleData> VehicleInfo::currentVehicle() const
{
    Ref<VehicleData> vehicle = VehicleData::getVehicleById(_currentVehicleId);
    return vehicle ? vehicle : VehicleData::getVehicleById(vanId);
}

// Rentals

void VehicleInfo::rentVehicle(int vehicleId)
{
    if (!VehicleData::getVehicleById(vehicleId))
        throw Error("There is no vehicle ", vehicleId, " to rent.");
    _queuedVehicleId = vehicleId;
    flagForSave();
    if (!_isBusy)
        return updateVehicle();
    const Ref<JobList> jobs = CoreEngine::playerInfo()->jobList();
    const Ref<JobInfo> job = jobs->currentlyDoingJob();
    if (job && job == jobs->getCollectJob()) { // The van is back. Its reward goes over to the new vehicle.
        _isBusy = false;
        return updateVehicle();
    }
    // The job ends at once. When the map has shown that, it calls updateVehicle(), and the new vehicle has the reward.
    jobs->arrive();
    jobs->completeJob();
}

void VehicleInfo::updateVehicle()
{
    if (_isBusy || !VehicleData::getVehicleById(_queuedVehicleId)) // Its definition may come back.
        return;
    Ref<VehicleData> previous = currentVehicle();
    const int coins = std::exchange(coinTally, 0), experience = std::exchange(expTally, 0);
    _currentVehicleId = std::exchange(_queuedVehicleId, noVehicle);
    _isBusy = CoreEngine::playerInfo()->jobList()->currentlyDoingJob() != nullptr; // A reward that it has taken over.
    Ref<VehicleData> current = currentVehicle();
    const bool isRental = current->isRental();
    if (isRental)
        _currentRental->setCountdownInSeconds(current->rentalTime);
    incrementHistory(_currentVehicleId);
    flagForSave();

    sendAnalytic(
        make<QuentaActionEvent>(isRental ? "rentalBegin" : "rentalEnd", (isRental ? current : previous)->assetName));
    globalEvents()->dispatch(Events::VEHICLE_CHANGED, Value::record({{"id", _currentVehicleId}}));
    if (!isRental)
        globalEvents()->dispatch(
            Events::RENTAL_ENDED, Value::record({{"vehicle", previous}, {"coins", coins}, {"experience", experience}}));
}

void VehicleInfo::onRentalFinished()
{
    if (_queuedVehicleId == noVehicle) // Another rental may wait for the same job to end.
        _queuedVehicleId = vanId;
    flagForSave();
    updateVehicle();
}

void VehicleInfo::extendVehicleRental(int /*vehicleId*/, int coins, int experience)
{
    constexpr double halfAnHour = 1800;
    if (_currentRental->finished()) {
        _currentRental->setCountdownInSeconds(halfAnHour);
        coinTally = coins;
        expTally = experience;
    } else {
        _currentRental->setEndTimeInSeconds(_currentRental->endTimeInSeconds() + halfAnHour);
    }
    flagForSave();
}

void VehicleInfo::activateCountdown()
{
    _currentRental->activate();
}

// The van

void VehicleInfo::upgradeVehicle()
{
    ++_vehicleLevel;
    flagForSave();
    auto update = make<PlayerInfoUpdateEventData>();
    update->vehicleLevelChanged = true;
    announce(update);
    sendAnalytic(make<UpgradeEvent>("jobBoard", _vehicleLevel));
}

bool VehicleInfo::isUpgradingVan() const
{
    return CoreEngine::playerInfo()->upgradeInfo()->isCurrentlyUpgrading(*make<UpgradeBuildingIdentifier>("vehicle"));
}

bool VehicleInfo::isVanFree() const
{
    return !currentVehicle()->isRental() && _queuedVehicleId == noVehicle && !isUpgradingVan();
}

// Stock and history

void VehicleInfo::grantVehicle(int vehicleId, int quantity)
{
    const bool isBoughtInGarage = quantity == 1 && std::exchange(wasHardCurrencyGaragePurchase, false);
    if (isBoughtInGarage && isVanFree()) // Until it came, another may have been rented.
        rentVehicle(vehicleId);
    else
        incrementStock(vehicleId, quantity);
}

void VehicleInfo::incrementStock(int vehicleId, int quantity)
{
    if (quantity <= 0)
        throw Error("VehicleInfo.incrementStock: Trying to increment a negative value of ", quantity, ".");
    if (vehicleId == vanId)
        return;
    _history[vehicleId].stock += quantity;
    flagForSave();
    globalEvents()->dispatch(Events::VEHICLE_STOCK_ADDED);
}

void VehicleInfo::decrementStock(int vehicleId)
{
    if (!hasStock(vehicleId))
        return;
    --_history[vehicleId].stock;
    flagForSave();
}

int VehicleInfo::getStockCount(int vehicleId) const
{
    auto found = _history.find(vehicleId);
    return found == _history.end() ? 0 : found->second.stock;
}

bool VehicleInfo::hasAnyStock() const
{
    return std::ranges::any_of(
        allDefinitions<VehicleData>(), [&](const Ref<VehicleData>& vehicle) { return hasStock(vehicle->id); });
}

void VehicleInfo::incrementHistory(int vehicleId)
{
    if (vehicleId != vanId)
        ++_history[vehicleId].rentals;
}

bool VehicleInfo::isFreeVehicleAvalible() const
{
    return isRentalHistoryEmpty() && VehicleData::getFreeVehicleData() && !isUpgradingVan();
}

// The saved record

Value VehicleInfo::serialize() const
{
    Value record = writeFields(*this);
    Value history = Value::list();
    for (const auto& [id, counts] : _history)
        history.push(Value::record({{"rentals", counts.rentals}, {"stock", counts.stock}, {"id", id}}));
    record.set("vehicleHistory", history);
    return record;
}

void VehicleInfo::deserialize(const Value& saved)
{
    readFields(*this, saved);
    _vehicleLevel = savedLevel(_vehicleLevel);
    for (const Value& counts : saved["vehicleHistory"].items())
        if (counts.isRecord())
            _history[toInt(counts["id"])] = {toInt(counts["rentals"]), toInt(counts["stock"])};
    stockMissingVehicles();
}

/// A rental without a definition waits in the stock for it, and then has its whole time.
void VehicleInfo::stockMissingVehicles()
{
    const auto isMissing = [](int id) { return id > 0 && !VehicleData::getVehicleById(id); };
    if (isMissing(_queuedVehicleId))
        ++_history[std::exchange(_queuedVehicleId, _currentVehicleId == vanId ? noVehicle : vanId)].stock;
    if (!isMissing(_currentVehicleId) || !(_currentRental->timeLeftInMillis() > 0))
        return;
    ++_history[std::exchange(_currentVehicleId, vanId)].stock;
    _currentRental->stop();
    coinTally = expTally = 0;
    if (_queuedVehicleId == vanId)
        _queuedVehicleId = noVehicle;
}

void VehicleInfo::onDispose()
{
    _isBusy = false;
    Object::onDispose();
}

} // namespace zezuvuro
