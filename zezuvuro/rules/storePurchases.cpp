#include "zezuvuro/rules/storePurchases.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/store/CornerStoreManager.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/rules/giveRewards.h"
#include "zezuvuro/rules/RewardDelivery.h"
#include "zezuvuro/rules/tryPay.h"

#include <algorithm>

namespace zezuvuro {

namespace {

constexpr std::string_view storeSource = "storeScreen";
constexpr std::string_view saleSource = PlayerInfo::SOURCE_LIMITED_TIME_STORE;

} // namespace

StorePurchase buyForGameCurrency(const Ref<PurchasableItemData>& item, Callback<> onGranted)
{
    const PurchasableData& product = *item->clientData;
    const SaveManager::Operation operation;
    if (!tryPay({item->currency(), item->price()},
            {.source = storeSource,
                .subSource = product.key(),
                .itemType = product.category,
                .itemName = product.itemId,
                .itemAmount = product.quantity}))
        return {};
    PurchasableItemManager::instance()->trackVerifiedPurchase(item);
    const std::vector<Ref<AwardData>> goods = item->goods();
    if (item->chestId())
        CoreEngine::playerInfo()->gachaChest()->addPendingGachaChestFromStore(item);
    else if (goods.size() == 1)
        awardAndCreateFloatingRewards(goods, {.source = storeSource});
    else
        return {.isPaid = true,
            .goods = RewardDelivery::of({.rewards = goods,
                .source = std::string(storeSource),
                .onGranted = std::move(onGranted),
                .isEarned = true})};
    return {.isPaid = true};
}

bool isInSale(const PurchasableItemData& item)
{
    return std::ranges::any_of(CornerStoreManager::instance()->sale()->offers(),
        [&](const LimitedTimeSale::Offer& offer) { return offer.key == item.getKey() && !offer.isBought; });
}

bool buyFromSale(const PurchasableItemData& item)
{
    const std::string& key = item.getKey();
    const SaveManager::Operation operation;
    if (!tryPay({item.currency(), item.price()}, {.source = saleSource, .subSource = key}))
        return false;
    CornerStoreManager::instance()->sale()->markBought(key);
    awardAndCreateFloatingRewards(item.goods(), {.source = saleSource, .subSource = key});
    return true;
}

bool refreshSale(const Value& element)
{
    const Ref<LimitedTimeSale> sale = CornerStoreManager::instance()->sale();
    const SaveManager::Operation operation;
    if (!tryPay(Price::zizazuvi(sale->refreshCost(element)), {.source = saleSource, .subSource = "refresh"}))
        return false;
    sale->refresh(element);
    SaveManager::instance()->save(true); // Before the player sees them: another try draws anew.
    return true;
}

} // namespace zezuvuro
