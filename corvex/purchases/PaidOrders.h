#pragma once

#include "corvex/purchases/IPurchaseManager.h"
#include "corvex/purchases/ProductData.h"
#include "device/Clock.h"
#include "device/Folder.h"

#include <optional>
#include <set>

namespace device {
struct BillingProduct;
struct BillingPurchase;
} // namespace device

namespace corvex {

/// The orders of paid purchases, with which the backend grants the goods. Each is kept on the device until the player's
/// record is known to have the purchase, and is sent until the backend has answered.
///
/// A device may have orders of several players: each sends only their own.
class PaidOrders : public Object {
public:
    PaidOrders();

    void setMakeRequest(WeakCallback<IPurchaseManager::MakeRequest> makeRequest)
    {
        _makeRequest = std::move(makeRequest);
    }
    /// Begins a run of the game. Replies to requests of an earlier run are ignored.
    void begin(std::string userId);

    /// Without a product the order has no price. Throws when the order cannot be written.
    void add(const device::BillingPurchase& purchase, const device::BillingProduct* product);
    void remove(const std::string& transactionId);
    bool has(const std::string& transactionId) const;
    std::vector<IPurchaseManager::OpenOrder> all() const;
    /// What was paid for, as far as its order says: the id, and the price if it was known.
    Ref<ProductData> productOf(const std::string& transactionId) const;

    /// The backend has not answered yet.
    bool isSending() const { return _isSendingAgain || !_idsBeingSent.empty(); }
    enum class Answer { accepted, refused, none };
    void send(const std::string& transactionId, Callback<void(Answer)> onEnd);
    /// Sends those without an answer again, as many as fit into one request. At most once a minute.
    void sendAgain(Callback<void(const IPurchaseManager::OpenOrder&)> onAccepted);

private:
    using Handler = Callback<void(const Response&)>;

    Value ownOrders() const;
    Value chooseOpenOrders();
    void request(const Value& orders, Handler onSuccess, Handler onFailure);
    Handler inThisRun(Handler handler);

    const Ref<device::Clock> _clock;
    const Ref<device::Folder> _documents;
    WeakCallback<IPurchaseManager::MakeRequest> _makeRequest;
    std::string _userId;
    int _run = 0;

    // Transactions of this run.
    std::set<std::string> _acceptedIds;
    std::set<std::string> _idsBeingSent; // Each in a request of its own.
    std::set<std::string> _idsSentAgain; // Until all others have had their turn.
    bool _isSendingAgain = false;
    std::optional<device::SteadyTime> _sentAgain;
};

} // namespace corvex
