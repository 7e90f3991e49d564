#include "zezuvuro/data/serialization/gizmos/GizmoInfo.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

GizmoInfo::GizmoInfo(std::string_view key, int instanceId)
    : _instanceId(instanceId), _gizmoTime(own(make<Countdown>(method<&GizmoInfo::onGizmoTimeFinished>(this))))
{
    if (!key.empty())
        notBuilt();
}

std::string GizmoInfo::subSourceId() const
{
    notBuilt();
}

bool GizmoInfo::getIsPlaced() const
{
    notBuilt();
}

bool GizmoInfo::isWorking() const
{
    notBuilt();
}

bool GizmoInfo::hasInputItems() const
{
    notBuilt();
}

void GizmoInfo::startContraption()
{
    notBuilt();
}

void GizmoInfo::startTimer()
{
    notBuilt();
}

Ref<AwardData> GizmoInfo::collectGizmoItem()
{
    notBuilt();
}

bool GizmoInfo::needsMaintenance() const
{
    notBuilt();
}

bool GizmoInfo::isInMaintenance() const
{
    notBuilt();
}

void GizmoInfo::startMaintenance()
{
    notBuilt();
}

void GizmoInfo::upgradeGizmo()
{
    notBuilt();
}

void GizmoInfo::reduceCollectDelayTime(double, int, int)
{
    notBuilt();
}

void GizmoInfo::reduceMaintenanceTime(double, int, int)
{
    notBuilt();
}

void GizmoInfo::reduceAnyGizmoTime(double, int, int)
{
    notBuilt();
}

void GizmoInfo::reduceGizmoTime(int, double, int, int)
{
    notBuilt();
}

void GizmoInfo::forceMaintenceState()
{
    notBuilt();
}

std::string GizmoInfo::createSignature() const
{
    notBuilt();
}

Value GizmoInfo::serialize() const
{
    notBuilt();
}

void GizmoInfo::deserialize(const Value&, RestoreContext&)
{
    notBuilt();
}

void GizmoInfo::onGizmoTimeFinished()
{
    notBuilt();
}

} // namespace zezuvuro
