#include "zezuvuro/ui/screen/workers/SlackerContraptionInfoScreen.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/announceInput.h"
#include "zezuvuro/ui/dialog/supplyDialogs/SupplyMeter.h"

namespace zezuvuro {

void SlackerContraptionInfoScreen::setup()
{
    const SlackerData& slacker = _workerInfo->data()->slackerData;
    for (const ContraptionItemData& recipe : slacker.inputs) {
        const std::string item = recipe.getItemId();
        InputResourceData& input = _inputs.emplace_back(typeOfItem(item), item, recipe.quantity());
        input.source = "feed";
        input.subSource = _workerInfo->subSourceId();
    }
    CardTask task = CardTask::ofInputs(_inputs);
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
    SaveManager::Operation operation;
    dismiss();
    for (const InputResourceData& input : _inputs) {
        CoreEngine::playerInfo()->removeInputResource(input);
        announceInput("inputWorker", _workerInfo->data()->key(), input.item, input.quantity);
    }
    _workerInfo->startContraption(_inputs);
    flagForSave();
}

} // namespace zezuvuro
