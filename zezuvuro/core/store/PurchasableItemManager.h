#pragma once

#include "base/Callback.h"
#include "corvex/core/Runtime.h"
#include "corvex/purchases/IPurchaseManager.h"
#include "corvex/purchases/ProductData.h"
#include "corvex/remote/http/Request.h"
#include "device/Timers.h"
#include "zezuvuro/data/static/PurchasableData.h"

#include <map>
#include <optional>
#include <set>
#include <string_view>
#include <vector>

namespace corvex {
class CorvexPurchaseEvent;
}

namespace zezuvuro {

using namespace corvex;

/// Something on the store's shelf: what the definitions say of it, and for real money what the platform does.
struct PurchasableItemData : Object {
    PurchasableItemData(Ref<PurchasableData> client, Ref<ProductData> vendor)
        : clientData(std::move(client)), vendorData(std::move(vendor))
    {
    }

    const std::string& getKey() const { return clientData->key(); }
    /// Its id in the platform's store; the key of what is sold for coins or zizazuvi.
    const std::string& productId() const;
    double price() const;
    /// "coins", "zizazuvi", or the code of real money. Empty while the product has no price.
    std::string currency() const;
    /// The contents, or the single item that is sold. New awards at each call.
    std::vector<Ref<AwardData>> goods() const;
    /// Of the chest, if the product is nothing else.
    std::optional<std::string> chestId() const;

    const Ref<PurchasableData> clientData;
    /// Empty while the platform's store has not told its price. Then it cannot be bought for real money.
    const Ref<ProductData> vendorData;
};

/// Dispatched when loadItems() has ended.
class StorePurchasableEvent : public Event {
public:
    StorePurchasableEvent(Name type, std::string error) : Event(type), _error(std::move(error)) {}
    /// Why some prices are missing; empty when none is.
    const std::string& error() const { return _error; }

private:
    std::string _error;
};

/// What the store sells, and what the player has bought there.
///
/// The backend grants what was bought for real money: it is told of each purchase by the platform's purchase manager,
/// and sends the goods as messages. Here each purchase is counted once, in the player's saved record, which is also
/// after which the purchase manager may forget the order.
class PurchasableItemManager : public EventDispatcher {
public:
    static constexpr Life life = Life::process;
    static Ref<PurchasableItemManager> instance() { return Runtime::current().service<PurchasableItemManager>(); }

    /// A StorePurchasableEvent on the manager itself.
    static constexpr std::string_view storeInitComplete = "storeInitComplete";

    /// The platform's.
    Ref<IPurchaseManager> corvexPurchaser() const;
    bool isPurchaseInProgress() const { return corvexPurchaser()->isPurchaseInProgress(); }

    /// False on machines whose platform has no store, such as desktops.
    bool sellsForRealMoney() const;

    /// Whether loadItems() has ended since the last full restart, with all prices or not.
    bool isLoadComplete() const { return _isLoadComplete; }
    /// Asks the platform's store for its prices. What is sold for coins or zizazuvi needs none.
    void loadItems();

    // What the definitions list. Look-ups give an empty Ref when there is none.
    std::vector<Ref<PurchasableItemData>> getCategoryItems(std::string_view category) const;
    Ref<PurchasableItemData> getItemByProductID(std::string_view productId) const;
    Ref<PurchasableItemData> getItemByProductKey(std::string_view productKey) const;
    Ref<PurchasableItemData> getStarterPack() const;
    bool isStarterPackBought() const;
    /// Each plot has a product of its own, and they are bought in order.
    Ref<PurchasableItemData> getGoldenPot(int plotIndex) const;
    bool isGoldenPotBought(int plotIndex) const;

    // PromoPurchases.cpp
    /// Takes the price and delivers the goods. Calls `onEnd` exactly once, unless the game restarts first.
    void startPurchaseFlow(const Ref<PurchasableItemData>& item, Callback<void(bool isBought)> onEnd);
    /// Of the product's running promotion. A pending purchase counts, so that a slow one cannot pass the limit.
    int getPurchaseCount(std::string_view productKey) const;
    /// Whether the player has bought a promotion as often as it is offered.
    bool isPromoExhausted(std::string_view productKey) const;
    /// A promotion is pending from the start of its purchase until its goods are delivered.
    bool isPurchasePending(std::string_view productKey) const { return _pendingPromos.contains(productKey); }
    void setPurchasePending(std::string_view productKey, bool isPending);
    /// Counts the delivered purchase of a promotion that has a limit.
    void trackVerifiedPurchase(const Ref<PurchasableItemData>& item);
    /// Drops the counts of promotions that have ended, and lets the others end with their promotion.
    void updatePromoPurchaseCounts();

    // PaidPurchases.cpp
    /// Takes up what was paid for and has not arrived.
    void verifyInterruptedPurchases();
    /// Asks the backend for goods that were paid for. They come as messages.
    void claimTransactions();

    Value serialize() const;
    /// At every load of the player. What was paid for and has not arrived is taken up then.
    void deserialize(const Value& saved);

private:
    Ref<PurchasableItemData> makeItem(const Ref<PurchasableData>& data) const;
    template <class Data> void addItems(std::vector<Ref<PurchasableItemData>>& items, std::string_view category) const;

    /// Does nothing if it does already.
    void listenToPurchaser();
    bool hasAllPrices() const;
    void requestPrices();
    void onProductsLoaded(Event& event);
    void endLoad(std::string failure = "");

    // PaidPurchases.cpp
    void makeVerifyRequest(const Value& params, Request::Handler onSuccess, Request::Handler onFailure);
    void onPaid(Event& event);
    /// Counts a purchase and fetches its goods, once.
    void settle(const CorvexPurchaseEvent& purchase);
    void count(const CorvexPurchaseEvent& purchase, const Ref<PurchasableItemData>& item);
    void onPurchaserError(Event& event);
    void onClaimed(const Response& response);
    void onClaimEnded();

    Ref<IPurchaseManager> _purchaser; // The one listened to: a full restart brings another.
    std::map<std::string, Ref<ProductData>, std::less<>> _vendorData;
    bool _isLoadComplete = false;
    Ref<device::Timer> _loading; // Runs while prices are awaited.

    Value _purchaseCountList = Value::record();
    std::set<std::string, std::less<>> _pendingPromos;
    std::vector<std::string> _transactions;       // Counted; the latest at the end.
    std::vector<std::string> _loadedTransactions; // Of these, what the backend's record has for sure.
    bool _isClaiming = false;
    bool _isClaimWaiting = false;
};

} // namespace zezuvuro
