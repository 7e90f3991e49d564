#include "zezuvuro/core/social/Trade.h"

#include "base/Words.h"
#include "corvex/utils/Localization.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/backend/requestAsPlayer.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/data/serialization/asMap.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/social/DeruvaDazeInfo.h"
#include "zezuvuro/data/serialization/social/SocialActionInfo.h"
#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/data/static/positiveTunable.h"
#include "zezuvuro/data/static/servingLevel.h"
#include "zezuvuro/event/Events.h"

#include <algorithm>
#include <cmath>

namespace zezuvuro::Trade {

namespace {

using SaleAnswer = SocialActionInfo::SaleAnswer;

Ref<DispensarySlotInfo> slotOf(const PlayerInfo& farm, int index)
{
    return farm.dispensary()->slots().at(static_cast<std::size_t>(index));
}

/// The backend lists an advert only once a saved slot has its id, and reads the goods from there.
void advertise(const Ref<DispensarySlotInfo>& slot)
{
    const auto onReply = [slot, batch = slot->batch()](const Response& response) {
        const Ref<PlayerInfo> player = CoreEngine::playerInfo();
        const int adId = toInt(asMap(response.params())["adId"]);
        if (!slot->offers(batch)) {
            if (adId != 0)
                SocialActionInfo::deleteAd(adId);
        } else if (adId == 0) {
            slot->setAdvertised(false);
            slot->dispatch(DispensarySlotInfo::CHANGED);
            player->dispensary()->adCooldown()->fastForward();
            DialogUtil::instance()->oneButtonConfirmation(
                {.title = "DISPENSARY_AD_FAILED_TITLE", .message = "DISPENSARY_AD_FAILED"});
        } else {
            slot->setAdId(adId);
            player->addDeruvadazeAdToUpdate(adId);
            globalEvents()->dispatch(Events::DERUVADAZE_AD_POSTED, batch);
        }
        flagForSave();
    };
    requestAsPlayer("service/createAd",
        Value::record({{"level", slot->unlockLevel()}, {"expiry", slot->npcSaleTime()->endTimeInSeconds()}}),
        unowned(onReply), unowned(onReply));
}

bool isGuaranteeUsed(int adId)
{
    return std::ranges::count(CoreEngine::playerInfo()->deruvaDazeInfo()->usedGuarantees(), adId) > 0;
}

/// The advert that the player opened, if it is this seller's and its guarantee still holds; else an empty record.
Value guaranteeAt(const PlayerInfo& seller)
{
    const Value advert = CoreEngine::playerInfo()->guaranteedItem;
    const bool holds = advert.size() > 0 && toText(advert["platformId"]) == seller.platformId()
        && canBeGuaranteed(advert) && !isGuaranteeUsed(toInt(advert["deruvaDazeAdId"]));
    return holds ? advert : Value::record();
}

/// Pays another player's goods and takes them.
void exchange(const std::string& sellerId, const Ref<ItemData>& item, int quantity, double cost)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    player->removeCurrency(PlayerInfo::CURRENCY_COINS, cost,
        {.source = "dispensary", .itemType = item->type, .itemName = item->key(), .itemAmount = quantity});
    player->addItem(item, quantity, {.source = "dispensary"});
    const bool isRepeated = !player->socialActions()->addTradePartner(SocialActionInfo::Goods::bought, sellerId);
    globalEvents()->dispatch(Events::BOUGHT_ITEM,
        Value::record({{"sellerPlatformId", sellerId}, {"itemId", item->key()}, {"isPlant", item->isProduct()},
            {"isMaterial", item->isMaterial()}, {"amount", quantity}, {"isRepeated", isRepeated}}));
    SaveManager::instance()->save(true);
}

/// One tap on another farm's goods. It remembers them, since the player may have left when the answer comes.
class Purchase : public Object {
public:
    Purchase(const PlayerInfo& seller, int slotIndex, Callback<> onBought, Callback<> onEnd)
        : _slot(slotOf(seller, slotIndex))
        , _batch(_slot->batch())
        , _sellerId(seller.platformId())
        , _item(ItemData::getItemData(_slot->itemId()))
        , _quantity(_slot->quantity())
        , _cost(priceWithTax(*_item, _slot->price()))
        , _adId(_slot->adId())
        , _isGuaranteed(_adId != 0 && toInt(guaranteeAt(seller)["deruvaDazeAdId"]) == _adId)
        , _onBought(std::move(onBought))
        , _onEnd(std::move(onEnd))
    {
    }

    void settle(const SaleAnswer& answer)
    {
        if (answer.outcome == SaleAnswer::bought)
            take(answer);
        else if (answer.outcome == SaleAnswer::refused && !_isGuaranteed)
            showRefusal(answer);
        else if (answer.outcome == SaleAnswer::refused && !isGuaranteeUsed(_adId))
            takeGuaranteed();
        else if (answer.outcome == SaleAnswer::repeated)
            sellTo(answer.buyer.value_or(ownBuyer()));
        else if (answer.outcome == SaleAnswer::unclear)
            showTooLate();
        else if (answer.outcome == SaleAnswer::failed)
            reload();
        _onEnd.callOnce();
    }

private:
    static DispensarySlotInfo::Buyer ownBuyer()
    {
        const Ref<PlayerInfo> player = CoreEngine::playerInfo();
        return {numberToText(player->internalId()),
            player->profileName.empty() ? Localization::translate("DISPENSARY_BUYER_YOU")
                                        : capitalizeWords(player->profileName),
            player->picture()};
    }

