#include "zezuvuro/ui/screen/homeScreen/isometric/character/SlackerTile.h"

#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/worker/WorkerInfo.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedUpOffer.h"

namespace zezuvuro {

bool SlackerTile::isStorable() const
{
    const std::string& type = _workerInfo->data()->slackerData.slackerType;
    return !(_workerInfo->isSlackerCollectReady() && (type == "repeater" || type == "contraption"));
}

bool SlackerTile::acceptStorage()
{
    const SlackerData& slacker = _workerInfo->data()->slackerData;
    const bool needsResupply = slacker.hasUseLimit() && _workerInfo->isMaintenanceRequired();
    if (slacker.slackerType != "contraption" || needsResupply || _workerInfo->slackerTime()->finished())
        return true;
    SpeedUpOffer::open(SpeedUp::ofSlacker(*_workerInfo));
    return false;
}

void SlackerTile::addToStorage()
{
    player()->addWorkerToStorage(std::to_string(_workerInfo->id()), 1, "mapMove");
}

/// The worker came from the bus stop, or stood on the map with a job chain.
void SlackerTile::onStoredWhilePlacing()
{
    if (player()->busStopWorkerId() == _workerInfo->id())
        player()->clearCurrentBusStopWorker(PlayerInfo::Visitor::staysOnFarm);
    else
        player()->homeIsometricGridInfo()->removeJobChainWorkerMapItem(*_workerInfo);
}

void SlackerTile::onButtonTouch()
{
    notBuiltYet("SlackerTile");
}

} // namespace zezuvuro
