#pragma once

#include "device/Signal.h"

#include <string>
#include <vector>

namespace device {

struct BillingProduct {
    std::string id, title, description;
    double price = 0;
    std::string priceText, currencyCode, currencySymbol;
};

struct BillingPurchase {
    enum class State { purchasing, deferred, purchased, failed, refunded, restored, removed, cancelled, notAllowed };
    std::string productId;
    std::string transactionId; ///< As the receipt has it: the "orderId", or the "purchaseToken" if there is none.
    State state = State::purchasing;
    std::string receipt = {}, signature = {}; ///< As the store gave them: the backend checks them.
    double timestamp = 0;
};

/// Why something failed: one of the names below, or the store's own code. The game knows three of Google Play's: "7"
/// for a product that the player owns already, "1" and "-1005" for a cancelled purchase. Other stores' codes must not
/// be mistaken for them.
struct BillingFailure {
    static constexpr const char* setUpFailed = "setUpFailed";
    static constexpr const char* productsFailed = "productsFailed";
    static constexpr const char* finishFailed = "finishFailed";
    static constexpr const char* consumeFailed = "consumeFailed";
    static constexpr const char* restoreFailed = "restoreFailed";

    std::string code, message;
    std::vector<BillingPurchase> purchases = {};
};

/// The store that sells for real money. Answers come later, as signals. This class itself is a device without a store.
class Billing : public Object {
public:
    // False: it was not even started, and nothing will be reported.
    virtual bool setUp(const std::string& /*publicKey*/) { return false; }
    virtual bool requestProducts(const std::vector<std::string>& /*ids*/, bool /*reload*/) { return false; }
    virtual bool purchase(const std::string& /*productId*/, int /*quantity*/) { return false; }

    virtual void selectInAppBilling() {}
    /// Confirms to the store that the game has received a purchase. The store reports a paid one again after each start
    /// until consume(): if the game is killed before, nobody else knows of it.
    virtual void finish(const BillingPurchase&) {}
    /// Ends a paid purchase, and lets the player buy the same product again. With Apple's store, finishTransaction()
    /// belongs here. The goods come only after `consumeSucceeded`, so every store has to answer.
    virtual void consume(const BillingPurchase&) {}
    virtual bool canListOwned() const { return false; }
    virtual void requestOwned() {}

    Signal<> setUpSucceeded;
    Signal<const BillingFailure&> setUpFailed;
    Signal<const std::vector<BillingProduct>&> productsLoaded;
    Signal<const BillingFailure&> productsFailed;
    Signal<const BillingFailure&> productInvalid;
    Signal<const std::vector<BillingPurchase>&> purchasesUpdated;
    Signal<const BillingFailure&> purchaseFailed;
    /// The finished purchase, or nothing.
    Signal<const std::vector<BillingPurchase>&> finishSucceeded;
    Signal<const BillingFailure&> finishFailed;
    Signal<const BillingPurchase&> consumeSucceeded;
    Signal<const BillingFailure&> consumeFailed;
    Signal<const std::vector<BillingPurchase>&> ownedListed;
    Signal<const BillingFailure&> ownedFailed;
    Signal<> restoreSucceeded;
    Signal<const BillingFailure&> restoreFailed;
};

} // namespace device
