#include "zezuvuro/data/serialization/VehicleInfo.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

VehicleInfo::VehicleInfo()
    : _currentRental(own(make<Countdown>(method<&VehicleInfo::onRentalFinished>(this), Countdown::AfterLoad::waits)))
{
}

void VehicleInfo::rentVehicle(int)
{
    notBuilt();
}

void VehicleInfo::extendVehicleRental(int, int, int)
{
    notBuilt();
}

void VehicleInfo::updateVehicle()
{
    notBuilt();
}

void VehicleInfo::activateCountdown()
{
    notBuilt();
}

void VehicleInfo::upgradeVehicle()
{
    notBuilt();
}

bool VehicleInfo::isUpgradingVan() const
{
    notBuilt();
}

void VehicleInfo::grantVehicle(int, int)
{
    notBuilt();
}

void VehicleInfo::incrementStock(int, int)
{
    notBuilt();
}

void VehicleInfo::decrementStock(int)
{
    notBuilt();
}

int VehicleInfo::getStockCount(int) const
{
    notBuilt();
}

bool VehicleInfo::hasAnyStock() const
{
    notBuilt();
}

void VehicleInfo::incrementHistory(int)
{
    notBuilt();
}

bool VehicleInfo::isFreeVehicleAvalible() const
{
    notBuilt();
}

Value VehicleInfo::serialize() const
{
    notBuilt();
}

void VehicleInfo::deserialize(const Value&)
{
    notBuilt();
}

void VehicleInfo::onRentalFinished()
{
    notBuilt();
}

} // namespace zezuvuro
