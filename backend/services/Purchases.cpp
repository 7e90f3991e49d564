// Purchases for real money. Games keep an order until it was credited, and send it again at each start.
#include "backend/Purchases.h"
#include "backend/services/Service.h"
#include "base/Json.h"

namespace backend {

using base::Value;

namespace {

/// Returns the ids of the orders that were credited, now or earlier. The others stay with the game: it takes an order
/// that is named here for bought, and a wrong key must cost nobody what they have paid for.
std::string verify(const Call& call)
{
    Value credited = Value::list();
    if (call.storeKey) {
        const int uid = call.caller().uid;
        Purchases purchases(call.database(), call.nowMillis);
        const Value orders = call.json("orders");
        const Value products = orders.size() > 0 ? call.content.definitions()["PurchasableHardCurrency"] : Value();
        call.database().inTransaction([&] {
            for (const auto& [id, order] : orders.entries())
                if (purchases.credit(uid, order, *call.storeKey, products))
                    credited.push(order["token"]);
        });
    }
    return toJson(credited);
}

std::string claim(const Call& call)
{
    const Value messages = Purchases(call.database(), call.nowMillis).messagesFor(call.caller().uid);
    return toJson(Value::record({{"messages", messages}}));
}

} // namespace

ServiceTable purchaseServices()
{
    static constexpr Service services[] = {
        {"purchases/verify", verify},
        {"purchases/claim", claim},
    };
    return services;
}

} // namespace backend
