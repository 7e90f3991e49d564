#include "zezuvuro/ui/screen/store/shopping.h"

#include "corvex/utils/Localization.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/store/CornerStoreManager.h"
#include "zezuvuro/core/store/PromotionManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/data/serialization/rewards/RewardRoute.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/DecorationData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/askToPay.h"
#include "zezuvuro/rules/storePurchases.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestPurchaseInfoDialog.h"
#include "zezuvuro/ui/dialog/GenericDialog.h"
#include "zezuvuro/ui/dialog/offers/BundleDialogs.h"
#include "zezuvuro/ui/dialog/offers/PotbuckPipePurchaseDialog.h"
#include "zezuvuro/ui/flow/rewardLooks.h"
#include "zezuvuro/ui/screen/store/CornerStore.h"
#include "zezuvuro/ui/widget/figures/PuppetIcons.h"

namespace zezuvuro {

namespace {

using Item = Ref<PurchasableItemData>;

void refreshStore()
{
    globalEvents()->dispatch(Events::REFRESH_STORE_CONTENT);
}

void purchase(const Item& item, Callback<> onRefused = {})
{
    const auto onEnd = [onRefused](bool isBought) mutable {
        refreshStore();
        if (!isBought)
            onRefused.callOnce();
    };
    PurchasableItemManager::instance()->startPurchaseFlow(item, unowned(onEnd));
}

Price priceOf(const PurchasableItemData& item)
{
    return {item.currency(), item.price()};
}

/// Null if it is anything else, or more.
Ref<DecorationData> decorationOf(const PurchasableItemData& item)
{
    const std::vector<Ref<AwardData>> goods = item.goods();
    return goods.size() == 1 && goods[0]->type() == "decoration" ? DecorationData::getData(goods[0]->item) : nullptr;
}

void showOnStage(const Ref<DecorationData>& decoration, const Question& question)
{
    const bool isPremium = question.accepting == Accepting::spendsZizazuvi;
    openScreen<GenericDialog>(isPremium ? "premiumDecorationDialog" : "buyDecorationDialog", SCREEN_LAYER_CONFIRMATION,
        [=](GenericDialog& dialog) {
            dialog.requireLayoutItem<MapItemFigure>("stage.figure")->show(*decoration);
            dialog.setup(setupOf(question));
        });
}

/// Says at once when the player cannot pay.
void confirm(const Deal& deal, std::string message, Value inserts, const Ref<DecorationData>& decoration = {})
{
    const Question question{.title = "STORE_CONFIRM_TITLE",
        .message = std::move(message),
        .inserts = std::move(inserts),
        .options = {.picture = "dialog_parcel"}};
    if (checkFunds(deal.price()))
        askToPay(deal, [=](const Price& price, const Callback<>& onYes) {
            const Question priced = withPrice(question, price, onYes);
            decoration ? showOnStage(decoration, priced) : DialogUtil::instance()->twoButtonConfirmation(priced);
        });
}

void confirm(const Item& item, std::function<bool()> isOpen, Callback<> buy, bool isForGiftBox = false)
{
    const PurchasableData& data = *item->clientData;
    confirm({.isOpen = std::move(isOpen), .price = [item] { return priceOf(*item); }, .close = std::move(buy)},
        isForGiftBox ? "STORE_CONFIRM_CONTENT_GIFT_BOX" : "STORE_CONFIRM_CONTENT",
        Value::record({{"itemName", data.title()}, {"description", data.description()}}), decorationOf(*item));
}

bool goesToGiftBox(const Item& item)
{
    const std::vector<Ref<AwardData>> goods = item->goods();
    return goods.size() == 1 && routeReward(*goods.front(), RewardRoad::rewardList).toGiftBox;
}

void confirmAndPurchase(const Item& item)
{
    if (item->vendorData)
        purchase(item);
    else
        confirm(item, [item] { return isOnShelf(*item); }, unowned([item] { purchase(item); }), goesToGiftBox(item));
}

void getChest(const Item& item, Callback<> onRefused)
{
    const Ref<GachaChestInfo> chests = CoreEngine::playerInfo()->gachaChest();
    if (!chests->isFreeGachaChest(item))
        return purchase(item, std::move(onRefused));
    if (chests->takeFreeGachaChest(item))
        refreshStore();
    else
        onRefused.callOnce();
}

void buyPromo(const Item& item)
{
    if (PurchasableItemManager::instance()->isPromoExhausted(item->getKey()))
        DialogUtil::instance()->oneButtonConfirmation({.title = "STORE_PURCHASE_PROMO_EXHAUSTED_TITLE",
            .message = "STORE_PURCHASE_PROMO_EXHAUSTED_CONTENT",
            .button = "OKAY"});
    else
        confirmAndPurchase(item);
}

void closeStoreIfBought(bool isBought)
{
    if (const Ref<CornerStore> store = CornerStore::current(); store && isBought)
        store->dismiss();
}

bool isAffordable(const PurchasableItemData& item)
{
    return item.vendorData || CoreEngine::playerInfo()->hasCurrency(item.currency(), item.price());
}

bool isChest(const PurchasableItemData& item)
{
    return item.chestId() && item.clientData->category != "promoPack";
}

} // namespace

bool isOnShelf(const PurchasableItemData& item)
{
    const PurchasableData& data = *item.clientData;
    if (item.currency().empty() || data.isOutgrown())
        return false;
    if (data.category == "promoPack") {
        const auto promo = PromotionManager::instance()->getPromoDataFromProductKey(data.key());
        return promo && promo->isAvailable();
    }
    if (data.category == "potbuckPipe")
        return CoreEngine::instance()->potbuckPipeVersion > 0;
    return data.category != "starterPack" || !PurchasableItemManager::instance()->isStarterPackBought();
}

bool hasNewContents()
{
    const Ref<CornerStoreManager> contents = CornerStoreManager::instance();
    if (!contents->hasUnviewedContents() || contents->contentData["tabs"].size() == 0)
        return false;
    for (const Value& element : contents->contentData["tabs"][0]["elements"].items())
        for (const Value& key : element["products"].items())
            if (const Item item = PurchasableItemManager::instance()->getItemByProductKey(toText(key));
                item && isOnShelf(*item) && item->clientData->isUnlockLevelMet() && isAffordable(*item))
                return true;
    return false;
}

void buyFromShelf(const Item& item)
{
    const std::string& category = item->clientData->category;
    if (category == "promoPack")
        buyPromo(item);
    else if (category == "potbuckPipe")
        PotbuckPipePurchaseDialog::open(item, unowned([](bool isBought) { closeStoreIfBought(isBought); }));
    else if (category == "starterPack" || isChest(*item))
        openProductInfo(item);
    else
        confirmAndPurchase(item);
}

void buyFromSale(const Item& item)
{
    const auto buy = [item] {
        if (zezuvuro::buyFromSale(*item))
            refreshStore();
    };
    confirm(item, [item] { return isInSale(*item); }, unowned(buy));
}

void offerNewSale(const Value& element)
{
    const Ref<LimitedTimeSale> sale = CornerStoreManager::instance()->sale();
    const auto refresh = [element] {
        if (refreshSale(element))
            refreshStore();
    };
    confirm({.isOpen = [=] { return sale->canRefresh(element); },
                .price = [=] { return Price::zizazuvi(sale->refreshCost(element)); },
                .close = unowned(refresh)},
        "STORE_SALE_REFRESH", Value::record());
}

bool hasProductInfo(const PurchasableItemData& item)
{
    const std::vector<Ref<AwardData>> goods = item.goods();
    return item.clientData->category == "promoPack" || goods.size() > 1
        || (!goods.empty() && hasAwardInfo(goods.front()->type()));
}

void openProductInfo(const Item& item)
{
    const std::vector<Ref<AwardData>> goods = item->goods();
    if (item->clientData->category == "starterPack")
        DialogUtil::instance()->showStarterPackPopup(unowned([](bool) { refreshStore(); }));
    else if (isChest(*item))
        GachaChestPurchaseInfoDialog::open({.chestId = *item->chestId(),
            .product = item,
            .onPurchase = unowned([item](Callback<> onRefused) { getChest(item, std::move(onRefused)); })});
    else if (item->clientData->category == "promoPack" || goods.size() > 1)
        PromoDialog::open(item, unowned([item] { buyFromShelf(item); }));
    else if (!goods.empty())
        openAwardInfo(goods.front()->type(), goods.front()->item);
}

} // namespace zezuvuro
