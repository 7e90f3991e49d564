#include "zezuvuro/ui/flow/PurchaseFlow.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/purchases/CorvexPurchaseManager.h"
#include "corvex/purchases/PurchaseEvents.h"
#include "device/Device.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/rules/storePurchases.h"
#include "zezuvuro/ui/dialog/Dialog.h"
#include "zezuvuro/ui/dialog/rewards/RewardDialog.h"

namespace zezuvuro {

namespace {

// The platform's store says nothing of a cancelled or deferred purchase.
constexpr int maxIdleSeconds = 5;
constexpr int secondsUntilPlayerMayLeave = 30;

void showNotice(std::string_view message)
{
    DialogUtil::instance()->oneButtonConfirmation(
        {.title = "STORE_PURCHASE_ERROR_TITLE", .message = std::string(message)});
}

Ref<IPurchaseManager> platformStore()
{
    return PurchasableItemManager::instance()->corvexPurchaser();
}

} // namespace

void PurchaseFlow::start(const Ref<PurchasableItemData>& item, Callback<void(bool)> onEnd)
{
    if (Runtime::current().serviceIfMade<PurchaseFlow>()) {
        showNotice("STORE_PURCHASE_RUNNING");
        onEnd.callOnce(false);
        return;
    }
    const Ref<PurchaseFlow> flow = Runtime::current().service<PurchaseFlow>();
    flow->_item = item;
    flow->_onEnd = std::move(onEnd);
    if (item->clientData->category == "promoPack")
        PurchasableItemManager::instance()->setPurchasePending(item->getKey(), true);
    if (as<PurchasableSoftCurrencyData>(item->clientData))
        flow->buyForGameCurrency();
    else if (item->vendorData)
        flow->buyForRealMoney();
    else
        flow->fail("STORE_PURCHASE_ERROR");
}

void PurchaseFlow::finish(bool isBought)
{
    if (isDisposed())
        return;
    if (!isBought)
        PurchasableItemManager::instance()->setPurchasePending(_item->getKey(), false);
    Callback<void(bool)> onEnd = std::move(_onEnd);
    const Ref<PurchaseFlow> self = this;
    _waitingScreen.dismiss();
    dispose();
    onEnd.callOnce(isBought);
}

void PurchaseFlow::fail(std::string_view message)
{
    showNotice(message);
    finish(false);
}

// For coins or zizazuvi

void PurchaseFlow::buyForGameCurrency()
{
    const StorePurchase purchase = zezuvuro::buyForGameCurrency(_item, method<&PurchaseFlow::onGoodsDelivered>(this));
    if (!purchase.isPaid)
        finish(false);
    else if (purchase.goods)
        RewardDialog::open(
            {.title = "PURCHASE_SUCCESS_TITLE", .message = "PURCHASE_ITEM_DELIVERED", .delivery = purchase.goods});
    else
        onGoodsDelivered();
}

void PurchaseFlow::onGoodsDelivered()
{
    const auto product = as<PurchasableSoftCurrencyData>(_item->clientData);
    sendAnalytic(
        make<QuentaSoftCurrencyPurchaseEvent>(product->key(), product->cost, product->currency, product->category,
            product->itemId, product->quantity, _item->goods().size() > 1, _item->chestId().has_value()));
    SaveManager::instance()->save(!TutorialManager::instance()->isTutorialRunning("gachaChestTutorial"));
    finish(true);
}

// For real money

void PurchaseFlow::buyForRealMoney()
{
    _waitingScreen = openScreen<Dialog>("purchaseScreen", ScreenManager::SCREEN_LAYER_DIALOG,
        [this](Dialog& screen) {
            onTap(screen, "waitLaterButton", {this, [this] {
                                                  PurchasableItemManager::instance()->verifyInterruptedPurchases();
                                                  finish(false);
                                              }});
        },
        {.owner = this});
    sendAnalytic(make<QuentaPurchaseAttemptEvent>(_item->clientData->category, "", _item->getKey()));
    platformStore()->listen(CorvexPurchaseEvent::VERIFY_FINISHED, {this, [this](Event& event) {
                                                                       if (isOfThisPurchase(event))
                                                                           finish(true);
                                                                   }});
    platformStore()->listen(CorvexPurchaseEvent::PURCHASE_FAILED, method<&PurchaseFlow::onFailed>(this));
    GameLoop::instance()->queueForNextRunLoop(method<&PurchaseFlow::askStore>(this));
    watchStore();
}

void PurchaseFlow::askStore()
{
    if (!isDisposed())
        platformStore()->purchase(_item->productId());
}

bool PurchaseFlow::isOfThisPurchase(Event& event) const
{
    const Ref<ProductData>& product = static_cast<CorvexPurchaseEvent&>(event).productData();
    return !product || product->productId() == _item->productId();
}

void PurchaseFlow::onFailed(Event& event)
{
    if (!isOfThisPurchase(event))
        return;
    switch (static_cast<CorvexPurchaseEvent&>(event).statusCode()) {
    case IabConstants::PURCHASE_NO_ERROR:
    case IabConstants::PURCHASE_USER_CANCELED: return finish(false);
    case IabConstants::PURCHASE_RUNNING: return fail("STORE_PURCHASE_RUNNING");
    case IabConstants::PURCHASE_ERROR: return offerRetry(method<&PurchaseFlow::askStore>(this));
    case IabConstants::PURCHASE_ALREADY_OWNED:
    case IabConstants::PURCHASE_VERIFICATION_FAILED:
        return offerRetry(unowned([] { PurchasableItemManager::instance()->verifyInterruptedPurchases(); }));
    default: return fail("STORE_PURCHASE_ERROR");
    }
}

void PurchaseFlow::offerRetry(Callback<> retry)
{
    _isAskingPlayer = true;
    const auto tryAgain = [this, retry] {
        _isAskingPlayer = false;
        _secondsIdle = 0;
        retry();
    };
    DialogUtil::instance()->twoButtonConfirmation({.title = "STORE_PURCHASE_ERROR_TITLE",
        .message = "STORE_PURCHASE_RETRY",
        .accept = "TRY_AGAIN_BUTTON",
        .onAccept = {this, tryAgain},
        .onCancel = {this, [this] { finish(false); }}});
}

/// Runs once a second.
void PurchaseFlow::watchStore()
{
    if (!_isAskingPlayer) {
        const bool isBusy = platformStore()->isPurchaseInProgress() || platformStore()->isVerifying();
        _secondsIdle = isBusy ? 0 : _secondsIdle + 1;
        if (_secondsIdle > maxIdleSeconds)
            return finish(false);
        if (const auto screen = _waitingScreen.get(); screen && ++_secondsWaited >= secondsUntilPlayerMayLeave)
            screen->requireLayoutItem<DisplayObject>("waitLaterButton")->setVisible(true);
    }
    own(Runtime::current().device().timers->after(1000, method<&PurchaseFlow::watchStore>(this)));
}

} // namespace zezuvuro
