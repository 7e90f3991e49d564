#include "base/Convert.h"

#include "base/Doubtful.h"
#include "base/Pattern.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/Corvex.h"
#include "corvex/purchases/PurchaseEvents.h"
#include "device/Device.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/messages/MessageManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/Events.h"

#include <algorithm>

namespace zezuvuro {

namespace {

constexpr std::size_t maxKeptTransactions = 50;

bool contains(const std::vector<std::string>& ids, const std::string& id)
{
    return std::ranges::find(ids, id) != ids.end();
}

/// What the backend's "access.json" and the settings say of purchases.
Value setUp(std::string_view key)
{
    return member(Corvex::properties().purchasesSetupData, key);
}

/// Test purchases have ids of another form. They bring their goods, but count nowhere.
bool isCounted(const std::string& transactionId)
{
    const Value check = setUp("transactionCheck");
    if (!check.isText() || check.text().empty())
        return true;
    try {
        return Pattern(check.text()).isIn(transactionId);
    } catch (const Error&) {
        return true;
    }
}

/// It sells what the pipe has collected until now, so this is paid out here and not by the backend.
void payOutPotbuckPipe(PlayerInfo& player)
{
    const int balance = toInt32(player.getPotbuckPipeBalance());
    player.addPotbuckPipeAccumulation(
        PlayerInfo::POTBUCK_PIPE_ACTION_PURCHASE, "CornerStore", balance, CoreEngine::currentTime().millis);
    player.addCurrency(PlayerInfo::CURRENCY_ZIZAZUVI, balance, {.source = "potbuckpipe"});
    CoreEngine::instance()->potbuckPipeBalance.setValue(0);
}

} // namespace

Value PurchasableItemManager::serialize() const
{
    return Value::record({{"purchaseCountList", _purchaseCountList}, {"transactions", toValue(_transactions)}});
}

void PurchasableItemManager::deserialize(const Value& saved)
{
    const Value record = saved.isRecord() ? saved : Value::record();
    const Value counts = record["purchaseCountList"];
    _purchaseCountList = counts.isRecord() ? counts.copy() : Value::record();
    _pendingPromos.clear();
    readValue(record["transactions"], _transactions);
    _loadedTransactions = _transactions;
    _isClaiming = false; // Its reply belongs to an earlier run.
    _isClaimWaiting = false;
    // Goods may have been paid for elsewhere, or credited after the game had ended.
    const auto claim = method<&PurchasableItemManager::claimTransactions>(this);
    globalEvents()->listen(Events::GAME_READY, claim);
    Runtime::current().device().window->activated.listen(claim);

    listenToPurchaser();
    _purchaser->init(
        "ZeZuvuro", concat({CoreEngine::playerInfo()->internalId()}), Corvex::properties().purchasesSetupData);
    _purchaser->sendOpenOrders();
    loadItems();
}

void PurchasableItemManager::makeVerifyRequest(
    const Value& params, Request::Handler onSuccess, Request::Handler onFailure)
{
    Backend::instance()->requestVerify(toText(setUp("verificationUrl")), params, onSuccess, onFailure);
}

void PurchasableItemManager::verifyInterruptedPurchases()
{
    if (_isLoadComplete && Runtime::current().device().network->isReachable())
        corvexPurchaser()->verifyInterruptedPurchases();
}

void PurchasableItemManager::onPaid(Event& event)
{
    const auto& purchase = dynamic_cast<const CorvexPurchaseEvent&>(event);
    if (!contains(_transactions, purchase.transactionId()))
        settle(purchase);
    for (const IPurchaseManager::OpenOrder& order : _purchaser->openOrders())
        if (order.isAnswered && contains(_loadedTransactions, order.transactionId))
            _purchaser->forgetOrder(order.transactionId);
}

void PurchasableItemManager::settle(const CorvexPurchaseEvent& purchase)
{
    const SaveManager::Operation operation;
    const std::string& id = purchase.transactionId();
    const Ref<PurchasableItemData> item = getItemByProductID(purchase.productData()->productId());
    if (isCounted(id))
        count(purchase, item);
    if (item && item->clientData->category == "potbuckPipe")
        payOutPotbuckPipe(*CoreEngine::playerInfo());
    _transactions.push_back(id);
    if (_transactions.size() > maxKeptTransactions)
        _transactions.erase(_transactions.begin());
    SaveManager::instance()->save(true);
    claimTransactions();
}

void PurchasableItemManager::count(const CorvexPurchaseEvent& purchase, const Ref<PurchasableItemData>& item)
{
    const Ref<ProductData> product = purchase.productData();
    CoreEngine::playerInfo()->addPurchaseSuccess(product->productId());
    auto event = make<QuentaPurchaseEvent>(
        product->currencyCode(), product->price(), product->price(), purchase.transactionId());
    event->setPurchasedItem(
        item ? item->clientData->category : "", "", item ? item->getKey() : product->productId(), 1);
    sendAnalytic(event);
}

void PurchasableItemManager::onPurchaserError(Event& event)
{
    const auto& error = dynamic_cast<const PurchasesErrorEvent&>(event);
    sendAnalytic(
        make<QuentaErrorEvent>(error.reason(), error.stack(), error.source(), error.subSource(), "", "", error.func()));
}

// The goods

void PurchasableItemManager::claimTransactions()
{
    if (!Runtime::current().device().network->isReachable())
        return;
    if (_isClaiming) {
        _isClaimWaiting = true;
        return;
    }
    _isClaiming = true;
    std::string service = Corvex::properties().claimServiceCall;
    service.erase(0, service.starts_with('/'));
    const Ref<SaveManager> saves = SaveManager::instance();
    Backend::instance()->request(service,
        Value::record({{"platformId", saves->userId()}, {"platform", saves->platform()}}),
        method<&PurchasableItemManager::onClaimed>(this), method<&PurchasableItemManager::onClaimEnded>(this));
}

void PurchasableItemManager::onClaimed(const Response& response)
{
    const Value messages = response.params().isRecord() ? response.params()["messages"] : Value();
    for (const auto& [id, message] : messages.entries())
        if (message.isRecord() && toText(message["type"]) == MessageManager::PURCHASE)
            Value(message).set("initialClaim", true);
    guard([&] { MessageManager::instance()->appendMessages(messages, true); });
    onClaimEnded();
}

void PurchasableItemManager::onClaimEnded()
{
    _isClaiming = false;
    if (std::exchange(_isClaimWaiting, false))
        claimTransactions();
}

} // namespace zezuvuro
