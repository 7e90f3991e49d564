#include "zezuvuro/ui/dialog/sell/CancelSaleDialog.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "zezuvuro/data/serialization/dispensary/DispensarySlotInfo.h"
#include "zezuvuro/data/serialization/rewards/hasRoomFor.h"
#include "zezuvuro/rules/tryPay.h"
#include "zezuvuro/ui/flow/offerMoreRoom.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"

namespace zezuvuro {

void CancelSaleDialog::open(Request request)
{
    const Callback<> onFailed = request.onClose;
    openScreen<CancelSaleDialog>("cancelSaleDialog", ScreenManager::SCREEN_LAYER_DIALOG,
        [request = std::move(request)](CancelSaleDialog& dialog) { dialog.setup(request); }, {.onFailed = onFailed});
}

void CancelSaleDialog::setupFromLayout(const Value& itemDescriptor)
{
    _stashIcon = LayoutUtil::getStringValue(itemDescriptor, "stashIcon", "");
    _storageIcon = LayoutUtil::getStringValue(itemDescriptor, "storageIcon", "");
    Dialog::setupFromLayout(itemDescriptor);
}

void CancelSaleDialog::init()
{
    Dialog::init();
    bindConfirmButton("moveButton");
}

void CancelSaleDialog::setup(const Request& request)
{
    const bool isMaterial = request.slot->isMaterial();
    _store = isMaterial ? "storage" : "stash";
    _quantity = request.slot->quantity();
    _moveCost = request.moveCost;
    _confirmCallback = request.onConfirm;
    _closeCallback = request.onClose;

    requireLayoutItem<TextField>("nameText")
        ->setTextId(isMaterial ? "DIALOG_DISPENSARY_REMOVE_STORAGE_TITLE" : "DIALOG_DISPENSARY_REMOVE_STASH_TITLE");
    requireLayoutItem<AwardIcon>("itemIcon")->show(_store, request.slot->itemId());
    requireLayoutItem<TextField>("amountText")->setText(concat({"* ", _quantity}));
    requireLayoutItem<AwardIcon>("moveIcon")->showImage(isMaterial ? _storageIcon : _stashIcon);
    requireLayoutItem<PriceButton>("moveButton")->setPrice(_moveCost, PlayerWallet::CURRENCY_ZIZAZUVI);
}

void CancelSaleDialog::onConfirmClick()
{
    if (!hasRoomFor(_store, _quantity))
        offerMoreRoom(_store);
    else if (checkFunds(Price::zizazuvi(_moveCost)))
        Dialog::onConfirmClick();
    else
        onCloseClick();
}

} // namespace zezuvuro
