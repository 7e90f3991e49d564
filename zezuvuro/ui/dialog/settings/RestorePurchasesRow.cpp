#include "zezuvuro/ui/dialog/settings/RestorePurchasesRow.h"

#include "corvex/purchases/PurchaseEvents.h"
#include "device/Device.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/dialog/settings/SettingsDialog.h"
#include "zezuvuro/ui/widget/timers/WaitingOverlay.h"

namespace zezuvuro {

namespace {

constexpr double maxWaitMillis = 10000;

Ref<WaitingOverlay> waitingOverlay()
{
    return ScreenManager::instance()
        ->getScreenWithClass<SettingsDialog>(SCREEN_LAYER_SCREENS)
        ->requireLayoutItem<WaitingOverlay>("waitingOverlay");
}

} // namespace

void RestorePurchasesRow::init()
{
    SpriteBase::init();
    _button = onTap(*this, "restorePurchasesButton", method<&RestorePurchasesRow::restore>(this));
    _button->setEnabled(!CoreEngine::playerInfo()->purchasesRestored);
}

void RestorePurchasesRow::restore()
{
    _attempt = own(make<Object>());
    _overlay = waitingOverlay();
    _overlay->show();
    const Ref<IPurchaseManager> store = PurchasableItemManager::instance()->corvexPurchaser();
    store->listen(CorvexPurchaseEvent::PURCHASES_RESTORED_SUCCESS, {_attempt, [this] { finish(true); }});
    store->listen(CorvexPurchaseEvent::PURCHASES_RESTORED_FAILED, {_attempt, [this] { finish(false); }});
    _timeOut = own(Runtime::current().device().timers->after(maxWaitMillis, {this, [this] { finish(false); }}));
    store->restorePurchases();
}

void RestorePurchasesRow::finish(bool isRestored)
{
    std::exchange(_attempt, nullptr)->dispose();
    _timeOut->dispose();
    _overlay->hide();
    _button->setEnabled(!isRestored);
    CoreEngine::playerInfo()->purchasesRestored = isRestored;
    if (isRestored)
        PurchasableItemManager::instance()->claimTransactions();
    DialogUtil::instance()->oneButtonConfirmation(isRestored
            ? Notice{.title = "RESTORE_SUCCESS_TITLE", .message = "RESTORE_SUCCESS_CONTENT"}
            : Notice{.title = "RESTORE_FAIL_TITLE", .message = "RESTORE_FAIL_CONTENT"});
}

} // namespace zezuvuro
