#include "zezuvuro/ui/dialog/gachaChest/GachaChestPurchaseInfoDialog.h"

#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/ui/dialog/gachaChest/chestPrice.h"

namespace zezuvuro {

void GachaChestPurchaseInfoDialog::open(Request request)
{
    openScreen<GachaChestPurchaseInfoDialog>("gachaChestPurchaseInfoDialog", ScreenManager::SCREEN_LAYER_DIALOG,
        [request](GachaChestPurchaseInfoDialog& dialog) { dialog.setupPurchase(request); });
}

void GachaChestPurchaseInfoDialog::init()
{
    GachaChestBaseInfoDialog::init();
    _claimButton = requireLayoutItem<ButtonBase>("claimButton");
    _timer = requireLayoutItem<SpriteBase>("timerBackground");
    nameForTutorials("gachaChestInfoDialog", this);
}

void GachaChestPurchaseInfoDialog::setupPurchase(const Request& request)
{
    _product = request.product;
    _onPurchase = request.onPurchase;
    const bool isFree = CoreEngine::playerInfo()->gachaChest()->isFreeGachaChest(_product);
    _button = isFree ? _claimButton : showPrice(*requireLayoutItem<SpriteBase>("buyButton"), *_product);
    _button->setEnabled(false);
    onTap(*_button, method<&GachaChestPurchaseInfoDialog::onBuyButtonPressed>(this));
    if (isFree)
        showWaitForFreeChest();
    setupBase(request.chestId);
}

void GachaChestPurchaseInfoDialog::showWaitForFreeChest()
{
    const Ref<GachaChestInfo> chests = CoreEngine::playerInfo()->gachaChest();
    const bool isWaiting = !chests->canClaimFreeGachaChest(_product);
    _timer->setVisible(isWaiting);
    _claimButton->setVisible(!isWaiting);
    if (isWaiting)
        _timer->requireLayoutItem<TextField>("timerText")
            ->setText(TimeUtils::countdownText(chests->getGachaChestCountdown(_product)->timeLeftInSeconds()));
}

void GachaChestPurchaseInfoDialog::onUpdateAfterChildren(double millis)
{
    GachaChestBaseInfoDialog::onUpdateAfterChildren(millis);
    if (_timer->visible())
        showWaitForFreeChest();
}

void GachaChestPurchaseInfoDialog::enableButtons()
{
    _button->setEnabled(_button == _claimButton || hasPrice(*_product));
}

void GachaChestPurchaseInfoDialog::onBuyButtonPressed()
{
    _button->setEnabled(false);
    if (_onPurchase)
        _onPurchase(method<&GachaChestPurchaseInfoDialog::enableButtons>(this));
}

} // namespace zezuvuro