    /// The player may have spent the coins since the tap.
    bool canPay() const { return CoreEngine::playerInfo()->coins() >= _cost; }

    /// Killed before the save, the game gets the purchase with the next load. One that cannot be paid yet comes again
    /// with each reply.
    void take(const SaleAnswer& answer)
    {
        SaveManager::Operation operation;
        const bool isPaid = canPay();
        if (isPaid)
            _onBought.callOnce();
        noteSold(answer.buyer.value_or(ownBuyer()));
        if (isPaid) {
            if (!answer.actionId.empty())
                CoreEngine::playerInfo()->socialActions()->markHandled(answer.actionId);
            exchange(_sellerId, _item, _quantity, _cost);
        } else {
            DialogUtil::instance()->oneButtonConfirmation({.title = "DISPENSARY_PAY_LATER_TITLE",
                .message = "DISPENSARY_PAY_LATER",
                .inserts = Value::record({{"amount", NumberUtils::formatNumber(_cost)}})});
        }
    }

    void takeGuaranteed()
    {
        if (canPay())
            take({SaleAnswer::bought});
        else
            DialogUtil::instance()->notEnoughCoins(_cost);
    }

    void noteSold(const DispensarySlotInfo::Buyer& buyer)
    {
        sellTo(buyer);
        const Ref<DeruvaDazeInfo> adverts = CoreEngine::playerInfo()->deruvaDazeInfo();
        if (_isGuaranteed)
            adverts->useGuarantee(_adId);
        else if (_adId != 0)
            adverts->purchaseAd(_adId);
        flagForSave();
    }

    /// The seller may have filled the slot again.
    void sellTo(const DispensarySlotInfo::Buyer& buyer)
    {
        if (_slot->offers(_batch))
            _slot->sellTo(buyer.id, buyer.name, buyer.pic);
    }

    void showRefusal(const SaleAnswer& answer)
    {
        if (answer.buyer)
            sellTo(*answer.buyer);
        else if (_slot->offers(_batch))
            _slot->removeSaleItem();
        showTooLate();
    }

    static void reload()
    {
        SaveManager::instance()->save(true);
        DialogUtil::instance()->errorDialog("BUY_FROM_FRIEND_ERROR");
    }

    const Ref<DispensarySlotInfo> _slot;
    const Value _batch;
    const std::string _sellerId;
    const Ref<ItemData> _item;
    const int _quantity;
    const double _cost;
    const int _adId;
    const bool _isGuaranteed;
    Callback<> _onBought;
    Callback<> _onEnd;
};

} // namespace

// Prices

double priceWithTax(const ItemData& item, int price)
{
    return std::ceil(price * (1 + item.tax / 100.0));
}

bool isValidOffer(std::string_view itemId, int quantity, int price)
{
    constexpr int maxQuantity = 9'999, maxPrice = 9'999'999; // More than anybody can store or pay.
    return (ItemData::hasProductData(itemId) || ItemData::hasMaterialData(itemId)) && quantity > 0
        && quantity <= maxQuantity && price >= 0 && price <= maxPrice;
}

int maxPrice(const ItemData& item, int quantity)
{
    const int level = CoreEngine::playerInfo()->dispensary()->upgradeLevel();
    const double multiplier = std::max(1.0, servingLevel("dispensary", level)->sellMultiplier);
    return std::max(1, toInt32(item.coinSaleValue * quantity * multiplier));
}

int slotPrice()
{
    return positiveTunable("dispensarySlotCost", 5)
        * (CoreEngine::playerInfo()->dispensary()->slotUnlockByZizazuviLevel() + 1);
}

// The own dispensary

void putOnSale(int slotIndex, const NewSale& sale)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const Ref<DispensarySlotInfo> slot = slotOf(*player, slotIndex);
    const std::string& id = sale.item->key();
    const int held = sale.item->isMaterial() ? player->getNumOfStorageItem(id) : player->getNumOfStashItem(id);
    if (!slot->itemId().empty() || held < sale.quantity)
        return;
    SaveManager::Operation operation;
    slot->reset();
    slot->addSaleItem(id, sale.quantity, sale.price, sale.isAdvertised);
    if (sale.item->isMaterial())
        player->removeItemFromStorage(id, sale.quantity, {.source = "dispensary"});
    else
        player->removeItemFromStash(id, sale.quantity);
    if (sale.isAdvertised) {
        player->dispensary()->resetAdCooldown();
        advertise(slot);
    }
}

