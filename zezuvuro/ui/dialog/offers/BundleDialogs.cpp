#include "zezuvuro/ui/dialog/offers/BundleDialogs.h"

#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/ui/dialog/DialogRows.h"
#include "zezuvuro/ui/dialog/rewards/celebration.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/flow/rewardLooks.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"
#include "zezuvuro/ui/widget/FlowGroup.h"

namespace zezuvuro {

namespace {

Ref<SpriteBase> makeCell(const Ref<AwardData>& line)
{
    const auto cell = buildLayout<SpriteBase>("promoDialogListItem");
    showAsPrize(*cell->requireLayoutItem<AwardIcon>("icon"), *line);
    if (line->quantity() > 1)
        cell->requireLayoutItem<TextField>("amount")->setTextString(timesText(line->quantity()));
    cell->requireLayoutItem<TextField>("title")->setTextString(line->simpleName());
    onTap(*cell, "infoButton", {cell, [line] { openAwardInfo(line->type(), line->item); }})
        ->setVisible(hasAwardInfo(line->type()));
    return cell;
}

} // namespace

void BundleDialog::showBundle(const Ref<PurchasableItemData>& product, WeakCallback<> onBuy)
{
    onBackKey(method<&BundleDialog::onCloseClick>(this));
    const bool costsZizazuvi = product->currency() == "zizazuvi";
    const auto button = onTap<PriceButton>(costsZizazuvi ? "premiumButton" : "buyButton", std::move(onBuy));
    button->setVisible(true);
    if (product->currency().empty())
        button->setEnabled(false);
    else
        button->setPrice(*product);

    const DialogRows rows(*this, {"content", "rewardContainer"});
    requireLayoutItem<TextField>("title")->setTextString(product->clientData->title());
    _contentText->setTextString(product->clientData->description());
    const auto cells = requireLayoutItem<FlowGroup>("rewardContainer");
    for (const Ref<AwardData>& line : product->goods())
        cells->addChild(makeCell(line));
    cells->arrange();
    rows.fit();
}

void PromoDialog::open(const Ref<PurchasableItemData>& product, Callback<> onBuy)
{
    openScreen<PromoDialog>("promoDialog", ScreenManager::SCREEN_LAYER_DIALOG, [=](PromoDialog& dialog) {
        dialog.showBundle(product, {&dialog, [&dialog, onBuy] { dialog.answer(onBuy); }});
    });
}

void StarterPackPopup::open(const Ref<PurchasableItemData>& product, Callback<void(bool)> onClosed)
{
    const auto fill = [=](StarterPackPopup& popup) {
        popup._product = product;
        popup._onClosed = std::make_shared<Callback<void(bool)>>(onClosed);
        popup.showBundle(product, method<&StarterPackPopup::buy>(&popup));
    };
    openScreen<StarterPackPopup>("starterPackPopup", ScreenManager::SCREEN_LAYER_DIALOG, fill,
        {.onFailed = unowned([onClosed]() mutable { onClosed.callOnce(false); })});
}

void StarterPackPopup::buy()
{
    if (std::exchange(_isBuying, true))
        return;
    const auto onEnd = [watched = WeakRef<StarterPackPopup>(this), onClosed = _onClosed](bool isBought) {
        const Ref<StarterPackPopup> popup = watched.lock();
        const bool isStillOpen = popup && popup->isOpen();
        if (isStillOpen && !isBought) {
            popup->_isBuying = false;
            return;
        }
        if (isStillOpen)
            popup->dismiss();
        onClosed->callOnce(isBought);
    };
    PurchasableItemManager::instance()->startPurchaseFlow(_product, unowned(onEnd));
}

void StarterPackPopup::onCloseClick()
{
    const auto onClosed = _isBuying ? nullptr : _onClosed;
    dismiss();
    if (onClosed)
        onClosed->callOnce(false);
}

} // namespace zezuvuro
