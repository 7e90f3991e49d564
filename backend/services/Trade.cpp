// Buying and helping on other farms, and the adverts of Zodav's list.
#include "backend/services/Service.h"
#include "backend/social/PendingActions.h"
#include "backend/untrusted.h"
#include "base/Json.h"

#include <set>

namespace backend {

namespace {

using Query = Database::Query;

// Pending actions

std::string getPendingActions(const Call& call)
{
    PendingActions actions(call.database(), call.nowMillis);
    const int uid = call.caller().uid;
    if (call.form.has("withdraw"))
        actions.withdraw(uid, call.json("withdraw"));
    return toJson(Value::record({{"pendingActions", actions.openFor(uid)}}));
}

/// A sale is never refused with an error, which would be fatal in the game. Help always is.
std::string setPendingAction(const Call& call)
{
    PendingActions actions(call.database(), call.nowMillis);
    const Value action = call.json("pendingAction");
    const std::string type = toText(member(action, "type"));
    const int actor = call.caller().uid;
    const std::optional<int> farm = call.friendUid();
    if (type == "sale") {
        const std::optional<Value> sale = farm ? actions.buy(actor, *farm, action) : std::nullopt;
        return sale ? toJson(Value::record({{"pendingAction", *sale}}))
                    : R"({"pendingAction":{},"notAvailable":"notAvailable"})";
    }
    if (type != "helpPlant" || !farm)
        throw base::Error("There is no such farm or action.");
    return toJson(Value::record({{"pendingAction",
        actions.help(actor, *farm, call.recordOf(*farm), action["requestIdentifier"], Rules(call.content))}}));
}

// Adverts. One is listed only while a saved slot has its id, and that slot says what is for sale.

constexpr int listedAdverts = 10;
constexpr int maxAdvertsOfPlayer = 20;
constexpr double maxAdvertSeconds = 3 * 24 * 3600.0;

std::string createAd(const Call& call)
{
    Database& database = call.database();
    const double now = call.nowMillis / 1000;
    const double id = database.inTransaction([&] {
        database.run("DELETE FROM adverts WHERE expiry < ?", now);
        const int uid = call.caller().uid;
        database.run("INSERT INTO adverts VALUES (NULL, ?, ?, ?, ?)", uid, call.integer("level"), now,
            std::min(finiteNumber(call.form["expiry"]), now + maxAdvertSeconds));
        database.run("DELETE FROM adverts WHERE uid = ?1 AND id NOT IN "
                     "(SELECT id FROM adverts WHERE uid = ?1 ORDER BY id DESC LIMIT ?2)",
            uid, maxAdvertsOfPlayer);
        return database.numberOf("SELECT last_insert_rowid()");
    });
    return toJson(Value::record({{"adId", id}}));
}

std::string deleteAd(const Call& call)
{
    call.database().run("DELETE FROM adverts WHERE id = ? AND uid = ?", call.integer("adId"), call.caller().uid);
    return "{}";
}

/// Spreads the guarantees evenly over the ids, so that fetching again changes none.
bool isGuaranteed(int adId, int percentage)
{
    return std::int64_t{adId} * 37 % 100 < percentage;
}

std::string getDeruvaDaze(const Call& call)
{
    Profiles profiles(call.database());
    const int uid = call.caller().uid;
    Query rows(call.database(), R"(
        SELECT ad.id, ad.uid, ad.level, ad.created, ad.expiry, offer.slot, offer.batch
        FROM adverts AS ad NOT INDEXED CROSS JOIN offers AS offer ON offer.uid = ad.uid AND offer.adId = ad.id
        WHERE ad.uid != ? AND ad.level <= ? AND offer.endsAt > ? AND NOT EXISTS (
            SELECT 1 FROM actions WHERE farm = ad.uid AND checkId = 'sale_' || offer.slot AND batch = offer.batch)
        ORDER BY ad.id DESC)",
        uid, toInt(profiles.find(uid, uid)->card["level"]), call.nowMillis);
    Value list = Value::list();
    int guaranteesLeft = std::max(0, call.integer("deruvaDazeGuaranteeLimit"));
    std::set<int> sellers; // Each has one advert on the list: the newest.
    while (std::ssize(sellers) < listedAdverts && rows.next()) {
        if (!sellers.insert(rows.integer(1)).second)
            continue;
        const Batch batch = Batch::read(base::parseJson(rows.text(6)));
        const bool hasGuarantee =
            isGuaranteed(rows.integer(0), call.integer("deruvaDazeGuaranteePercentage")) && guaranteesLeft-- > 0;
        Value advert = profiles.find(rows.integer(1), uid)->badge("portrait");
        for (const auto& [key, value] : std::initializer_list<Value::Entry>{{"deruvaDazeAdId", rows.integer(0)},
                 {"item", batch.itemId}, {"quantity", batch.quantity}, {"cost", batch.price},
                 {"slotId", rows.integer(5)}, {"guaranteed", hasGuarantee}, {"level", rows.integer(2)},
                 {"created", rows.number(3)}, {"expiry", rows.number(4)}})
            advert.set(key, value);
        list.push(advert);
    }
    return toJson(Value::record({{"list", list}}));
}

} // namespace

ServiceTable tradeServices()
{
    static constexpr Service services[] = {
        {"service/getPendingActions", getPendingActions},
        {"service/setPendingAction", setPendingAction},
        {"service/createAd", createAd},
        {"service/deleteAd", deleteAd},
        {"service/getDeruvaDaze", getDeruvaDaze},
    };
    return services;
}

} // namespace backend
