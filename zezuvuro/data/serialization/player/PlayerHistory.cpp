#include "zezuvuro/data/serialization/player/PlayerHistory.h"

#include "corvex/Corvex.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

namespace {

/// Stands in every saved record: an empty one would come back as a list.
constexpr std::string_view noProduct = "_";

} // namespace

void PlayerHistory::release()
{
    guaranteedItem = Value::record();
    _adsToUpdate.clear();
}

void PlayerHistory::addPurchaseSuccess(std::string_view productId)
{
    ++_purchaseCount;
    _purchaseCounts.set(productId, getPurchaseCountForProductId(productId) + 1);
}

int PlayerHistory::getPurchaseCountForProductId(std::string_view productId) const
{
    const int* count = _purchaseCounts.find(productId);
    return count ? *count : 0;
}

int PlayerHistory::getPurchaseCountForCategory(std::string_view category) const
{
    int count = 0;
    for (const Ref<PurchasableItemData>& item : PurchasableItemManager::instance()->getCategoryItems(category))
        count += getPurchaseCountForProductId(item->productId());
    return count;
}

bool PlayerHistory::canUseSplitWorkerFiles() const
{
    return TweakableData::getSplitWorkerFilesEnabled() && !_areSplitWorkerFilesDisabled;
}

bool PlayerHistory::canUseSplitDecorationFiles() const
{
    return TweakableData::getSplitDecorationFilesEnabled() && !_areSplitDecorationFilesDisabled;
}

void PlayerHistory::save(Value& record) const
{
    record.set("isNew", isNew);
    record.set("hasAcceptedTermsOfService", hasAcceptedTermsOfService);
    record.set("purchaseCount", _purchaseCount);
    Value counts = Value::record({{noProduct, 0}});
    for (const auto& [productId, count] : _purchaseCounts.entries())
        counts.set(productId, count);
    record.set("purchaseCounts", counts);
    record.set("lastViewedStoreContentsId", lastViewedStoreContentsId);
    record.set("newsLastMessageId", _newsLastMessageId.empty() ? Value(nullptr) : Value(_newsLastMessageId));
    record.set("firstActionPending", firstActionPending);
    record.set("loggingLevel", _loggingLevel);
}

void PlayerHistory::restore(const Value& saved, const RestoreContext& context)
{
    hasAcceptedTermsOfService = truthy(saved["hasAcceptedTermsOfService"]);
    _purchaseCount = toInt(saved["purchaseCount"]);
    _purchaseCounts = {};
    for (const auto& [productId, count] : saved["purchaseCounts"].entries())
        if (productId != noProduct)
            _purchaseCounts.set(productId, toInt(count));
    lastViewedStoreContentsId = toInt(saved["lastViewedStoreContentsId"]);
    _newsLastMessageId = toText(saved["newsLastMessageId"]);
    firstActionPending = truthy(saved["firstActionPending"]);
    _areSplitWorkerFilesDisabled = truthy(saved["disableSplitWorkerFiles"]);
    _areSplitDecorationFilesDisabled = truthy(saved["disableSplitDecorationFiles"]);
    if (!context.isOwn)
        return;
    isNew = truthy(saved["isNew"]);
    _loggingLevel = toInt(saved["loggingLevel"]);
    if (_loggingLevel == 1)
        Corvex::properties().extendedErrorsEnabled = true;
}

} // namespace zezuvuro
