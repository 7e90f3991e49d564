#include "backend/Purchases.h"

#include "backend/untrusted.h"
#include "base/Json.h"

namespace backend {

namespace {

struct Product {
    std::string key;
    Value definition;
};

std::optional<Product> findProduct(const Value& products, std::string_view productId)
{
    for (const auto& [key, definition] : products.entries())
        if ((definition.has("productId") ? definition["productId"] : Value(key)) == Value(productId))
            return Product{std::string(key), definition};
    return {};
}

Value goodsOf(const Value& product)
{
    if (const Value contents = product["contents"]; contents.size() > 0)
        return contents;
    if (!product.has("itemId"))
        return Value::list();
    const int quantity = product.has("quantity") ? toInt(product["quantity"]) : 1;
    return Value::list({Value::record({{"item", product["itemId"]}, {"quantity", quantity}})});
}

} // namespace

bool Purchases::credit(int uid, const Value& order, const StoreKey& key, const Value& products)
{
    const std::optional<std::string> productId = key.productPaidWith(order);
    const std::optional<Product> product = productId ? findProduct(products, *productId) : std::nullopt;
    if (!product)
        return false;
    const std::string token = toText(order["token"]);
    const bool isForPipe = toText(product->definition["category"]) == "potbuckPipe";
    _database.run("INSERT OR IGNORE INTO purchases (token, uid, product, goods, isDelivered) VALUES (?, ?, ?, ?, ?)",
        token, uid, product->key, toJson(goodsOf(product->definition)), isForPipe);
    return Database::Query(_database, "SELECT 1 FROM purchases WHERE token = ? AND uid = ?", token, uid).next();
}

Value Purchases::messagesFor(int uid)
{
    Value messages = Value::record();
    Database::Query open(_database,
        "SELECT messageId, token, product, goods FROM purchases WHERE uid = ? AND NOT isDelivered ORDER BY messageId",
        uid);
    while (open.next()) {
        const Value order = Value::record({{"productSku", open.text(2)}, {"identifier", open.text(1)}});
        messages.set(open.text(0),
            Value::record({{"messageId", open.integer(0)}, {"type", "purchase"}, {"priority", 2},
                {"rewards", base::parseJson(open.text(3))}, {"extraData", order}}));
    }
    return messages;
}

Value Purchases::pipeRules()
{
    // Games show one for each action until they are told the balance.
    return Value::record({{"version", 1},
        {"accumulationData",
            Value::record({{"resupplyContraption", 1}, {"resupplyGizmo", 1}, {"resupplyWorker", 1}})}});
}

Value Purchases::pipeOf(int uid)
{
    Database::Query pipe(_database, "SELECT balance, filledAt FROM pipes WHERE uid = ?", uid);
    const bool isFilled = pipe.next();
    return Value::record(
        {{"potbuckBalance", isFilled ? pipe.integer(0) : 0}, {"lastAccumulationTime", isFilled ? pipe.number(1) : 0}});
}

void Purchases::noteSave(int uid, const Value& record, const Value& pipeActions, int lastAction)
{
    for (const auto& [messageId, message] : messagesFor(uid).entries())
        for (const Value& viewed : member(record, "viewedMessageIds").items())
            if (viewed == message["messageId"])
                _database.run("UPDATE purchases SET isDelivered = 1 WHERE messageId = ?", viewed.number());

    const Value amounts = pipeRules()["accumulationData"];
    const double counted =
        _database.numberOf("SELECT total(actions) FROM pipeCounts JOIN sessions USING (sessionKey) WHERE uid = ?", uid);
    double number = lastAction > 0 ? lastAction - static_cast<double>(pipeActions.size()) : counted;
    int balance = toInt(pipeOf(uid)["potbuckBalance"]);
    for (const Value& action : pipeActions.items())
        if (++number > counted)
            balance = toText(action) == "purchase" ? 0 : balance + toInt(amounts[toText(action)]);
    if (number <= counted)
        return;
    _database.run("INSERT OR REPLACE INTO pipes VALUES (?, ?, ?)", uid, balance, _nowMillis);
    _database.run("INSERT OR REPLACE INTO pipeCounts SELECT sessionKey, ? FROM sessions WHERE uid = ?", number, uid);
}

} // namespace backend
