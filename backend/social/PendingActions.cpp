#include "backend/social/PendingActions.h"

#include "backend/untrusted.h"
#include "base/Json.h"

namespace backend {

namespace {

using base::Error;
using Query = Database::Query;

constexpr int maxSlots = 100;
/// A sale ends within the hour. Whatever a game says, nothing of it is kept for longer than this.
constexpr double maxSaleMillis = 3 * 24 * 3'600'000.0;
constexpr std::size_t maxItemIdLength = 100;
/// Somebody who has so many answers to read, as buyer or as seller, takes part in no further sale before they save.
constexpr int maxUnreadSales = 500;
/// Far more than anybody puts up for sale until their batches have ended.
constexpr int maxWithdrawals = 500;

int slotOf(const Value& sale)
{
    return toInt(member(sale, "slot"));
}

std::string saleCheckId(const Value& sale)
{
    return "sale_" + std::to_string(slotOf(sale));
}

bool hasPlant(const Value& farmRecord, const Value& request)
{
    const Value floor = element(member(farmRecord, "growOpFloors"), toInt(member(request, "floorIndex")));
    const Value plot = element(member(floor, "plotList"), toInt(member(request, "plotIndex")));
    return !toText(member(plot, "plantId")).empty();
}

} // namespace

Batch Batch::read(const Value& record)
{
    return {.itemId = cutText(toText(member(record, "itemId")), maxItemIdLength),
        .quantity = toInt(member(record, "quantity")),
        .price = toInt(member(record, "price")),
        .endMillis = std::round(finiteNumber(member(record, "saleEndTime")) * 1000)};
}

Value Batch::record() const
{
    return Value::record(
        {{"itemId", itemId}, {"quantity", quantity}, {"price", price}, {"saleEndTime", endMillis / 1000}});
}

std::string Batch::key() const
{
    return toJson(record());
}

void PendingActions::noteSave(int uid, const Value& record, const Value& handledIds)
{
    const std::string handled = toJson(base::toValue(idsIn(handledIds)));
    _database.run(
        "UPDATE actions SET isOpen = 0 WHERE farm = ? AND id IN (SELECT value FROM json_each(?))", uid, handled);
    _database.run("UPDATE actions SET isReceived = 1 WHERE actor = ?1 AND NOT isReceived "
                  "AND (id IN (SELECT value FROM json_each(?2)) OR (batch IS NULL AND keptUntil < ?3))",
        uid, handled, _nowMillis);
    _database.run("DELETE FROM actions WHERE NOT isOpen AND isReceived AND keptUntil < ?", _nowMillis);

    _database.run("DELETE FROM offers WHERE uid = ?", uid);
    const Value slots = member(record["dispensary"], "slots");
    for (int index = 0; index < maxSlots; ++index) {
        const Value slot = element(slots, index);
        const Batch batch = Batch::read(slot);
        if (!batch.itemId.empty() && batch.quantity > 0 && batch.price >= 0 && slot["soldTo"].isNothing())
            _database.run("INSERT INTO offers VALUES (?, ?, ?, ?, ?)", uid, index, batch.key(), endOf(batch),
                toInt(slot["adId"]));
    }
}

double PendingActions::endOf(const Batch& batch) const
{
    return std::min(batch.endMillis, _nowMillis + maxSaleMillis);
}

// Reading

std::optional<PendingActions::Row> PendingActions::firstRow(Query query)
{
    if (!query.next())
        return {};
    return Row{query.integer(0), query.integer(1), query.text(2)};
}

/// The actor's id, name and picture are filled in here, so that they cannot be forged, and a deletion removes them.
Value PendingActions::identifierOf(const Row& row)
{
    Value action = base::parseJson(row.details);
    const std::string role = action["type"].text() == "sale" ? "buyer" : "helper";
    const std::optional<PublicProfile> actor = Profiles(_database).find(row.actor, 0);
    action.set(role + "PlatformId", actor ? actor->platformId() : "");
    action.set(role + "Name", actor ? actor->name() : "");
    action.set(role + "Pic", actor && !actor->hidesAvatar() ? Value(actor->picture()) : Value(nullptr));
    return action;
}

Value PendingActions::replyTo(int asker, const Row& row)
{
    return Value::record(
        {{"actionId", row.actor == asker ? Value(row.id) : Value(nullptr)}, {"actionIdentifier", identifierOf(row)}});
}

Value PendingActions::openOn(int farm, int visitor)
{
    Value open = Value::record();
    Query rows(_database,
        "SELECT id, actor, details FROM actions WHERE farm = ?1 AND isOpen "
        "AND NOT (actor IS ?2 AND batch IS NULL AND NOT isReceived) ORDER BY id",
        farm, visitor);
    while (rows.next())
        open.set(rows.text(0),
            Value::record({{"actionIdentifier", identifierOf({rows.integer(0), rows.integer(1), rows.text(2)})}}));
    return open;
}

Value PendingActions::openFor(int player)
{
    Value open = openOn(player, player);
    Query rows(_database,
        "SELECT id, farm, details FROM actions WHERE actor = ? AND batch IS NOT NULL AND NOT isReceived ORDER BY id",
        player);
    while (rows.next()) {
        Value purchase = base::parseJson(rows.text(2));
        purchase.set("type", "purchase");
        purchase.set("sellerPlatformId", rows.text(1));
        open.set(rows.text(0), Value::record({{"actionIdentifier", purchase}}));
    }
    return open;
}

// Sales

std::optional<PendingActions::Row> PendingActions::findSale(int seller, const Value& sale)
{
    return firstRow(
        Query(_database, "SELECT id, actor, details FROM actions WHERE farm = ? AND checkId = ? AND batch = ?", seller,
            saleCheckId(sale), Batch::read(sale).key()));
}

void PendingActions::addSale(int seller, int taker, const Value& sale)
{
    const Batch batch = Batch::read(sale);
    Value details = batch.record();
    details.set("type", "sale");
    details.set("checkId", saleCheckId(sale));
    details.set("slot", slotOf(sale));
    const bool isBought = taker != seller;
    _database.run("INSERT OR IGNORE INTO actions VALUES (NULL, ?, ?, ?, ?, ?, ?, ?, ?, ?)", seller, taker,
        saleCheckId(sale), batch.key(), toJson(details), _nowMillis, endOf(batch), isBought, !isBought);
}

std::optional<Value> PendingActions::buy(int buyer, int seller, const Value& sale)
{
    const bool isOffered = Query(_database,
        "SELECT 1 FROM offers WHERE uid = ?1 AND slot = ?2 AND batch = ?3 AND endsAt > ?4 "
        "AND (SELECT count(*) FROM actions WHERE actor = ?5 AND NOT isReceived) < ?6 "
        "AND (SELECT count(*) FROM actions WHERE farm = ?1 AND isOpen) < ?6",
        seller, slotOf(sale), Batch::read(sale).key(), _nowMillis, buyer, maxUnreadSales)
                               .next();
    if (isOffered && buyer != seller)
        addSale(seller, buyer, sale);
    const std::optional<Row> taken = findSale(seller, sale);
    if (!taken || taken->actor == seller)
        return {};
    return replyTo(buyer, *taken);
}

void PendingActions::withdraw(int seller, const Value& sale)
{
    const double withdrawn = _database.numberOf(
        "SELECT count(*) FROM actions WHERE actor = ?1 AND farm = ?1 AND keptUntil >= ?2", seller, _nowMillis);
    if (withdrawn >= maxWithdrawals)
        throw Error("You have taken back too much.");
    addSale(seller, seller, sale);
}

// Help. For Zodav, who has no row of his own, `farm` is NULL, and the action is closed from the start.

std::optional<PendingActions::Row> PendingActions::findUnthankedHelp(int helper, int farm)
{
    return firstRow(Query(_database,
        "SELECT id, actor, details FROM actions WHERE farm = ? AND actor = ? AND batch IS NULL AND NOT isReceived "
        "AND keptUntil >= ?",
        farm, helper, _nowMillis));
}

Value PendingActions::help(int helper, int farm, const Value& farmRecord, const Value& request, const Rules& rules)
{
    const std::string checkId = helpCheckId(request);
    const double rollover = rules.lastRolloverMillis(_nowMillis);
    const auto findOffer = [&] {
        return firstRow(Query(_database,
            "SELECT id, actor, details FROM actions WHERE farm IS nullif(?1, 0) AND checkId = ?2 "
            "AND (isOpen OR (actor = ?3 AND madeAt >= ?4 AND farm IS NULL))",
            farm, checkId, helper, rollover));
    };
    if (const std::optional<Row> offer = findOffer()) {
        if (offer->actor != helper)
            throw Error("Somebody else has helped this plant.");
        return replyTo(helper, *offer);
    }
    if (helper == farm || !hasPlant(farmRecord, request))
        throw Error("There is no plant to help.");
    {
        Query helps(_database,
            "SELECT count(*), total(farm IS nullif(?, 0)) FROM actions WHERE actor = ? AND batch IS NULL AND madeAt >= "
            "?",
            farm, helper, rollover);
        helps.next();
        const bool isEnough = helps.integer(0) >= rules.maxHelps() || helps.integer(1) >= rules.maxHelpsPerFarm();
        if (const std::optional<Row> unthanked = findUnthankedHelp(helper, farm); isEnough && unthanked)
            return replyTo(helper, *unthanked);
        if (isEnough)
            throw Error("You have helped enough for today.");
    }
    const Value plot = Value::record(
        {{"floorIndex", toInt(member(request, "floorIndex"))}, {"plotIndex", toInt(member(request, "plotIndex"))}});
    _database.run("INSERT INTO actions VALUES (NULL, nullif(?, 0), ?, ?, NULL, ?, ?, ?, ?, ?)", farm, helper, checkId,
        toJson(Value::record({{"type", "helpPlant"}, {"checkId", checkId}, {"requestIdentifier", plot}})), _nowMillis,
        rollover + rules.rolloverIntervalMillis(), farm != zodavUid, farm == zodavUid);
    return replyTo(helper, findOffer().value());
}

} // namespace backend
