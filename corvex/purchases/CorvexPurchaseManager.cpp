#include "corvex/purchases/CorvexPurchaseManager.h"

#include "base/Convert.h"
#include "base/Json.h"
#include "corvex/Corvex.h"
#include "corvex/purchases/PurchaseEvents.h"
#include "corvex/purchases/StoredOrders.h"
#include "corvex/remote/http/Response.h"
#include "corvex/utils/Debugger.h"
#include "device/Device.h"

#include <algorithm>

namespace corvex {

using device::BillingFailure;
using device::BillingProduct;
using device::BillingPurchase;

namespace {

constexpr double productSilenceMillis = 30'000; // After that the store's answer is no longer expected.
constexpr double openOrdersPauseMillis = 60'000;
constexpr std::size_t maxOrdersLength = 4'000; // They travel in an address, which servers do not take in any length.

/// The transactions that a reply names: a list of ids, or a text with commas between them.
std::set<std::string> namedIds(const Response& reply)
{
    std::set<std::string> ids;
    for (const Value& id : reply.params().items())
        ids.insert(toText(id));
    if (reply.params().isText()) {
        std::string_view rest = reply.params().text();
        while (!rest.empty()) {
            const std::string_view id = rest.substr(0, rest.find(','));
            ids.emplace(id);
            rest.remove_prefix(std::min(rest.size(), id.size() + 1));
        }
    }
    return ids;
}

} // namespace

CorvexPurchaseManager::CorvexPurchaseManager()
    : _billing(Runtime::current().device().billing)
    , _clock(Runtime::current().device().clock)
    , _documents(Runtime::current().device().documents)
{
}

void CorvexPurchaseManager::init(std::string, std::string userId, const Value& purchaseSetupData)
{
    _userId = std::move(userId);
    _publicKey = purchaseSetupData.isRecord() ? textOr(purchaseSetupData, "publicKey", "") : "";

    ++_run;
    _started.reset();
    for (auto& [id, transaction] : _transactions)
        if (transaction.step == Step::verifying)
            transaction.step = Step::closed;
    _answeredIds.clear();
    _sentIds.clear();
    _isSendingOpenOrders = false;
    _openOrdersSent.reset();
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
    store.restoreSucceeded.listen({this, [this] { dispatch(CorvexPurchaseEvent::PURCHASES_RESTORED_SUCCESS); }});
    store.restoreFailed.listen({this, [this] { dispatch(CorvexPurchaseEvent::PURCHASES_RESTORED_FAILED); }});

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
    const Value& setUp = Corvex::properties().purchasesSetupData;
    for (const Value& id : (setUp.isRecord() ? setUp["oneTimePurchaseSkus"] : Value()).items())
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
        return; // Told twice.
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
        keepOrder(transaction->purchase);
    } catch (const Error& error) { // Without its order the purchase is safe only as long as the store lists it.
        PurchasesErrorEvent event(
            PurchasesErrorEvent::ERROR, error.message(), error.trace(), "", "CorvexPurchaseManager.keepOrder");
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
    const Value order = ownOrders()[id];
    transaction.step = order.isAbsent() ? Step::closed : Step::verifying;
    if (order.isAbsent()) { // Another player paid on this device, and gets it when they play again.
        fail(transaction, IabConstants::PURCHASE_ERROR);
        return;
    }
    sendOrders(Value::record({{id, order}}), {this, [this, id](const Response& reply) { onVerifyComplete(id, reply); }},
        {this, [this, id] { onVerifyFailed(id); }});
}

void CorvexPurchaseManager::onConsumeFailed(const BillingFailure& failure)
{
    Debugger::log(this, "consume failed [", failure.code, "] ", failure.message);
    if (Transaction* transaction = findFailed(failure, Step::consuming))
        fail(*transaction, IabConstants::PURCHASE_VERIFICATION_FAILED);
}

void CorvexPurchaseManager::onVerifyComplete(const std::string& transactionId, const Response& reply)
{
    Transaction& transaction = _transactions.at(transactionId);
    transaction.step = Step::closed;
    if (namedIds(reply).contains(transactionId)) {
        _answeredIds.insert(transactionId);
        sendVerifyFinished(transaction.purchase.productId, transactionId);
    } else {
        fail(transaction, IabConstants::PURCHASE_VERIFICATION_FAILED);
    }
}

void CorvexPurchaseManager::onVerifyFailed(const std::string& transactionId)
{
    Debugger::log(this, "The backend could not be asked about a purchase. Its order will be sent again.");
    Transaction& transaction = _transactions.at(transactionId);
    transaction.step = Step::closed;
    sendVerifyFinished(transaction.purchase.productId, transactionId);
}

void CorvexPurchaseManager::sendVerifyFinished(const std::string& productId, const std::string& transactionId)
{
    if (_started && _started->productId == productId)
        _started.reset();
    CorvexPurchaseEvent event(CorvexPurchaseEvent::VERIFY_FINISHED, productData(productId),
        IabConstants::PURCHASE_NO_ERROR, IabConstants::PURCHASE_NO_ERROR, transactionId);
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

// Orders

void CorvexPurchaseManager::keepOrder(const BillingPurchase& purchase)
{
    Value orders = readStoredOrders(*_documents);
    if (orders.has(purchase.transactionId))
        return;
    const BillingProduct* product = findProduct(purchase.productId);
    const double price = product ? product->price : 0;
    orders.set(purchase.transactionId,
        Value::record({{"sku", purchase.productId}, {"currency", product ? product->currencyCode : ""}, {"cost", price},
            {"revenue", price}, {"token", purchase.transactionId}, {"signature", purchase.signature},
            {"transactionTimestamp", numberToText(purchase.timestamp)}, {"transactionId", purchase.receipt},
            {"userId", _userId}}));
    writeStoredOrders(*_documents, orders);
}

Value CorvexPurchaseManager::ownOrders() const
{
    Value own = Value::record();
    for (auto [id, order] : readStoredOrders(*_documents).entries()) {
        if (toText(order["userId"]) == _userId) {
            order.remove("userId");
            own.set(id, order);
        }
    }
    return own;
}

std::vector<IPurchaseManager::OpenOrder> CorvexPurchaseManager::openOrders() const
{
    std::vector<OpenOrder> open;
    for (const auto& [id, order] : ownOrders().entries())
        open.push_back({std::string(id), toText(order["sku"]), _answeredIds.contains(std::string(id))});
    return open;
}

void CorvexPurchaseManager::forgetOrder(const std::string& transactionId)
{
    Value orders = readStoredOrders(*_documents);
    if (!orders.has(transactionId))
        return;
    orders.remove(transactionId);
    writeStoredOrders(*_documents, orders);
}

void CorvexPurchaseManager::sendOrders(
    const Value& orders, Callback<void(const Response&)> onSuccess, Callback<void(const Response&)> onFailure)
{
    const Value params = Value::record({{"userId", _userId}, {"platform", "android"}, {"orders", toJson(orders)}});
    if (_makeRequest.isGone())
        inThisRun(onFailure)(*make<Response>());
    else
        _makeRequest(params, inThisRun(onSuccess), inThisRun(onFailure));
}

Callback<void(const Response&)> CorvexPurchaseManager::inThisRun(Callback<void(const Response&)> handler)
{
    return {this, [this, run = _run, handler](const Response& reply) {
                if (run == _run && !isDisposed())
                    handler(reply);
            }};
}

void CorvexPurchaseManager::sendOpenOrders()
{
    if (_isSendingOpenOrders || (_openOrdersSent && _clock->steadyTime() - *_openOrdersSent < openOrdersPauseMillis))
        return;
    Value orders = chooseOpenOrders();
    if (!orders.size()) { // All had their turn.
        _sentIds.clear();
        orders = chooseOpenOrders();
    }
    if (!orders.size())
        return;
    _isSendingOpenOrders = true;
    _openOrdersSent = _clock->steadyTime();
    sendOrders(orders, {this, [this, orders](const Response& reply) { onOpenOrdersAnswered(orders, reply); }},
        {this, [this] { _isSendingOpenOrders = false; }});
}

Value CorvexPurchaseManager::chooseOpenOrders()
{
    Value chosen = Value::record();
    std::size_t length = 0;
    for (const auto& [name, order] : ownOrders().entries()) {
        const std::string id(name);
        if (_answeredIds.contains(id) || _sentIds.contains(id) || find(id, Step::verifying))
            continue;
        length += toJson(order).size();
        if (chosen.size() && length > maxOrdersLength)
            break;
        chosen.set(name, order);
        _sentIds.insert(id);
    }
    return chosen;
}

void CorvexPurchaseManager::onOpenOrdersAnswered(const Value& sent, const Response& reply)
{
    _isSendingOpenOrders = false;
    for (const std::string& id : namedIds(reply)) {
        const Value order = sent[id];
        if (order.isAbsent())
            continue;
        _answeredIds.insert(id);
        sendVerifyFinished(toText(order["sku"]), id);
    }
}

} // namespace corvex
