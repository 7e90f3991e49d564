#include "corvex/purchases/PaidOrders.h"

#include "base/Convert.h"
#include "base/Json.h"
#include "corvex/core/Runtime.h"
#include "corvex/purchases/StoredOrders.h"
#include "corvex/remote/http/Response.h"
#include "device/Billing.h"
#include "device/Device.h"

namespace corvex {

namespace {

constexpr double pauseMillis = 60'000;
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

PaidOrders::PaidOrders() : _clock(Runtime::current().device().clock), _documents(Runtime::current().device().documents)
{
}

void PaidOrders::begin(std::string userId)
{
    ++_run;
    _userId = std::move(userId);
    _acceptedIds.clear();
    _idsBeingSent.clear();
    _idsSentAgain.clear();
    _isSendingAgain = false;
    _sentAgain.reset();
}

// The orders on the device

void PaidOrders::add(const device::BillingPurchase& purchase, const device::BillingProduct* product)
{
    Value orders = readStoredOrders(*_documents);
    if (orders.has(purchase.transactionId))
        return;
    const double price = product ? product->price : 0;
    orders.set(purchase.transactionId,
        Value::record({{"sku", purchase.productId}, {"currency", product ? product->currencyCode : ""}, {"cost", price},
            {"revenue", price}, {"token", purchase.transactionId}, {"signature", purchase.signature},
            {"transactionTimestamp", numberToText(purchase.timestamp)}, {"transactionId", purchase.receipt},
            {"userId", _userId}}));
    writeStoredOrders(*_documents, orders);
}

void PaidOrders::remove(const std::string& transactionId)
{
    Value orders = readStoredOrders(*_documents);
    if (!orders.has(transactionId))
        return;
    orders.remove(transactionId);
    writeStoredOrders(*_documents, orders);
}

bool PaidOrders::has(const std::string& transactionId) const
{
    return ownOrders().has(transactionId);
}

std::vector<IPurchaseManager::OpenOrder> PaidOrders::all() const
{
    std::vector<IPurchaseManager::OpenOrder> orders;
    for (const auto& [name, order] : ownOrders().entries()) {
        const std::string id(name);
        orders.push_back({id, toText(order["sku"]), _acceptedIds.contains(id)});
    }
    return orders;
}

Ref<ProductData> PaidOrders::productOf(const std::string& transactionId) const
{
    const Value order = ownOrders()[transactionId];
    return make<ProductData>(
        Value::record({{"id", order["sku"]}, {"price", order["cost"]}, {"currencyCode", order["currency"]}}));
}

/// Those of the present player, as the backend gets them.
Value PaidOrders::ownOrders() const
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

// Asking the backend

void PaidOrders::send(const std::string& transactionId, Callback<void(Answer)> onEnd)
{
    _idsBeingSent.insert(transactionId);
    const auto end = [this, transactionId, onEnd](Answer answer) {
        _idsBeingSent.erase(transactionId);
        if (answer == Answer::accepted)
            _acceptedIds.insert(transactionId);
        onEnd(answer);
    };
    request(Value::record({{transactionId, ownOrders()[transactionId]}}),
        {this,
            [=](const Response& reply) {
                end(namedIds(reply).contains(transactionId) ? Answer::accepted : Answer::refused);
            }},
        {this, [=] { end(Answer::none); }});
}

void PaidOrders::sendAgain(Callback<void(const IPurchaseManager::OpenOrder&)> onAccepted)
{
    if (_isSendingAgain || (_sentAgain && _clock->steadyTime() - *_sentAgain < pauseMillis))
        return;
    Value orders = chooseOpenOrders();
    if (!orders.size()) { // All had their turn.
        _idsSentAgain.clear();
        orders = chooseOpenOrders();
    }
    if (!orders.size())
        return;
    _isSendingAgain = true;
    _sentAgain = _clock->steadyTime();
    request(orders,
        {this,
            [this, orders, onAccepted](const Response& reply) {
                _isSendingAgain = false;
                for (const std::string& id : namedIds(reply)) {
                    if (!orders.has(id))
                        continue;
                    _acceptedIds.insert(id);
                    onAccepted({id, toText(orders[id]["sku"]), true});
                }
            }},
        {this, [this] { _isSendingAgain = false; }});
}

/// As many as fit into one request.
Value PaidOrders::chooseOpenOrders()
{
    Value chosen = Value::record();
    std::size_t length = 0;
    for (const auto& [name, order] : ownOrders().entries()) {
        const std::string id(name);
        if (_acceptedIds.contains(id) || _idsSentAgain.contains(id) || _idsBeingSent.contains(id))
            continue;
        length += toJson(order).size();
        if (chosen.size() && length > maxOrdersLength)
            break;
        chosen.set(name, order);
        _idsSentAgain.insert(id);
    }
    return chosen;
}

void PaidOrders::request(const Value& orders, Handler onSuccess, Handler onFailure)
{
    const Value params = Value::record({{"userId", _userId}, {"platform", "android"}, {"orders", toJson(orders)}});
    if (_makeRequest.isGone())
        onFailure(*make<Response>());
    else
        _makeRequest(params, inThisRun(onSuccess), inThisRun(onFailure));
}

PaidOrders::Handler PaidOrders::inThisRun(Handler handler)
{
    return {this, [this, run = _run, handler](const Response& reply) {
                if (run == _run && !isDisposed())
                    handler(reply);
            }};
}

} // namespace corvex
