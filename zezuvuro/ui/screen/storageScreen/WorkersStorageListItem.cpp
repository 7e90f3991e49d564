#include "zezuvuro/ui/screen/storageScreen/WorkersStorageListItem.h"

#include "corvex/utils/Debugger.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/dialog/supplyDialogs/BootWorkerConfirmationDialog.h"
#include "zezuvuro/ui/screen/storageScreen/StorageScreen.h"
#include "zezuvuro/ui/screen/workers/WorkerPlacementScreen.h"
#include "zezuvuro/ui/widget/MarkedText.h"

namespace zezuvuro {

void WorkersStorageListItem::init()
{
    StorageListItem::init();
    onTap(*this, "useButton", method<&WorkersStorageListItem::onUseClick>(this));
}

void WorkersStorageListItem::setWorker(const Ref<WorkerInfo>& worker)
{
    _worker = worker;
    if (worker->state() != WorkerInfo::WS_IN_STORAGE) {
        Debugger::logWarning(this, "In-storage worker state incorrect.  current = ", worker->state());
        worker->setState(WorkerInfo::WS_IN_STORAGE);
    }
    show("slacker", worker->data()->key(), worker->data()->translatedName(), 1);

    const auto bonus = requireLayoutItem<SpriteBase>("bonusValueContainer");
    bonus->setVisible(worker->bonusValue() > 0);
    bonus->requireLayoutItem<MarkedText>("bonusExperienceText")
        ->setTextId("WORKER_PLACEMENT_BONUS_TEXT", Value::record({{"value", worker->bonusValue()}}));
    if (!bonus->visible()) { // The name takes the middle of both lines.
        const Ref<DisplayObject> name = getLayoutItem("itemName");
        name->setY((name->y() + bonus->y() + bonus->height() - name->height()) / 2);
    }
}

void WorkersStorageListItem::onUseClick()
{
    StorageScreen::dismissCurrent();
    WorkerPlacementScreen::open({.worker = _worker});
}

void WorkersStorageListItem::onTrashClick()
{
    const auto boot = [id = _worker->id()] {
        CoreEngine::playerInfo()->removeWorkerInfo(id, "boot");
        flagForSave();
        StorageScreen::dismissCurrent();
    };
    BootWorkerConfirmationDialog::open({.worker = _worker->data(), .onConfirm = unowned(boot)});
}

} // namespace zezuvuro
