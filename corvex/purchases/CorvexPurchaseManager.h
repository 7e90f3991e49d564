#pragma once

#include "corvex/core/Runtime.h"
#include "corvex/purchases/IabConstants.h"
#include "corvex/purchases/IPurchaseManager.h"
#include "corvex/purchases/PaidOrders.h"
#include "corvex/purchases/ProductData.h"
#include "device/Billing.h"
#include "device/Clock.h"

#include <map>
#include <optional>

namespace corvex {

/// Sells through the device's store, and has the backend grant the goods of every paid purchase. The backend does so
/// once for each transaction, however often it is asked.
///
/// Each transaction goes through these steps. The program may end at any of them: the last column says where the next
/// run finds it.
///
///     finishing   paid; the game confirms the purchase to the store                   the store's list
///     consuming   its order is on the device; the store may sell the product again    one of the two
///     verifying   the store no longer lists it; the order is sent to the backend      PaidOrders
///     closed      the backend has answered, or could not be asked                     PaidOrders
///
/// forgetOrder() ends it, when the player's record is known to have the purchase. A transaction that failed goes back
/// to its first step with a later list of the store's.
class CorvexPurchaseManager : public IPurchaseManager {
public:
    static constexpr Life life = Life::untilFullRestart;
    static Ref<IPurchaseManager> instance() { return Runtime::current().service<CorvexPurchaseManager>(); }

    CorvexPurchaseManager();

    bool isPurchaseInProgress() const override { return _started.has_value(); }
    bool isVerifying() const override { return _orders->isSending(); }
    int initErrorCode() const override { return _setupResponse; }
    void setMakeVerifyRequestFunction(WeakCallback<MakeRequest> makeRequest) override
    {
        _orders->setMakeRequest(std::move(makeRequest));
    }
    void init(std::string gameId, std::string userId, const Value& purchaseSetupData = nullptr) override;
    void start() override;

    void loadProductInfo(const std::vector<std::string>& productIds, bool forceReload = false) override;
    bool isOneTimePurchase(std::string_view productId) const override;

    void purchase(const std::string& productId, int quantity = 1) override;
    void consume(const std::string& productId) override;
    // This store has neither.
    void redeemGiftCard(const std::string&) override {}
    void restorePurchases() override {}

    void verifyInterruptedPurchases() override;
    std::vector<OpenOrder> openOrders() const override { return _orders->all(); }
    void forgetOrder(const std::string& transactionId) override { _orders->remove(transactionId); }
    void sendOpenOrders() override;

private:
    using Purchases = std::vector<device::BillingPurchase>;

    enum class Step { finishing, consuming, verifying, closed };
    struct Transaction {
        device::BillingPurchase purchase;
        Step step = Step::finishing;
        int failures = 0;
    };
    /// The purchase that the player waits for. It ends with one event.
    struct Started {
        std::string productId;
        bool isOwned = false; ///< The store does not sell it again before it was consumed.
    };

    void onSetupComplete();
    void onSetupFailed();
    void onRestoreSucceeded();
    void onRestoreFailed();

    void onProductsLoaded(const std::vector<device::BillingProduct>& products);
    void onProductsLoadFailed();
    void onProductInvalid(const device::BillingFailure& failure);
    void sendProducts(const std::vector<device::BillingProduct>& products);
    const device::BillingProduct* findProduct(std::string_view productId) const;
    /// With nothing but the id when the store has not described the product.
    Ref<ProductData> productData(const std::string& productId) const;

    void onPurchasesUpdated(const Purchases& purchases);
    void onPurchaseFailed(const device::BillingFailure& failure);
    void onOwnedListed(const Purchases& owned);
    void onOwnedFailed();

    // The steps of a transaction
    void takeUp(const device::BillingPurchase& purchase);
    void onFinishSucceeded(const Purchases& finished);
    void onFinishFailed(const device::BillingFailure& failure);
    void onConsumeSucceeded(const device::BillingPurchase& consumed);
    void onConsumeFailed(const device::BillingFailure& failure);
    void onVerifyEnded(const std::string& transactionId, PaidOrders::Answer answer);
    void sendVerifyFinished(const std::string& productId, const std::string& transactionId);

    bool isConsumed(const std::string& transactionId) const;
    Transaction* find(const std::string& transactionId, Step step);
    /// The transaction that the failure names, else the first one at this step. May be null.
    Transaction* findFailed(const device::BillingFailure& failure, Step step);
    void fail(Transaction& transaction, int statusCode);
    /// Ends the started purchase if it is of this product.
    void failStarted(std::string_view productId, int statusCode);
    void failStarted(int statusCode);

    const Ref<device::Billing> _billing;
    const Ref<device::Clock> _clock;
    const Ref<PaidOrders> _orders;
    std::string _publicKey;

    int _setupResponse = IabConstants::IAB_NOT_INITIALIZED;
    std::vector<device::BillingProduct> _loadedProducts;
    std::vector<device::BillingProduct> _alreadyLoadedProducts; // Those of the open request that need not be asked for.
    std::optional<device::SteadyTime> _productsRequested;       // While the request is open.

    std::optional<Started> _started;
    std::map<std::string, Transaction> _transactions; // By their ids: what this program has seen of them.
};

} // namespace corvex
