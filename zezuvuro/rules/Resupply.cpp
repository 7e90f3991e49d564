#include "zezuvuro/rules/Resupply.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/rules/tryPay.h"

#include <cmath>

namespace zezuvuro {

Resupply Resupply::of(const Ref<GizmoInfo>& gizmo)
{
    const Ref<GizmoLevelData> level = gizmo->currentLevelData();
    return {.isDue = [gizmo] { return gizmo->needsMaintenance() && !gizmo->isInMaintenance(); },
        .inputs = level->maintenanceInputResources,
        .seconds = level->maintanceTime,
        .subSource = gizmo->subSourceId(),
        .runsUsed = gizmo->useCount(),
        .runsTotal = level->useLimit,
        .begin = method<&GizmoInfo::startMaintenance>(gizmo),
        .countdown = gizmo->gizmoTime()};
}

Resupply Resupply::of(const Ref<ContraptionInfo>& contraption)
{
    const int runs = contraption->maintenanceIntervalTotal();
    return {.isDue = [contraption] { return contraption->hasPendingMaintenance(); },
        .inputs = contraption->getMaintenanceInputResources(),
        .seconds = contraption->getMaintenanceTime(),
        .subSource = contraption->subSourceId(),
        // An upgrade resets the count, but a resupply that was due stays due.
        .runsUsed = contraption->hasPendingMaintenance() ? runs : contraption->maintenanceIntervalCount(),
        .runsTotal = runs,
        .begin = method<&ContraptionInfo::startMaintenance>(contraption),
        .countdown = contraption->stateTime()};
}

Resupply Resupply::of(const Ref<WorkerInfo>& worker)
{
    return {.isDue = [worker] { return worker->isMaintenanceRequired(); },
        .inputs = worker->getMaintenanceInputResources(),
        .subSource = worker->subSourceId(),
        .runsUsed = worker->useCount(),
        .runsTotal = worker->data()->slackerData.maintenanceCount,
        .begin = method<&WorkerInfo::doMaintenance>(worker)};
}

int Resupply::instantPrice() const
{
    int price = toInt32(std::ceil(seconds * TweakableData::getUpgradeSpeedUpCostPerSecond()));
    for (const InputResourceData& input : inputs)
        price += input.speedBuyPotbuckCost();
    return price;
}

void Resupply::start() const
{
    const SaveManager::Operation operation;
    CoreEngine::playerInfo()->removeInputResources(inputs);
    begin();
}

void Resupply::finishInstantly() const
{
    const SaveManager::Operation operation;
    if (!tryPay(Price::zizazuvi(instantPrice()),
            {.source = ContraptionInfo::SOURCE_MAINTENANCE_INSTANT, .subSource = subSource}))
        return;
    begin();
    if (countdown)
        countdown->fastForward();
}

} // namespace zezuvuro
