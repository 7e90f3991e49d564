#include "zezuvuro/ui/dialog/supplyDialogs/SupplyDialogs.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/cycleSeconds.h"
#include "zezuvuro/ui/dialog/contraption/WorkerDetails.h"
#include "zezuvuro/ui/dialog/gizmoDialogs/offerGizmoReturn.h"
#include "zezuvuro/ui/dialog/supplyDialogs/BootWorkerConfirmationDialog.h"
#include "zezuvuro/ui/flow/sendWorkerAway.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/figures/PuppetIcons.h"
#include "zezuvuro/ui/widget/figures/WorkerSprite.h"
#include "zezuvuro/ui/widget/timers/AwardProgressTimer.h"

namespace zezuvuro {

namespace {

constexpr std::string_view layer = ScreenManager::SCREEN_LAYER_DIALOG;

/// What one run gives, and how long it takes.
void showOutput(SpriteBase& dialog, const std::string& typeIcon, const AwardData& output, int seconds)
{
    const auto timer = dialog.requireLayoutItem<AwardProgressTimer>("head.progressTimer");
    timer->setBackground(typeIcon);
    timer->setAward(output);
    timer->showDuration(seconds);
}

} // namespace

// Buildings

void ContraptionSupplyDialog::open(const Ref<ContraptionInfo>& contraption)
{
    openScreen<ContraptionSupplyDialog>("contraptionSupplyDialog", layer,
        [contraption](ContraptionSupplyDialog& dialog) { dialog.setContraption(contraption); });
}

void ContraptionSupplyDialog::setContraption(const Ref<ContraptionInfo>& contraption)
{
    requireLayoutItem<AwardIcon>("head.contraptionIcon")->showImage(contraption->icon());
    show(contraption->data()->translatedName(), Resupply::of(contraption));
}

// Gizmos

void GizmoSupplyDialog::open(const Ref<GizmoInfo>& gizmo)
{
    openScreen<GizmoSupplyDialog>(
        "gizmoSupplyDialog", layer, [gizmo](GizmoSupplyDialog& dialog) { dialog.setGizmo(gizmo); });
}

void GizmoSupplyDialog::setGizmo(const Ref<GizmoInfo>& gizmo)
{
    _gizmo = gizmo;
    const GizmoData& data = *gizmo->data();
    requireLayoutItem<GizmoIcon>("head.gizmoIcon")->setGizmo(data);
    showOutput(
        *this, GizmoData::getGizmoTypeIcon(data.gizmoType), *gizmo->output(), gizmo->currentLevelData()->collectDelay);
    onTap("removeButton", method<&GizmoSupplyDialog::onRemoveButtonPressed>(this));
    show(data.translatedName(), Resupply::of(gizmo));
}

void GizmoSupplyDialog::onRemoveButtonPressed()
{
    offerGizmoReturn(_gizmo, method<&GizmoSupplyDialog::dismiss>(this));
}

// Slackers

void WorkerSupplyDialog::open(const Ref<WorkerInfo>& worker)
{
    openScreen<WorkerSupplyDialog>(
        "workerSupplyDialog", layer, [worker](WorkerSupplyDialog& dialog) { dialog.setWorker(worker); });
}

void WorkerSupplyDialog::setWorker(const Ref<WorkerInfo>& worker)
{
    _worker = worker;
    const WorkerData& data = *worker->data();
    const SlackerData& slacker = data.slackerData;
    requireLayoutItem<WorkerSprite>("head.worker")->setupWithWorker(worker->data());
    showRarityStars(*requireLayoutItem<SpriteBase>("head.starContainer"), data.rarity);
    showOutput(*this, SlackerData::getSlackerTypeIcon(slacker.slackerType),
        *make<AwardData>(slacker.itemType, slacker.itemId, slacker.itemAmount), cycleSeconds(slacker));
    onTap("removeButton", method<&WorkerSupplyDialog::onRemoveButtonPressed>(this));
    show(data.translatedName(), Resupply::of(worker), Instant::always);
}

void WorkerSupplyDialog::onRemoveButtonPressed()
{
    dismiss();
    BootWorkerConfirmationDialog::open({.worker = _worker->data(),
        .onConfirm = unowned([worker = _worker] { sendWorkerAway(worker, "bootWorkerSupplyDialog"); })});
}

} // namespace zezuvuro
