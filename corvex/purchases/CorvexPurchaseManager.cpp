#include "corvex/purchases/CorvexPurchaseManager.h"

#include "base/Convert.h"
#include "base/Doubtful.h"
#include "corvex/Corvex.h"
#include "corvex/purchases/PurchaseEvents.h"
#include "corvex/utils/Debugger.h"
#include "device/Device.h"

#include <algorithm>

namespace corvex {

using device::BillingFailure;
using device::BillingProduct;
using device::BillingPurchase;

namespace {

constexpr double productSilenceMillis = 30'000; // After that the store's answer is no longer expected.

} // namespace

CorvexPurchaseManager::CorvexPurchaseManager()
    : _billing(Runtime::current().device().billing)
    , _clock(Runtime::current().device().clock)
    , _orders(own(make<PaidOrders>()))
{
}

void CorvexPurchaseManager::init(std::string, std::string userId, const Value& purchaseSetupData)
{
    _publicKey = purchaseSetupData.isRecord() ? textOr(purchaseSetupData, "publicKey", "") : "";

    _orders->begin(std::move(userId));
    _started.reset();
    for (auto& [id, transaction] : _transactions)
        if (transaction.step == Step::verifying)
            transaction.step = Step::closed;
}

// The store's set-up

void CorvexPurchaseManager::start()
{
    device::Billing& store = *_billing;
    store.setUpSucceeded.listen(method<&CorvexPurchaseManager::onSetupComplete>(this));
    store.setUpFailed.listen(method<&CorvexPurchaseManager::onSetupFailed>(this));
    store.productsLoaded.listen(method<&CorvexPurchaseManager::onProductsLoaded>(this));
    store.productsFailed.listen(method<&CorvexPurchaseManager::onProductsLoadFailed>(this));
    store.productInvalid.listen(method<&CorvexPurchaseManager::onProductInvalid>(this));
    store.purchasesUpdated.listen(method<&CorvexPurchaseManager::onPurchasesUpdated>(this));
    store.purchaseFailed.listen(method<&CorvexPurchaseManager::onPurchaseFailed>(this));
    store.finishSucceeded.listen(method<&CorvexPurchaseManager::onFinishSucceeded>(this));
    store.finishFailed.listen(method<&CorvexPurchaseManager::onFinishFailed>(this));
    store.consumeSucceeded.listen(method<&CorvexPurchaseManager::onConsumeSucceeded>(this));
    store.consumeFailed.listen(method<&CorvexPurchaseManager::onConsumeFailed>(this));
    store.ownedListed.listen(method<&CorvexPurchaseManager::onOwnedListed>(this));
    store.ownedFailed.listen(method<&CorvexPurchaseManager::onOwnedFailed>(this));
    store.restoreSucceeded.listen(method<&CorvexPurchaseManager::onRestoreSucceeded>(this));
    store.restoreFailed.listen(method<&CorvexPurchaseManager::onRestoreFailed>(this));

    if (store.setUp(_publicKey))
        store.selectInAppBilling();
    else
        onSetupFailed();
}

void CorvexPurchaseManager::onSetupComplete()
{
    _setupResponse = IabConstants::PURCHASE_NO_ERROR;
    dispatch(CorvexPurchaseEvent::PURCHASES_INIT_SUCCESS, _setupResponse);
}

void CorvexPurchaseManager::onSetupFailed()
{
    Debugger::log(this, "There is no store.");
    dispatch(CorvexPurchaseEvent::PURCHASES_INIT_FAILED, IabConstants::IAB_NOT_INITIALIZED);
}

void CorvexPurchaseManager::onRestoreSucceeded()
{
    dispatch(CorvexPurchaseEvent::PURCHASES_RESTORED_SUCCESS);
}

void CorvexPurchaseManager::onRestoreFailed()
{
    dispatch(CorvexPurchaseEvent::PURCHASES_RESTORED_FAILED);
}

// Products

void CorvexPurchaseManager::loadProductInfo(const std::vector<std::string>& productIds, bool forceReload)
{
    if (_productsRequested && _clock->steadyTime() - *_productsRequested < productSilenceMillis)
        return; // Its answer is for this caller, too.
    _productsRequested.reset();
    _alreadyLoadedProducts.clear();
    if (forceReload)
        _loadedProducts.clear();
    std::vector<std::string> missing;
    for (const std::string& id : productIds) {
        if (const BillingProduct* product = findProduct(id))
            _alreadyLoadedProducts.push_back(*product);
        else
            missing.push_back(id);
    }

    if (missing.empty()) {
        sendProducts({});
        return;
    }
    _productsRequested = _clock->steadyTime();
    if (_setupResponse != IabConstants::PURCHASE_NO_ERROR || !_billing->requestProducts(missing, forceReload))
        onProductsLoadFailed();
}

void CorvexPurchaseManager::onProductsLoaded(const std::vector<BillingProduct>& products)
{
    _productsRequested.reset();
    for (const BillingProduct& product : products)
        std::erase_if(_loadedProducts, [&](const BillingProduct& old) { return old.id == product.id; });
    _loadedProducts.insert(_loadedProducts.end(), products.begin(), products.end());
    sendProducts(products);
}

void CorvexPurchaseManager::sendProducts(const std::vector<BillingProduct>& products)
{
    Value all = Value::list();
    for (const std::vector<BillingProduct>& some : {products, std::exchange(_alreadyLoadedProducts, {})})
        for (const BillingProduct& product : some)
            all.push(make<ProductData>(product));
    dispatch(CorvexPurchaseEvent::PRODUCT_INFO_LOADED, all);
}

void CorvexPurchaseManager::onProductsLoadFailed()
{
    _productsRequested.reset();
    dispatch(CorvexPurchaseEvent::PRODUCT_INFO_LOAD_FAILED, Value::list());
}

void CorvexPurchaseManager::onProductInvalid(const BillingFailure& failure)
{
    _productsRequested.reset();
    dispatch(CorvexPurchaseEvent::PRODUCT_INFO_INVALID, failure.code);
}

const BillingProduct* CorvexPurchaseManager::findProduct(std::string_view productId) const
{
    const auto place = std::ranges::find(_loadedProducts, productId, &BillingProduct::id);
    return place != _loadedProducts.end() ? &*place : nullptr;
}

Ref<ProductData> CorvexPurchaseManager::productData(const std::string& productId) const
{
    const BillingProduct* product = findProduct(productId);
    return product ? make<ProductData>(*product) : make<ProductData>(Value::record({{"id", productId}}));
}

bool CorvexPurchaseManager::isOneTimePurchase(std::string_view productId) const
{
    for (const Value& id : member(Corvex::properties().purchasesSetupData, "oneTimePurchaseSkus").items())
        if (toText(id) == productId)
            return true;
    return false;
}

// Buying

void CorvexPurchaseManager::purchase(const std::string& productId, int quantity)
{
    _started = {productId};
    if (!_billing->purchase(productId, quantity))
        failStarted(productId, IabConstants::PURCHASE_ERROR);
}

void CorvexPurchaseManager::consume(const std::string& productId)
{
    _billing->consume({.productId = productId, .transactionId = {}});
}

void CorvexPurchaseManager::onPurchasesUpdated(const Purchases& purchases)
{
    using State = BillingPurchase::State;
    for (const BillingPurchase& purchase : purchases) {
        switch (purchase.state) {
        case State::purchasing:
        case State::deferred: break; // Paying may take days.
        case State::purchased: takeUp(purchase); break;
        case State::failed:
        case State::refunded:
        case State::restored:
        case State::removed:
        case State::cancelled:
        case State::notAllowed:
            if (!isConsumed(purchase.transactionId))
                _transactions.erase(purchase.transactionId);
            _billing->finish(purchase);
            failStarted(purchase.productId,
                purchase.state == State::cancelled ? IabConstants::PURCHASE_USER_CANCELED
                                                   : IabConstants::PURCHASE_ERROR);
            break;
        }
    }
}

void CorvexPurchaseManager::onPurchaseFailed(const BillingFailure& failure)
{
    Debugger::log(this, "purchase failed [", failure.code, "] :: ", failure.message);
    if (failure.code == "7" && _started && _billing->canListOwned()) {
        _started->isOwned = true;
        _billing->requestOwned();
    } else if (failure.code == "7") {
        failStarted(IabConstants::PURCHASE_ALREADY_OWNED);
    } else {
        if (failure.code != "1" && failure.code != "-1005" && !failure.purchases.empty())
            _billing->finish(failure.purchases.front());
        failStarted(IabConstants::PURCHASE_ERROR);
    }
}

void CorvexPurchaseManager::failStarted(std::string_view productId, int statusCode)
{
    if (_started && _started->productId == productId)
        failStarted(statusCode);
}

void CorvexPurchaseManager::failStarted(int statusCode)
{
    if (const auto failed = std::exchange(_started, std::nullopt)) {
        CorvexPurchaseEvent event(
            CorvexPurchaseEvent::PURCHASE_FAILED, productData(failed->productId), statusCode, statusCode);
        dispatch(event);
    }
}

// The steps of a transaction

CorvexPurchaseManager::Transaction* CorvexPurchaseManager::find(const std::string& transactionId, Step step)
{
    const auto place = _transactions.find(transactionId);
    return place != _transactions.end() && place->second.step == step ? &place->second : nullptr;
}

CorvexPurchaseManager::Transaction* CorvexPurchaseManager::findFailed(const BillingFailure& failure, Step step)
{
    if (!failure.purchases.empty())
        return find(failure.purchases.front().transactionId, step);
    for (auto& [id, transaction] : _transactions)
        if (transaction.step == step)
            return &transaction;
    return nullptr;
}

void CorvexPurchaseManager::fail(Transaction& transaction, int statusCode)
{
    ++transaction.failures;
    failStarted(transaction.purchase.productId, statusCode);
}

bool CorvexPurchaseManager::isConsumed(const std::string& transactionId) const
{
    const auto place = _transactions.find(transactionId);
    return place != _transactions.end() && place->second.step >= Step::verifying;
}

void CorvexPurchaseManager::takeUp(const BillingPurchase& purchase)
{
    if (isConsumed(purchase.transactionId))
        return; // Reported twice.
    Transaction& transaction = _transactions[purchase.transactionId];
    transaction.purchase = purchase;
    transaction.step = Step::finishing;
    _billing->finish(purchase);
}

void CorvexPurchaseManager::onFinishSucceeded(const Purchases& finished)
{
    Transaction* transaction = finished.empty() ? nullptr : find(finished.front().transactionId, Step::finishing);
    if (!transaction)
        return;
    try {
        _orders->add(transaction->purchase, findProduct(transaction->purchase.productId));
    } catch (const Error& error) { // Without its order the purchase is safe only as long as the store lists it.
        PurchasesErrorEvent event(PurchasesErrorEvent::ERROR, error.message(), error.trace(), "", "PaidOrders.add");
        dispatch(event);
        fail(*transaction, IabConstants::PURCHASE_VERIFICATION_FAILED);
        return;
    }
    transaction->step = Step::consuming;
    _billing->consume(transaction->purchase);
}

void CorvexPurchaseManager::onFinishFailed(const BillingFailure& failure)
{
    Debugger::log(this, "finish failed: [", failure.code, "] ", failure.message);
    if (Transaction* transaction = findFailed(failure, Step::finishing))
        fail(*transaction, IabConstants::PURCHASE_ERROR);
}

void CorvexPurchaseManager::onConsumeSucceeded(const BillingPurchase& consumed)
{
    const std::string id = consumed.transactionId;
    const auto place = _transactions.find(id);
    if (place == _transactions.end() || place->second.step >= Step::verifying)
        return;
    Transaction& transaction = place->second;
    if (!_orders->has(id)) { // Another player paid on this device, and gets it when they play again.
        transaction.step = Step::closed;
        fail(transaction, IabConstants::PURCHASE_ERROR);
        return;
    }
    transaction.step = Step::verifying;
    _orders->send(id, {this, [this, id](PaidOrders::Answer answer) { onVerifyEnded(id, answer); }});
}

void CorvexPurchaseManager::onConsumeFailed(const BillingFailure& failure)
{
    Debugger::log(this, "consume failed [", failure.code, "] ", failure.message);
    if (Transaction* transaction = findFailed(failure, Step::consuming))
        fail(*transaction, IabConstants::PURCHASE_VERIFICATION_FAILED);
}

void CorvexPurchaseManager::onVerifyEnded(const std::string& transactionId, PaidOrders::Answer answer)
{
    Transaction& transaction = _transactions.at(transactionId);
    transaction.step = Step::closed;
    if (answer == PaidOrders::Answer::refused)
        return fail(transaction, IabConstants::PURCHASE_VERIFICATION_FAILED);
    if (answer == PaidOrders::Answer::none)
        Debugger::log(this, "The backend could not be asked about a purchase. Its order will be sent again.");
    sendVerifyFinished(transaction.purchase.productId, transactionId);
}

void CorvexPurchaseManager::sendVerifyFinished(const std::string& productId, const std::string& transactionId)
{
    if (_started && _started->productId == productId)
        _started.reset();
    // After a restart the store may not have told its prices yet.
    const bool isPriced = findProduct(productId) || !_orders->has(transactionId);
    const Ref<ProductData> product = isPriced ? productData(productId) : _orders->productOf(transactionId);
    CorvexPurchaseEvent event(CorvexPurchaseEvent::VERIFY_FINISHED, product, IabConstants::PURCHASE_NO_ERROR,
        IabConstants::PURCHASE_NO_ERROR, transactionId);
    dispatch(event);
}

// What did not get through

void CorvexPurchaseManager::verifyInterruptedPurchases()
{
    sendOpenOrders();
    if (_billing->canListOwned())
        _billing->requestOwned();
}

void CorvexPurchaseManager::onOwnedListed(const Purchases& owned)
{
    Purchases open = owned;
    std::erase_if(open, [&](const BillingPurchase& purchase) {
        return purchase.state != BillingPurchase::State::purchased || isConsumed(purchase.transactionId);
    });
    if (_started && _started->isOwned) {
        const auto awaited = std::ranges::find(open, _started->productId, &BillingPurchase::productId);
        if (awaited == open.end())
            failStarted(IabConstants::PURCHASE_ALREADY_OWNED);
        else
            open = {*awaited};
    }
    // One at a time, and those that failed before wait for the others.
    auto failures = [&](const BillingPurchase& purchase) {
        const auto place = _transactions.find(purchase.transactionId);
        return place != _transactions.end() ? place->second.failures : 0;
    };
    if (!open.empty())
        takeUp(*std::ranges::min_element(open, {}, failures));
}

void CorvexPurchaseManager::onOwnedFailed()
{
    if (_started && _started->isOwned)
        failStarted(IabConstants::PURCHASE_ALREADY_OWNED);
}

void CorvexPurchaseManager::sendOpenOrders()
{
    _orders->sendAgain(
        {this, [this](const OpenOrder& order) { sendVerifyFinished(order.productId, order.transactionId); }});
}

} // namespace corvex
