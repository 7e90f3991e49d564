#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"

#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/data/serialization/gizmos/GizmoInfo.h"
#include "zezuvuro/data/serialization/worker/WorkerInfo.h"

namespace zezuvuro {

std::vector<LandSegmentData::Area> HomeScreenIsometricGridInfo::unlockedBounds() const
{
    notBuilt();
}

std::vector<Ref<LandSegmentData>> HomeScreenIsometricGridInfo::lockedLandSegments() const
{
    notBuilt();
}

std::vector<Ref<LandSegmentData>> HomeScreenIsometricGridInfo::unlockedLandSegments() const
{
    notBuilt();
}

bool HomeScreenIsometricGridInfo::canUnlockLand(const LandSegmentData&, bool) const
{
    notBuilt();
}

bool HomeScreenIsometricGridInfo::canAffordLandUnlock(std::string_view, int) const
{
    notBuilt();
}

void HomeScreenIsometricGridInfo::unlockLand(const Ref<LandSegmentData>&)
{
    notBuilt();
}

std::optional<LandSegmentData::Item> HomeScreenIsometricGridInfo::getOrigMapItem(std::string_view) const
{
    notBuilt();
}

void HomeScreenIsometricGridInfo::placeMapItem(std::string_view, std::string_view, const Ref<Object>&, Placed)
{
    notBuilt();
}

void HomeScreenIsometricGridInfo::placeSlacker(
    const Ref<WorkerInfo>&, std::string_view, const Ref<Object>&, std::optional<Cell>, Placed)
{
    notBuilt();
}

void HomeScreenIsometricGridInfo::placeGizmo(
    const Ref<GizmoInfo>&, std::string_view, const Ref<Object>&, std::optional<Cell>, Placed)
{
    notBuilt();
}

Ref<ZeIsometricTileInfo> HomeScreenIsometricGridInfo::addMapItem(std::string_view, int, int)
{
    notBuilt();
}

Ref<IsometricTileInfo> HomeScreenIsometricGridInfo::getMapItem(std::string_view, int, int) const
{
    notBuilt();
}

void HomeScreenIsometricGridInfo::removeMapItem(std::string_view, int, int)
{
    notBuilt();
}

void HomeScreenIsometricGridInfo::removeMapItemByInfo(const Ref<IsometricTileInfo>&)
{
    notBuilt();
}

int HomeScreenIsometricGridInfo::getTileCountByKey(std::string_view, bool) const
{
    notBuilt();
}

void HomeScreenIsometricGridInfo::removeGizmo(const Ref<GizmoInfo>&)
{
    notBuilt();
}

bool HomeScreenIsometricGridInfo::isGizmoPlaced(const GizmoInfo&) const
{
    notBuilt();
}

bool HomeScreenIsometricGridInfo::jobChainWorkerMapItemExists(const WorkerInfo&) const
{
    notBuilt();
}

void HomeScreenIsometricGridInfo::removeJobChainWorkerMapItem(const WorkerInfo&)
{
    notBuilt();
}

Ref<SlackerTileInfo> HomeScreenIsometricGridInfo::getSlackerTileInfo(const WorkerInfo&) const
{
    notBuilt();
}

void HomeScreenIsometricGridInfo::removeSlackerWorkerMapItem(const WorkerInfo&)
{
    notBuilt();
}

void HomeScreenIsometricGridInfo::replaceSlackerWorkerMapItem(const WorkerInfo&, const Ref<WorkerInfo>&)
{
    notBuilt();
}

Value HomeScreenIsometricGridInfo::serialize() const
{
    notBuilt();
}

void HomeScreenIsometricGridInfo::deserialize(const Value&, RestoreContext&)
{
    notBuilt();
}

} // namespace zezuvuro
