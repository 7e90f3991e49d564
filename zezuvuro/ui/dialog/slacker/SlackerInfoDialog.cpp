#include "zezuvuro/ui/dialog/slacker/SlackerInfoDialog.h"

#include "corvex/utils/Debugger.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/cycleSeconds.h"
#include "zezuvuro/data/static/withRarity.h"
#include "zezuvuro/rules/shownInputs.h"
#include "zezuvuro/ui/dialog/contraption/WorkerDetails.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/figures/WorkerSprite.h"

namespace zezuvuro {

void SlackerInfoDialog::open(std::string_view workerId)
{
    const Ref<WorkerData> worker = WorkerData::getWorkerById(workerId);
    if (!worker)
        return Debugger::logWarning("SlackerInfoDialog", "There is no worker ", workerId, ".");
    openScreen<SlackerInfoDialog>(
        "slackerInfoDialog", SCREEN_LAYER_CONFIRMATION, [worker](SlackerInfoDialog& dialog) { dialog.setup(worker); });
}

void SlackerInfoDialog::setup(const Ref<WorkerData>& worker)
{
    requireLayoutItem<WorkerSprite>("head.workerSprite")->setupWithWorker(worker);
    showRarityStars(*requireLayoutItem<SpriteBase>("head.starContainer"), worker->rarity);
    const Ref<ContraptionInfo> building = CoreEngine::playerInfo()->getContraption(worker->contraption);
    if (building && building->level() > 0)
        requireLayoutItem<AwardIcon>("head.contraptionIcon")->showImage(building->icon());

    const SlackerData& slacker = worker->slackerData;
    describe({.title = withRarity(Localization::translate(concat({"WORKER_RARITY_", worker->rarity + 1, "_STAR"})),
                  "SLACKER_TYPE_" + toUpperCase(slacker.slackerType)),
        .rarity = worker->rarity,
        .nameId = worker->nameId(),
        .descriptionId = worker->personalityTextId(),
        .useLimit = slacker.maintenanceCount,
        .typeIcon = SlackerData::getSlackerTypeIcon(slacker.slackerType),
        .output =
            slacker.itemId.empty() ? nullptr : make<AwardData>(slacker.itemType, slacker.itemId, slacker.itemAmount),
        .seconds = cycleSeconds(slacker),
        .inputs = slacker.slackerType == "contraption" ? shownInputs(slacker) : std::vector<InputResourceData>()});
}

} // namespace zezuvuro
