#include "zezuvuro/data/static/VehicleData.h"

#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

Ref<VehicleData> VehicleData::getFreeVehicleData()
{
    int id = TweakableData::getTweakableAsInt("freeVehicleId");
    return id > 1 ? getVehicleById(id) : nullptr;
}

} // namespace zezuvuro
