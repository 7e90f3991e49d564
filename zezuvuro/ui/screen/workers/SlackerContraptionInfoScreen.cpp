#include "zezuvuro/ui/screen/workers/SlackerContraptionInfoScreen.h"

#include "zezuvuro/data/serialization/worker/WorkerInfo.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/rules/feeding.h"
#include "zezuvuro/ui/dialog/supplyDialogs/SupplyMeter.h"

namespace zezuvuro {

void SlackerContraptionInfoScreen::setup()
{
    const SlackerData& slacker = _workerInfo->data()->slackerData;
    _inputs = drawInputs(*_workerInfo);
    CardTask task = CardTask::ofInputs(_workerInfo, _inputs);
    task.subSource = _workerInfo->subSourceId();

    setupWorkerData();
    setupConditions(std::move(task));
    setupAward(*make<AwardData>(slacker.itemType, slacker.itemId, slacker.itemAmount));
    const auto meter = requireLayoutItem<SupplyMeter>("supplyMeter");
    meter->setVisible(slacker.hasUseLimit());
    meter->show(_workerInfo->useCount(), slacker.maintenanceCount);
    onAction("placementButton", {this, [this] { goToPlacement(open); }});
}

void SlackerContraptionInfoScreen::onContinue()
{
    dismiss();
    feed(_workerInfo, _inputs);
}

} // namespace zezuvuro
