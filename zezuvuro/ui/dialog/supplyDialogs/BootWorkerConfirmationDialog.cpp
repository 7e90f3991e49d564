#include "zezuvuro/ui/dialog/supplyDialogs/BootWorkerConfirmationDialog.h"

#include "zezuvuro/data/static/WorkerData.h"
#include "zezuvuro/ui/widget/figures/WorkerSprite.h"

namespace zezuvuro {

void BootWorkerConfirmationDialog::open(Request request)
{
    openScreen<BootWorkerConfirmationDialog>("bootWorkerConfirmationDialog", SCREEN_LAYER_CONFIRMATION,
        [request = std::move(request)](BootWorkerConfirmationDialog& dialog) {
            dialog.setupDialog(
                Localization::translate("CONFIRM_BOOT_WORKER_CONTENT"), request.onConfirm, request.onCancel);
            dialog.setCharacter(request.worker);
        });
}

void BootWorkerConfirmationDialog::setCharacter(const Ref<WorkerData>& worker)
{
    requireLayoutItem<TextField>("title")->setText(worker->translatedName());
    requireLayoutItem<WorkerSprite>("roadWindow.characterImage")->setupWithWorker(worker);
}

} // namespace zezuvuro
