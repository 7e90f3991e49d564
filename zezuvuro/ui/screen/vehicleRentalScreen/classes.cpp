#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/screen/vehicleRentalScreen/VehicleDialogs.h"
#include "zezuvuro/ui/screen/vehicleRentalScreen/VehicleRentalScreen.h"

void zezuvuro::registerVehicleRentalClasses(base::ClassRegistry& classes)
{
    auto package = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.screen.vehicleRentalScreen");
    package.add<VehicleRentalScreen, ScreenBase>("VehicleRentalScreen");
    package.add<VehicleExpiryDialog, Dialog>("VehicleExpiryDialog");
    package.add<VehicleFTUEDialog, Dialog>("VehicleFTUEDialog");
}
