// The part of PurchasableItemManager that counts what was bought of a promotion.
#include "corvex/utils/Debugger.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/PopupDialogs.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/store/PromotionManager.h"

namespace zezuvuro {

namespace {

double nowSeconds()
{
    return CoreEngine::currentTime().millis / 1000;
}

} // namespace

void PurchasableItemManager::startPurchaseFlow(const Ref<PurchasableItemData>& item, Callback<void(bool)> onEnd)
{
    PopupDialogs::instance()->purchaseFlow(item, std::move(onEnd));
}

void PurchasableItemManager::setPurchasePending(std::string_view productKey, bool isPending)
{
    if (isPending)
        _pendingPromos.emplace(productKey);
    else
        _pendingPromos.erase(std::string(productKey));
}

int PurchasableItemManager::getPurchaseCount(std::string_view productKey) const
{
    const Value entry = _purchaseCountList[productKey];
    const bool counts = entry.isRecord() && toNumber(entry["expiry"]) > nowSeconds();
    return (counts ? toInt(entry["count"]) : 0) + isPurchasePending(productKey);
}

bool PurchasableItemManager::isPromoExhausted(std::string_view productKey) const
{
    const auto promo = PromotionManager::instance()->getPromoDataFromProductKey(productKey);
    return promo && promo->purchaseLimit > 0 && getPurchaseCount(productKey) >= promo->purchaseLimit;
}

void PurchasableItemManager::trackVerifiedPurchase(const Ref<PurchasableItemData>& item)
{
    if (!item)
        return Debugger::logError(
            this, "Failed to track a verified purchase, no purchase data or purchase client data");
    const std::string& key = item->getKey();
    setPurchasePending(key, false);
    const auto promo = PromotionManager::instance()->getPromoDataFromProductKey(key);
    if (item->clientData->category != "promoPack" || !promo || !promo->isAvailable() || promo->purchaseLimit == 0)
        return;
    _purchaseCountList.set(key, Value::record({{"count", getPurchaseCount(key) + 1}, {"expiry", promo->endSeconds}}));
    flagForSave();
}

void PurchasableItemManager::updatePromoPurchaseCounts()
{
    // Expired counts go first, or they would pass to the product's next promotion.
    Value current = Value::record();
    for (const auto& [key, entry] : _purchaseCountList.entries()) {
        if (!entry.isRecord())
            continue;
        if (!(toNumber(entry["expiry"]) > nowSeconds())) {
            flagForSave();
            continue;
        }
        const auto promo = PromotionManager::instance()->getPromoDataFromProductKey(key.text());
        const bool hasStarted = promo && promo->startSeconds <= nowSeconds();
        current.set(
            key, hasStarted ? Value::record({{"count", entry["count"]}, {"expiry", promo->endSeconds}}) : entry);
    }
    _purchaseCountList = current;
}

} // namespace zezuvuro
