#pragma once

#include "base/Callback.h"
#include "base/Events.h"

#include <string>
#include <vector>

namespace corvex {

using namespace base;

class Response;

/// Buys in the store of a platform, and dispatches the results: see CorvexPurchaseEvent.
///
/// A paid purchase may arrive at any time, also one from an earlier run of the program. It is reported like any other.
class IPurchaseManager : public EventDispatcher {
public:
    /// Sends orders to the backend, and calls one of the two with its reply. A reply of an earlier run calls neither.
    using MakeRequest = void(
        const Value& params, Callback<void(const Response&)> onSuccess, Callback<void(const Response&)> onFailure);

    /// A purchase was started and has not ended.
    virtual bool isPurchaseInProgress() const = 0;
    /// The backend is checking what was paid, also for a purchase that has ended before.
    virtual bool isVerifying() const = 0;
    /// 0 once the store can be used.
    virtual int initErrorCode() const = 0;

    virtual void setMakeVerifyRequestFunction(WeakCallback<MakeRequest> makeRequest) = 0;
    /// For each run of the game, as soon as it is known who plays. `purchaseSetupData` is that of CorvexProperties.
    virtual void init(std::string gameId, std::string userId, const Value& purchaseSetupData = nullptr) = 0;
    /// Sets the store up.
    virtual void start() = 0;

    virtual void loadProductInfo(const std::vector<std::string>& productIds, bool forceReload = false) = 0;
    virtual bool isOneTimePurchase(std::string_view productId) const = 0;

    virtual void purchase(const std::string& productId, int quantity = 1) = 0;
    virtual void consume(const std::string& productId) = 0;
    virtual void redeemGiftCard(const std::string& productId) = 0;
    virtual void restorePurchases() = 0;

    /// Takes up what was paid for and did not get through: sendOpenOrders(), and what the store still lists.
    virtual void verifyInterruptedPurchases() = 0;

    /// A purchase that is kept on the device until the player's record is known to have it.
    struct OpenOrder {
        std::string transactionId;
        std::string productId;
        bool isAnswered; ///< The backend has dealt with it, as it said in this run.
    };
    /// Those of the present player.
    virtual std::vector<OpenOrder> openOrders() const = 0;
    /// Once it was answered and the player's record, as it was loaded from the backend, lists it.
    virtual void forgetOrder(const std::string& transactionId) = 0;
    /// Asks the backend again about those that are not answered. At most once a minute.
    virtual void sendOpenOrders() = 0;
};

} // namespace corvex
