#include "zezuvuro/ui/screen/homeScreen/isometric/building/jobBoard/RentalTimer.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/secondsLeft.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/widget/AwardIcon.h"

namespace zezuvuro {

void RentalTimer::init()
{
    ProgressTimer::init();
    globalEvents()->listen(Events::VEHICLE_CHANGED, method<&RentalTimer::showRental>(this));
    showRental();
}

void RentalTimer::setWanted(bool isWanted)
{
    _isWanted = isWanted;
    showRental();
}

void RentalTimer::onUpdateBeforeChildren(double millis)
{
    if (visible())
        showRental();
    ProgressTimer::onUpdateBeforeChildren(millis);
}

void RentalTimer::showRental()
{
    const int seconds = _isWanted ? secondsLeft(CoreEngine::playerInfo()->vehicles()->currentRental()) : 0;
    setVisible(seconds > 0);
    if (seconds == 0)
        return;
    const Ref<VehicleData> vehicle = CoreEngine::playerInfo()->vehicles()->currentVehicle();
    if (std::exchange(_shownVehicleId, vehicle->id) != vehicle->id)
        requireLayoutItem<AwardIcon>("vehicleIcon")->show("vehicle", vehicle->key());
    setSecondsRemaining(seconds, vehicle->rentalTime);
    setColor(seconds <= vehicle->warningTime ? WARNING_COLOR : RUNNING_COLOR);
}

} // namespace zezuvuro
