#include "zezuvuro/ui/dialog/sell/TrashItemDialog.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/ValueSelector.h"

namespace zezuvuro {

void TrashItemDialog::open(const Ref<ItemData>& item, int quantity)
{
    openScreen<TrashItemDialog>("trashItemDialog", ScreenManager::SCREEN_LAYER_DIALOG,
        [item, quantity](TrashItemDialog& dialog) { dialog.setItemInfo(item, quantity); });
}

void TrashItemDialog::init()
{
    GenericDialog::init();
    _amount = requireLayoutItem<ValueSelector>("trashItemValueSelector");
}

void TrashItemDialog::setItemInfo(const Ref<ItemData>& item, int quantity)
{
    _item = item;
    requireLayoutItem<AwardIcon>("itemImage")->showImage(item->icon);
    _amount->setMinValue(1);
    _amount->setMaxValue(quantity);
    const bool isMaterial = item->isMaterial();
    setup({.titleStringId = "TRASH_ITEM_TITLE",
        .contentStringId = isMaterial ? "STORAGE_TRASH_ITEM" : "STASH_TRASH_ITEM",
        .contentData = Value::record({{"amount", quantity}, {"itemName", item->getTranslatedName(quantity > 1)}}),
        .btnYesStringId = isMaterial ? "STORAGE_TRASH_ITEM_CONFIRM" : "STASH_TRASH_ITEM_CONFIRM",
        .yesCallback = method<&TrashItemDialog::onTrashConfirm>(this)});
}

void TrashItemDialog::onTrashConfirm()
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const int amount = _amount->value();
    if (_item->isProduct())
        player->removeItemFromStash(_item->key(), amount);
    else if (_item->isMaterial())
        player->removeItemFromStorage(_item->key(), amount, {.source = "storageTrash"});
    else
        return sendAnalytic(make<QuentaErrorEvent>(
            "Trying to Trash a non-trashable item", "Trash Item", "TrashItemDialog", "onTrashConfirm"));
    globalEvents()->dispatch(Events::TRASHED_ITEM, Value::record({{"itemId", _item->key()}, {"amount", amount}}));
}

} // namespace zezuvuro
