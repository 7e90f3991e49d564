#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"

void zezuvuro::registerVehicleRentalClasses(base::ClassRegistry& /*classes*/) {}