void repeatLostAdverts()
{
    for (const Ref<DispensarySlotInfo>& slot : CoreEngine::playerInfo()->dispensary()->slots())
        if (slot->advertised() && slot->adId() == 0 && slot->offers(slot->batch()))
            advertise(slot);
}

void collect(DispensarySlotInfo& slot)
{
    SaveManager::Operation operation;
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const std::string itemId = slot.itemId();
    const PlayerInventory::Sale sale{.itemId = itemId, .amount = slot.quantity(), .price = slot.price()};
    if (slot.isMaterial())
        player->sellStorageItem(sale, {.source = "dispensaryScreen"});
    else
        player->sellStashItem(sale, {.source = "dispensaryScreen"});
    const bool isRepeated =
        slot.sold() && !player->socialActions()->addTradePartner(SocialActionInfo::Goods::sold, slot.soldTo()->id);
    slot.removeSaleItem();
    globalEvents()->dispatch(Events::SOLD_ITEM,
        Value::record({{"itemId", itemId}, {"amount", sale.amount}, {"price", sale.price},
            {"saleLocation", "dispensary"}, {"isRepeated", isRepeated}}));
}

void takeBack(DispensarySlotInfo& slot, int fee)
{
    SaveManager::Operation operation;
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    player->removeCurrency(PlayerInfo::CURRENCY_ZIZAZUVI, fee, {.source = "removeDispensarySale"});
    player->addItem(ItemData::getItemData(slot.itemId()), slot.quantity(), {.source = "removeDispensarySale"});
    if (slot.adId() != 0)
        SocialActionInfo::deleteAd(slot.adId());
    slot.removeSaleItem();
    SaveManager::instance()->save(true);
}

// Other dispensaries

bool canBeGuaranteed(const Value& advert)
{
    constexpr int maxPieces = 10;
    const std::string itemId = toText(advert["item"]);
    const int quantity = toInt(advert["quantity"]), price = toInt(advert["cost"]);
    return isValidOffer(itemId, quantity, price) && quantity <= maxPieces
        && price >= ItemData::getItemData(itemId)->coinSaleValue * quantity;
}

void keepGuarantee(const PlayerInfo& seller)
{
    const Value advert = guaranteeAt(seller);
    const int index = intOr(advert, "slotId", -1), adId = toInt(advert["deruvaDazeAdId"]);
    if (index < 0 || index >= std::ssize(seller.dispensary()->slots()))
        return;
    const Ref<DispensarySlotInfo> slot = slotOf(seller, index);
    if (slot->adId() == adId && !slot->sold())
        return;
    slot->reset();
    slot->addSaleItem(toText(advert["item"]), toInt(advert["quantity"]), toInt(advert["cost"]), /*isAdvertised=*/true,
        /*enableNpcSale=*/false);
    slot->setAdId(adId);
}

void refresh(const Ref<PlayerInfo>& farm, Callback<> onAnswered)
{
    if (farm->isOwn())
        return farm->socialActions()->refreshPendingActions(unowned([onAnswered]() mutable { onAnswered.callOnce(); }));
    if (farm->isZodav())
        return;
    const auto onReply = [farm, onAnswered](const Response& response) mutable {
        if (farm->isDisposed())
            return;
        const Value reply = asMap(response.params());
        farm->dispensary()->updateSlots(asMap(asMap(asMap(reply["friendData"])["userData"])["dispensary"]));
        farm->socialActions()->loadPendingActions(reply["pendingActions"]);
        keepGuarantee(*farm);
        onAnswered.callOnce();
    };
    requestAsPlayer("service/getFriendData",
        Value::record({{"friendPlatformId", farm->platformId()}, {"friendPlatform", farm->platform()},
            {"keys", Value::list({"dispensary"})}}),
        unowned(onReply), unowned(onReply));
}

void buy(const Ref<PlayerInfo>& seller, int slotIndex, Callback<> onBought, Callback<> onEnd)
{
    const auto purchase = make<Purchase>(*seller, slotIndex, std::move(onBought), std::move(onEnd));
    if (seller->isZodav())
        purchase->settle({SaleAnswer::bought});
    else
        CoreEngine::playerInfo()->socialActions()->buyItemFromFriend(
            slotIndex, seller, method<&Purchase::settle>(purchase));
}

bool receive(const Value& purchase)
{
    const std::string itemId = toText(purchase["itemId"]);
    const int quantity = toInt(purchase["quantity"]), price = toInt(purchase["price"]);
    if (!isValidOffer(itemId, quantity, price))
        return false;
    const Ref<ItemData> item = ItemData::getItemData(itemId);
    const double cost = priceWithTax(*item, price);
    if (CoreEngine::playerInfo()->coins() < cost)
        return false;
    exchange(toText(purchase["sellerPlatformId"]), item, quantity, cost);
    return true;
}

void showTooLate()
{
    DialogUtil::instance()->oneButtonConfirmation(
        {.title = "DIALOG_DISPENSARY_BUY_FAILURE_TITLE", .message = "DISPENSARY_BUY_FAILURE"});
}

} // namespace zezuvuro::Trade
